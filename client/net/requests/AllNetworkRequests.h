#pragma once

#include "client/net/requests/NetworkAccountRequests.h"
#include "client/net/requests/NetworkArenaRequests.h"
#include "client/net/requests/NetworkGuildRequests.h"
#include "client/net/requests/NetworkHeroRequests.h"
#include "client/net/requests/NetworkItemRequests.h"
#include "client/net/requests/NetworkPartyRequests.h"
#include "client/net/requests/NetworkQuestRequests.h"
#include "client/net/requests/NetworkShopRequests.h"
#include "client/net/requests/NetworkSocialRequests.h"
#include "client/net/requests/NetworkWorldRequests.h"

namespace game {

// The component that is added to the scene: UserDataManagerNetwork with the requests of all subjects. Search for it as
// UserDataManagerNetwork: components cannot be cast to a class like this one, which has a virtual base.
class AllNetworkRequests : public NetworkAccountRequests,
                           public NetworkWorldRequests,
                           public NetworkHeroRequests,
                           public NetworkItemRequests,
                           public NetworkPartyRequests,
                           public NetworkShopRequests,
                           public NetworkQuestRequests,
                           public NetworkSocialRequests,
                           public NetworkArenaRequests,
                           public NetworkGuildRequests {};

} // namespace game

#pragma once

#include "client/emulation/requests/EmulatedAccountRequests.h"
#include "client/emulation/requests/EmulatedArenaRequests.h"
#include "client/emulation/requests/EmulatedGuildRequests.h"
#include "client/emulation/requests/EmulatedHeroRequests.h"
#include "client/emulation/requests/EmulatedItemRequests.h"
#include "client/emulation/requests/EmulatedPartyRequests.h"
#include "client/emulation/requests/EmulatedQuestRequests.h"
#include "client/emulation/requests/EmulatedShopRequests.h"
#include "client/emulation/requests/EmulatedSocialRequests.h"
#include "client/emulation/requests/EmulatedWorldRequests.h"

namespace game {

// The component that answers all requests without a server. Other code refers to it as UserDataManagerStandalone: a
// Component cannot be cast to AllEmulatedRequests, since that has a virtual base class.
class AllEmulatedRequests : public EmulatedAccountRequests,
                            public EmulatedWorldRequests,
                            public EmulatedHeroRequests,
                            public EmulatedItemRequests,
                            public EmulatedPartyRequests,
                            public EmulatedShopRequests,
                            public EmulatedQuestRequests,
                            public EmulatedSocialRequests,
                            public EmulatedArenaRequests,
                            public EmulatedGuildRequests {};

} // namespace game

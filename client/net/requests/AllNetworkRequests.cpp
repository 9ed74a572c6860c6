#include "client/net/requests/AllNetworkRequests.h"

#include "engine/core/Object.h"

namespace game {

UserDataManagerNetwork& UserDataManagerNetwork::AddTo(Object& object) { return object.add<AllNetworkRequests>(); }

REGISTER(AllNetworkRequests, UserDataManagerNetwork) {}

} // namespace game

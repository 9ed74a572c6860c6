#include "client/emulation/requests/AllEmulatedRequests.h"

#include "engine/core/Object.h"

namespace game {

UserDataManagerStandalone& UserDataManagerStandalone::AddTo(Object& object) {
    return object.add<AllEmulatedRequests>();
}

REGISTER(AllEmulatedRequests, UserDataManagerStandalone) {}

} // namespace game

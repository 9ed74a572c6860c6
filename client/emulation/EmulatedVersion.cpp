#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::CheckVersion(Callback<bool> responseNeedUpdate) {
    return NotEmulated("CheckVersion");
}

} // namespace game

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/UtilFunctions.h"

namespace game {

Task<> UserDataManagerStandalone::CheckVersion(Callback<bool> responseNeedUpdate) {
    co_await WaitForRandom();
    responseNeedUpdate(bDemandsUpdates && UtilFunctions::GetRand() <= 0.5f);
}

} // namespace game

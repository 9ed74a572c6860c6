#include "client/data/UtilRandom.h"
#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Request<bool> UserDataManagerStandalone::CheckVersion(Callback<bool> responseNeedUpdate) {
    co_await WaitForServer();
    responseNeedUpdate(bDemandsUpdates && UtilFunctions::GetRand() <= 0.5f);
}

} // namespace game

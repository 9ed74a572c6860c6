#include "client/data/UtilRandom.h"
#include "client/emulation/requests/EmulatedAccountRequests.h"

namespace game {

Request<bool> EmulatedAccountRequests::CheckVersion(Callback<bool> responseNeedUpdate) {
    co_await WaitForServer();
    responseNeedUpdate(bDemandsUpdates && UtilFunctions::GetRand() <= 0.5f);
}

} // namespace game

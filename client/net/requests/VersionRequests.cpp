#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::PZCheckVersion(Callback<bool> responseNeedUpdate) {
    log::error("[PZCheckVersion] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::CheckVersion(Callback<bool> responseNeedUpdate) {
    log::error("[CheckVersion] not built yet");
    co_return;
}

} // namespace game

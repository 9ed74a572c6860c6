#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::Login(std::string userId, bool guestMode, std::string testId,
                                     Callback<bool> responseSuccess) {
    log::error("[Login] not built yet");
    co_return;
}

} // namespace game

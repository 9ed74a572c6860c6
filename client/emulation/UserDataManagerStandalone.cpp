#include "client/emulation/UserDataManagerStandalone.h"

#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerStandalone::NotEmulated(std::string name) {
    log::warning("[{0}] is not emulated yet", name);
    co_await nextFrame();
}

Task<> UserDataManagerStandalone::Initialize() {
    return UserDataManager::Initialize();
}

REGISTER(UserDataManagerStandalone, UserDataManager) {}

} // namespace game

#include "client/emulation/UserDataManagerStandalone.h"

#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/device/Platform.h"

namespace game {

Task<> UserDataManagerStandalone::NotEmulated(std::string name) {
    log::warning("[{0}] is not emulated yet", name);
    co_await nextFrame();
}

Task<> UserDataManagerStandalone::WaitForRandom() {
    Ref<Object> indicator = UtilFunctions::GetLoadingProgress();
    Guard answered([indicator] { with(indicator, [](Object& object) { object.send("SetDestroy"); }); });
    co_await realSeconds(0.1);
}

// Whoever starts in the middle of the game, without the title, is logged in first.
Task<> UserDataManagerStandalone::Initialize() {
    if (!bLogged) co_await Login(Platform::facts().user, true, {}, {});
    co_await UserDataManager::Initialize();
}

REGISTER(UserDataManagerStandalone, UserDataManager) {}

} // namespace game

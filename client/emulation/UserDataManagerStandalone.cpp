#include "client/emulation/UserDataManagerStandalone.h"

#include <utility>

#include "client/emulation/Beginning.h"
#include "client/emulation/Guilds.h"
#include "client/model/PlayerSession.h"
#include "client/model/requests/AccountRequests.h"
#include "client/records/GemInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/device/Platform.h"

namespace game {

// Requests can come before the login, so the records that they change exist from the start.
UserDataManagerStandalone::UserDataManagerStandalone() : beginning(Beginning::Make(*this)) {
    userinfo = make<UserInfo>();
    userSummonResourceInformation = make<SummonResourceInformation>();
    userSummonResourceInformation->soul_stones.assign(5, 0);
    userGemInfo = make<UserGemInformation>();
    for (auto* gems : {&userGemInfo->RedGems, &userGemInfo->BlueGems, &userGemInfo->GreenGems, &userGemInfo->YellowGems,
                       &userGemInfo->GrayGems, &userGemInfo->RainbowGems}) {
        *gems = make<GemInformation>();
        (*gems)->count.assign(6, 0);
    }
}

Task<> UserDataManagerStandalone::WaitForServer() {
    Ref<Object> indicator = UtilFunctions::GetLoadingProgress();
    Guard answered([indicator] { with(indicator, [](Object& object) { object.send("SetDestroy"); }); });
    const int begunIn = PlayerSession::Number();
    if (latency) co_await latency();
    else co_await realSeconds(0.1);
    if (begunIn != PlayerSession::Number()) co_await stopHere(); // the player has logged out meanwhile
}

// For requests that need a logged-in player. Screens can still send requests for some frames after a logout; these
// requests are stopped, so that they do not change the account.
Task<> UserDataManagerStandalone::WaitForRandom() {
    co_await WaitForServer();
    if (loggedOut) co_await stopHere();
}

void UserDataManagerStandalone::OpenAccount() {
    if (loggedOut) ReplacePlayer(*std::exchange(loggedOut, std::nullopt));
}

void UserDataManagerStandalone::ClearWorldInfo_Logout() {
    PlayerData account = ReplacePlayer(PlayerData::LoggedOut());
    if (!loggedOut) loggedOut = std::move(account);
}

// Catches up with the time that has passed, for example during a long fight or while the device slept. After a logout
// there is no account to change.
void UserDataManagerStandalone::onFrame() {
    if (!bLogged || loggedOut) return;
    BeginDay();
    RefillCosts();
    HearAskedFriends();
    Guilds::Of(*this).HearAnswers();
}

// Logs in first if the lobby was started without the title screen.
Task<> UserDataManagerStandalone::Initialize() {
    if (!bLogged) co_await account().Login(Platform::facts().user, true, {});
    co_await UserDataManager::Initialize();
}

REGISTER(UserDataManagerStandalone, UserDataManager) {}

} // namespace game

#include "client/platform/OrvanePlatform.h"

#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/ServerInfo.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Class.h"
#include "engine/core/Task.h"
#include "engine/device/Platform.h"
#include "engine/store/Json.h"

namespace game {

static void call(const std::string& name) {
    if (OrvanePlatform::wrapper) OrvanePlatform::wrapper(name);
    log::info("[OrvanePlatfrom]Call {0}", name);
}

void OrvanePlatform::Initialize() {
    bLoginProcessing = bLoginSuccess = false;
    userId = wrapper ? "" : Platform::facts().deviceId;
    userSign.clear();
}

void OrvanePlatform::Login() {
    bLoginProcessing = true;
    bLoginSuccess = false;
    if (!wrapper) return;
    userId.clear();
    userSign.clear();
    call("Login");
}

void OrvanePlatform::OnLogin(const std::string& answer) {
    bLoginProcessing = false;
    auto parts = split(replaced(answer, "[@;]", "\n"), '\n');
    if (parts.size() < 4) {
        log::error("[OrvanePlatfrom]OnLogin: an answer without a signature");
        return;
    }
    bLoginSuccess = true;
    userId = parts[1];
    userSign = parts[3];
    if (userId != PlayerPrefsScript::GetString("orvane_id").value_or("")) {
        log::info("[OrvanePlatform]Other user! delete player prefs key");
        PlayerPrefsScript::DeleteAll();
    }
    PlayerPrefsScript::SetString("orvane_id", userId);
}

namespace {
struct _OrvaneUserInfo {
    std::string code, message, sign, timestamp;
    int64_t userid = 0;
};
RECORD(_OrvaneUserInfo) { FIELDS(code, message, sign, timestamp, userid); }
} // namespace

void OrvanePlatform::OnLoginJson(const std::string& answer) {
    bLoginProcessing = false;
    _OrvaneUserInfo user;
    bLoginSuccess = !answer.empty() && tryFromJson(answer, user);
    if (!bLoginSuccess) return;
    userId = std::to_string(user.userid);
    userSign = user.sign;
}

void OrvanePlatform::OnLoginBack() { bLoginProcessing = bLoginSuccess = false; }

static Task<> checkReLogin() {
    co_await seconds(3);
    if (OrvanePlatform::bLoginProcessing) OrvanePlatform::Login();
}
void OrvanePlatform::OnResumed() {
    if (wrapper) startFree(checkReLogin());
}

// ---- The portal's menu and pages ----

void OrvanePlatform::ShowFloatView() {
    if (wrapper) call("ShowFloatView");
}
void OrvanePlatform::CloseFloatView() {
    if (wrapper) call("CloseFloatView");
}

static void page(const std::string& name, const std::string& address) {
    if (OrvanePlatform::wrapper) call(name);
    else Platform::openAddress(address);
}
void OrvanePlatform::GoFunPage() { page("GoFunPage", ServerInfo::Current().EventURL); }
void OrvanePlatform::GoBahamutPage() { page("GoBahamutPage", ServerInfo::Current().NoticeURL); }
void OrvanePlatform::GoOfficialPage() { page("GoOfficialPage", officialPage()); }
void OrvanePlatform::GoServicePage() { page("GoServicePage", ServerInfo::Current().CafeURL); }

} // namespace game

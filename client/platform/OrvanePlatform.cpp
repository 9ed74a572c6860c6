/*
 * Logs the player in through the publisher's portal, and opens the portal's menu and pages. Login
 * raises bLoginProcessing and calls the portal, whose answer arrives in OnLogin, OnLoginJson or
 * OnLoginBack; these lower the flag, and bLoginSuccess tells the outcome. The login state is
 * static, so other code can read it without the object. Initialize must come first, since it
 * creates the object that receives the answers. Without a wrapper, the device's ID serves as user
 * ID and pages open as plain web addresses.
 */
#include "client/platform/OrvanePlatform.h"

#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/ServerInfo.h"
#include "engine/base/Log.h"
#include "engine/core/Class.h"
#include "engine/core/World.h"
#include "engine/device/Platform.h"
#include "engine/store/Json.h"

namespace game {

// The object is kept across scenes because the portal finds it by its name whenever it answers.
OrvanePlatform& OrvanePlatform::Instance() {
    static Ref<OrvanePlatform> instance;
    if (!instance) {
        Object& object = World::make("OrvaneGameObject");
        object.keep();
        instance = object.add<OrvanePlatform>();
    }
    return *instance;
}

// Drops the number that the wrapper returns; canDrawOverlays needs it and therefore calls the
// wrapper directly.
static void callPortal(const std::string& name, const std::vector<std::string>& texts = {}) {
    if (!OrvanePlatform::wrapper) return;
    OrvanePlatform::wrapper(name, texts);
    log::info("[OrvanePlatfrom]Call {0}", name);
}

// ---- Login ----

void OrvanePlatform::Initialize() {
    Instance(); // creates the object to which the portal sends its answers
    bLoginProcessing = bLoginSuccess = bCreatedFloatView = false;
    userId = wrapper ? "" : Platform::facts().deviceId;
    userSign.clear();
}

void OrvanePlatform::Login() {
    bLoginProcessing = true;
    bLoginSuccess = false;
    // Returns before the clearing below, so that the device's ID from Initialize survives as the
    // user ID.
    if (!wrapper) return;
    userId.clear();
    userSign.clear();
    callPortal("Login");
}

// Splits at each separator and keeps empty parts, so that positions stay fixed. In
// "ok[@;]42[@;]Ann[@;]s1" the first separator is found at 2, so 2 + 4 = 6 characters are removed,
// and the result is "ok", "42", "Ann", "s1". An empty answer gives one empty part.
static std::vector<std::string> partsOf(std::string_view answer) {
    constexpr std::string_view separator = "[@;]";
    std::vector<std::string> parts;
    for (size_t end = 0; end != answer.npos;) {
        end = answer.find(separator);
        parts.emplace_back(answer.substr(0, end));
        if (end != answer.npos) answer.remove_prefix(end + separator.size());
    }
    return parts;
}

// Stores the user's ID and signature, and hides both in the log. The log can be sent to the server, and whoever reads
// them there could log in as this player.
void OrvanePlatform::SetUser(std::string id, std::string sign) {
    // The parameters are empty or unspecified after the move, so the masks below take the members.
    // Callers log the ID after this function, when it is masked already.
    userId = std::move(id);
    userSign = std::move(sign);
    log::maskText(userId);
    log::maskText(userSign);
}

void OrvanePlatform::OnLogin(const std::string& answer) {
    bLoginProcessing = false;
    const auto parts = partsOf(answer);
    // The count is tested first, since the indexes 1 and 3 exist only with four parts or more.
    bLoginSuccess = parts.size() >= 4 && !parts[1].empty() && !parts[3].empty();
    if (!bLoginSuccess) {
        log::error("[OrvanePlatfrom]OnLogin: the answer has no user or no signature");
        return;
    }
    SetUser(parts[1], parts[3]);
    // Settings on the device belong to one user. A device without a stored ID counts as a change
    // of user too, because "" differs from any accepted ID.
    if (userId != PlayerPrefsScript::GetString("orvane_id").value_or("")) {
        log::info("[OrvanePlatform]Other user! delete player prefs key");
        PlayerPrefsScript::DeleteAll();
    }
    // Must follow DeleteAll, which would remove the new ID as well.
    PlayerPrefsScript::SetString("orvane_id", userId);
    log::info("[OrvanePlatfrom]OnLogin {0}", userId);
}

namespace {
// The JSON form of an answer. A userid of 0 or an empty sign means that the login failed, and code
// and message then tell why.
struct _OrvaneUserInfo {
    std::string code, message, sign, timestamp;
    int64_t userid = 0;
};
RECORD(_OrvaneUserInfo) { FIELDS(code, message, sign, timestamp, userid); }
} // namespace

void OrvanePlatform::OnLoginJson(const std::string& answer) {
    // Both flags are lowered first, so each early return below leaves a finished, failed login.
    bLoginProcessing = bLoginSuccess = false;
    _OrvaneUserInfo user;
    if (answer.empty() || !tryFromJson(answer, user)) return;
    if (user.userid == 0 || user.sign.empty()) {
        log::error("[OrvanePlatfrom]OnLoginJson: error {0}: {1}", user.code, user.message);
        return;
    }
    bLoginSuccess = true;
    SetUser(std::to_string(user.userid), user.sign);
    log::info("Login success! = {0}", userId);
}

void OrvanePlatform::OnLoginBack() {
    log::info("[OrvanePlatfrom]OnLoginBack");
    bLoginProcessing = bLoginSuccess = false;
}

// Repeats a login that is still unanswered three seconds after the application has come back to the foreground: the
// portal may have lost it.
void OrvanePlatform::onPaused(bool paused) {
    if (!paused) callLater("CheckReLogin", 3);
}
// Does nothing if an answer has come in the meantime, as the portal's handlers lower
// bLoginProcessing.
void OrvanePlatform::CheckReLogin() {
    if (bLoginProcessing) Login();
}

// ---- The portal's menu and pages ----

void OrvanePlatform::ShowFloatView() {
    if (!wrapper) return;
    log::info("[ShowFloatView] show float view");
    // The manager is tested before user() is used. While there is no player data, `self` is null
    // and the creation is left to a later call.
    const auto self = UserDataManager::Instance ? user().userinfo : nullptr;
    if (!bCreatedFloatView && self) {
        callPortal("CreateFloatView", {userId, ServerInfo::Current().server_code, std::to_string(self->pzguid),
                                       std::to_string(self->level), self->username});
        bCreatedFloatView = true;
    }
    callPortal("ShowFloatView");
}
void OrvanePlatform::CloseFloatView() { callPortal("CloseFloatView"); }

// The portal knows its pages by name, so the address matters only on machines without it.
static void openPage(const std::string& name, const std::string& address) {
    if (OrvanePlatform::wrapper) callPortal(name);
    else Platform::openAddress(address);
}
bool OrvanePlatform::HasPages() {
    const ServerInfo& servers = ServerInfo::Current();
    // The joined text is empty only if all four addresses are, so a single one suffices.
    return wrapper || !(servers.EventURL + servers.NoticeURL + servers.CafeURL + officialPage()).empty();
}
void OrvanePlatform::GoFunPage() { openPage("GoFunPage", ServerInfo::Current().EventURL); }
void OrvanePlatform::GoBahamutPage() { openPage("GoBahamutPage", ServerInfo::Current().NoticeURL); }
void OrvanePlatform::GoOfficialPage() { openPage("GoOfficialPage", officialPage()); }
void OrvanePlatform::GoServicePage() { openPage("GoServicePage", ServerInfo::Current().CafeURL); }
void OrvanePlatform::fbShare() { callPortal("fbShare"); }

bool OrvanePlatform::canDrawOverlays() {
    if (!wrapper) return true; // without the portal, no permission is needed
    const int answer = wrapper("canDrawOverlays", {});
    log::info("[OrvanePlatfrom]Call canDrawOverlays :{0}", answer);
    // Any number but 1 counts as a refusal.
    return answer == 1;
}
void OrvanePlatform::askDrawOverlaysPermission() { callPortal("askDrawOverlaysPermission"); }

// CheckReLogin stands among the portal's handlers because onPaused schedules it by name.
REGISTER(OrvanePlatform, Component) { OPERATIONS(OnLogin, OnLoginJson, OnLoginBack, CheckReLogin); }

} // namespace game

/*
 * Runs the login session of the player through a plug-in and sends requests to the platform's
 * servers over https. Plug-in calls go out through callPlugIn; the answers arrive later in the
 * On... handlers, which change the flags that the waiting tasks poll once per check. Nothing of
 * the session works until OnInitialized has set bInitialized, and LoginProcess waits for that
 * first. Server requests all pass through Ask, which takes the token and the KA header from the
 * plug-in. The typed requests collect the answer text in a shared string, turn it into a record
 * with read and hand the result to their callback.
 */
#include "client/platform/KakaoPlatform.h"

#include "client/settings/ServerInfo.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/store/Json.h"

namespace game {

static constexpr int splashScene = 0, titleScene = 1; // numbers in the list of scenes; scenes outside the list have -1

// Gives false if the record came without properties or without this entry; just the exact text
// "true" counts as blocked.
bool KakaoPlatform::MeInfo::IsMsgDiabled() const {
    return properties && properties->valueOr("msg_blocked", "") == "true";
}

// Calls a function of the platform's plug-in. Returns an empty text if the game runs without the plug-in or if the call
// throws; only an exception sets `hasFailed`.
static std::string callPlugIn(const char* function, const std::string& argument = {}, bool* hasFailed = nullptr) {
    if (!KakaoPlatform::plugIn) return {};
    try {
        return KakaoPlatform::plugIn(function, argument);
    } catch (...) {
        log::exception(format("[KakaoPlatform] {0}", function));
        if (hasFailed) *hasFailed = true;
        return {};
    }
}

// Tests the reference at each call, so the object is made when it is first needed.
KakaoPlatform& KakaoPlatform::Instance() {
    static Ref<KakaoPlatform> instance;
    if (!instance) {
        Object& object = World::make("KakaoPlatformObj");
        object.keep();
        instance = object.add<KakaoPlatform>();
        // The object's name tells the plug-in where to send its answers. The component is added
        // before this call, so an answer that comes during the call already finds its receiver.
        callPlugIn("Initialize", object.name());
    }
    return *instance;
}

// ---- The session ----

bool KakaoPlatform::CheckSession() {
    if (!bInitialized) return false;
    log::info("[KakaoPlatform] Check Session");
    // An empty text, which callPlugIn also returns after an exception, counts as "no session".
    return callPlugIn("CheckSession") == "true";
}

// If a call fails, the plug-in will not answer, so callPlugIn sets the flag for which other code waits.
void KakaoPlatform::Logout() {
    // The flag is set before the call, because the answer may come while the call still runs and
    // must not be overwritten. If the plug-in isn't initialized, there is nothing to wait for and
    // the logout counts as completed at once.
    bCompletedLogout = !bInitialized;
    if (bInitialized) callPlugIn("Logout", {}, &bCompletedLogout);
}
void KakaoPlatform::Unlink() {
    bCompletedUnlink = !bInitialized;
    if (bInitialized) callPlugIn("Unlink", {}, &bCompletedUnlink);
}
void KakaoPlatform::RequestMe() {
    bool hasFailed = false;
    if (bInitialized) callPlugIn("RequestMe", {}, &hasFailed);
    // No handler will run after an exception, so this ends the wait in LoginProcess. The flag
    // stays as it is if the plug-in isn't initialized.
    if (hasFailed) CheckSessionProcess = false;
}

std::string KakaoPlatform::GetRestHeader() { return bInitialized ? callPlugIn("GetRestHeader") : ""; }
std::string KakaoPlatform::GetAccessToken() { return bInitialized ? callPlugIn("GetAccessToken") : ""; }

// Opens a session, if there is none yet, then asks the plug-in for the player's record, and
// reports through `response`. CheckSessionProcess is used for two waits in turn: first for the
// login, then for the record. It must be true before each plug-in call whose handler clears it.
Task<> KakaoPlatform::LoginProcess(std::function<void(bool)> response) {
    log::info("[KakaoLogin] Wait for initializing.");
    co_await until([this] { return bInitialized; });
    CheckSessionProcess = true;
    if (CheckSession()) {
        SessionOpened = true;
        CheckSessionProcess = false;
    } else {
        // The answer "true" means that the session is open already, so the wait below ends
        // immediately. Otherwise the player may have to log in, and a handler such as
        // OnSessionOpened or OnSessionOpenFailed ends the wait.
        SessionOpened = callPlugIn("CheckSessionAndOpenLogin") == "true";
        if (SessionOpened) CheckSessionProcess = false;
        log::info("[KakaoLogin] Wait for login processing.");
        co_await until([this] { return !CheckSessionProcess; });
        // OnSessionOpened may still arrive during this second of real time, which is why
        // SessionOpened is tested again afterwards.
        if (!SessionOpened) co_await realSeconds(1);
        if (!SessionOpened) {
            log::error("[KakaoLogin] Failed to open session!");
            co_return response(false);
        }
    }
    log::info("[KakaoLogin] KAHeader: {0}", GetRestHeader());
    // Raised again for the second wait, since the first one ended by clearing it.
    CheckSessionProcess = true;
    RequestMe();
    co_await until([this] { return !CheckSessionProcess; });
    response(true);
}

// Static, so it reaches the flags through Instance(). OnCompleteLogout ends the wait, or Logout
// itself does if the call throws.
Task<> KakaoPlatform::LogoutProcess() {
    if (Instance().bInitialized) {
        Instance().Logout();
        co_await until([] { return Instance().bCompletedLogout; });
    }
    co_await nextFrame();
}

Task<> KakaoPlatform::UnlinkProcess() {
    if (bInitialized) {
        Unlink();
        co_await until([this] { return bCompletedUnlink; });
    }
    // The task thus takes at least a frame, even if there was nothing to unlink.
    co_await nextFrame();
}

Task<> KakaoPlatform::ShowMessageBlockDialog() {
    if (!bInitialized) co_return;
    // Raised before the call, so that an answer during the call can clear it. If the call throws,
    // no answer will come, and the flag is cleared below.
    showMessageBlockDialog_process = true;
    bool hasFailed = false;
    callPlugIn("showMessageBlockDIalog", {}, &hasFailed); // spelled like this in the platform's plug-in
    if (hasFailed) showMessageBlockDialog_process = false;
    co_await until([this] { return !showMessageBlockDialog_process; });
}

// Loads the title after the notice has ended, not while it is still shown.
Task<> KakaoPlatform::SessionOut() {
    co_await tell("Text_SessionOut", 10000);
    loadScene(titleScene);
}

// ---- The platform's servers ----

Task<> KakaoPlatform::RequestRestApiGet(std::string path, std::function<void(std::string)> response) {
    // The untouched default request is a GET; the POST variant sets `post` and the fields. Both
    // just return the task of Ask, which takes its parameters by value and so owns them while it
    // waits.
    return Ask({}, std::move(path), std::move(response));
}
Task<> KakaoPlatform::RequestRestApiPost(std::string path, std::vector<HttpField> fields,
                                         std::function<void(std::string)> response) {
    return Ask({.post = true, .fields = std::move(fields)}, std::move(path), std::move(response));
}

// Calls `response` after a successful reply and in no other case. Callers therefore notice a
// failure by what their callback left unchanged.
Task<> KakaoPlatform::Ask(HttpRequest request, std::string path, std::function<void(std::string)> response) {
    const std::string host = ServerInfo::Current().KakaoURL;
    // An empty address fails this test as well, so the request is dropped before the token is even
    // fetched.
    if (!host.starts_with("https://")) { // the request contains the session's token, which must be encrypted
        log::warning("[KakaoRestApi] Failed to RestApi: {0} - {1}", path, "there is no https address of the platform");
        co_return co_await nextFrame();
    }
    request.address = host + path;
    request.headers = {{"Authorization", "Bearer " + GetAccessToken()}, {"KA", GetRestHeader()}};
    request.connectTimeout = 2;
    request.timeout = 10;
    // Logs the KA entry at index 1; the entry at index 0 holds the access token and is left out.
    if (!request.post) log::info("[Header] Authorization, KA: {0}", request.headers[1].value);
    HttpReply reply(request);
    co_await reply.done();
    if (reply.succeeded()) {
        log::info("[KakaoRestApi] RestApi: {0} - {1}", request.address, reply.body().size());
        response(reply.body());
    } else {
        log::warning("[KakaoRestApi] Failed to RestApi: {0} - {1}", request.address, reply.message());
        // The requesting task goes on after the player has been told about the refusal, so its
        // callback gets null or false after the notice.
        co_await ShowBadRequest(reply.status(), reply.body());
    }
    co_await nextFrame();
}

// The body of a refusal. Code 0 stands for "no known reason" and suppresses the notice.
struct BadRequest {
    int code = 0;
    std::string msg;
};

// Known codes become the key of a text, others show the raw reason: -502 gives
// "Err_Kakao_NOT_FRIEND", while -7 with the message "busy" gives "-7: busy".
static std::string textOf(const BadRequest& refusal) {
    switch (refusal.code) {
        case -532: return "Err_Kakao_SENDER_DAILY";
        case -531: return "Err_Kakao_SENDER_RECEIVER_MONTHLY";
        case -530: return "Err_Kakao_MSG_DISABLED";
        case -502: return "Err_Kakao_NOT_FRIEND";
        case -501: return "Err_Kakao_NOT_EXIST_TALK_USER";
        default: return format("{0}: {1}", refusal.code, refusal.msg);
    }
}

Task<> KakaoPlatform::ShowBadRequest(int status, std::string answer) {
    BadRequest refusal;
    // The body is parsed for status 400 alone. With any other status, such as 500, the code stays
    // 0 and the player sees no notice.
    if (status == 400 && !tryFromJson(answer, refusal)) log::warning("[KakaoRestApi] An unreadable refusal");
    if (refusal.code != 0) co_await tell(textOf(refusal), 20000);
    co_await nextFrame();
}

// Returns null both for an empty answer, which is what a failed request leaves behind, and for
// text that isn't a readable record. Only the second case is logged here, as Ask has already
// logged the first.
template <class Record>
static Shared<Record> read(const std::string& answer) {
    auto record = make<Record>();
    if (answer.empty()) return nullptr;
    if (tryFromJson(answer, *record)) return record;
    log::warning("[KakaoRestApi] An unreadable answer");
    return nullptr;
}

// The returned function shares ownership of the string, so the string stays valid for as long as
// the request holds the callback.
static auto keep(const Shared<std::string>& answer) {
    return [answer](std::string text) { *answer = std::move(text); };
}

// Unlike RequestMe() without parameters, which asks the plug-in and is answered by a handler, this
// one asks the server and leaves the session flags alone.
Task<> KakaoPlatform::RequestMe(std::function<void(Shared<MeInfo>)> response) {
    const auto answer = make<std::string>();
    co_await RequestRestApiGet("/v1/user/me", keep(answer));
    // The answer itself is not logged, since it contains the player's name.
    if (!answer->empty()) log::info("[KakaoRestApi] The player's record has come");
    response(read<MeInfo>(*answer));
}

Task<> KakaoPlatform::RequestProfileInfo(std::function<void(Shared<ProfileInfo>)> response) {
    const auto answer = make<std::string>();
    co_await RequestRestApiGet("/v1/api/talk/profile", keep(answer));
    response(read<ProfileInfo>(*answer));
}

// Fetches one page of the list: offset 20 and limit 10 end the path with "&offset=20&limit=10".
Task<> KakaoPlatform::RequestFriends(FriendType type, int offset, int limit,
                                     std::function<void(Shared<FriendsInfo>)> response) {
    const auto answer = make<std::string>();
    co_await RequestRestApiGet(format("/v1/friends?friend_filter={0}&offset={1}&limit={2}", enumText(type), offset,
                                      limit),
                               keep(answer));
    response(read<FriendsInfo>(*answer));
}

struct MessageResult {
    int result_code = 0; // 0: sent
};

Task<> KakaoPlatform::RequestMessage(std::string receiverId, MessageReceiverType receiverType, std::string templateId,
                                     std::function<void(bool)> response) {
    const auto answer = make<std::string>();
    co_await RequestRestApiPost("/v1/api/talk/message/send",
                                {{"receiver_id", receiverId},
                                 {"receiver_id_type", enumText(receiverType)},
                                 {"template_id", templateId}},
                                keep(answer));
    const auto result = read<MessageResult>(*answer);
    // A missing or unreadable answer gives a null record and so false; the null test must come
    // before the access to result_code.
    response(result && result->result_code == 0);
}

// ---- Answers of the platform's plug-in ----

static void note(const char* answer) { log::info("[KakaoPlatform] {0}", answer); }
static void note(const char* answer, const std::string& text) { log::info("[KakaoPlatform] {0} {1}", answer, text); }

// Opens the gate for the session functions, which do nothing or return empty results before, and
// lets a waiting LoginProcess go on.
void KakaoPlatform::OnInitialized() {
    note("OnInitialized");
    bInitialized = true;
}
void KakaoPlatform::OnSessionOpened() {
    note("OnSessionOpened");
    CheckSessionProcess = false;
    SessionOpened = true;
}
// Ends the first wait of LoginProcess with SessionOpened false, which leads to response(false)
// unless the session opens within the extra second.
void KakaoPlatform::OnSessionOpenFailed() {
    note("OnSessionOpenFailed");
    CheckSessionProcess = SessionOpened = false;
}
void KakaoPlatform::OnCompleteLogout() {
    note("OnCompleteLogout");
    CheckSessionProcess = SessionOpened = false;
    bCompletedLogout = true;
}
void KakaoPlatform::OnSessionClosed(const std::string& message) {
    note("OnSessionClosed", message);
    CheckSessionProcess = false;
    const int scene = currentSceneNumber();
    // A player on the splash or title scene needn't be sent to the title, and a running scene load
    // isn't disturbed. Scenes with the number -1 pass the first two tests, so a session that
    // closes there leads to SessionOut.
    if (scene != splashScene && scene != titleScene && !isSceneLoading()) start(SessionOut());
}
void KakaoPlatform::OnNotSignedUp() {
    note("OnNotSignedUp");
    CheckSessionProcess = false;
}
void KakaoPlatform::OnSuccess(const std::string&) { // the profile is not logged: it contains the player's name
    note("OnSuccess");
    CheckSessionProcess = false;
}
void KakaoPlatform::OnUnlinkSuccess() {
    note("OnUnlinkSuccess");
    CheckSessionProcess = SessionOpened = false;
    bCompletedUnlink = true;
}
void KakaoPlatform::OnMessageBlockSuccess(const std::string& text) {
    note("OnMessageBlockSuccess", text);
    showMessageBlockDialog_process = false;
}
// Ends the wait of ShowMessageBlockDialog just as a success does; the two outcomes differ in the
// log alone.
void KakaoPlatform::OnMessageBlockFailed(const std::string& error) {
    note("OnMessageBlockFailed", error);
    showMessageBlockDialog_process = false;
}

REGISTER(KakaoPlatform, Component) {
    OPERATIONS(OnInitialized, OnSessionOpened, OnSessionOpenFailed, OnCompleteLogout, OnSessionClosed, OnNotSignedUp,
               OnSuccess, OnUnlinkSuccess, OnMessageBlockSuccess, OnMessageBlockFailed);
}
// The field names are also the keys in the server's JSON, so renaming a field here changes what is
// read.
RECORD(KakaoPlatform::MeInfo) {
    FIELDS(id, uuid, service_user_id, remaining_invite_count, remaining_group_msg_count, properties);
}
RECORD(KakaoPlatform::ProfileInfo) { FIELDS(nickName, profileImageURL, thumbnailURL, countryISO); }
RECORD(KakaoPlatform::FriendInfo) {
    FIELDS(id, uuid, service_user_id, app_registered, profile_nickname, profile_thumbnail_image, talk_os, allowed_msg);
}
RECORD(KakaoPlatform::FriendsInfo) { FIELDS(total_count, elements); }
RECORD(BadRequest) { FIELDS(code, msg); }
RECORD(MessageResult) { FIELDS(result_code); }

} // namespace game

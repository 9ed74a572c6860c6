#include "client/net/NetworkUtilFunctions.h"

#include "client/model/PlayerSession.h"
#include "client/net/Results.h"
#include "client/settings/Keys.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"

namespace game {

static std::string sessionKey;
static bool leaving = false; // the session is lost, and the title is loading

const std::string& NetworkUtilFunctions::DefaultCryptKey() { return Keys::Get().crypt; }
const std::string& NetworkUtilFunctions::CryptKey() { return sessionKey.empty() ? DefaultCryptKey() : sessionKey; }
void NetworkUtilFunctions::SetCryptKey(std::string key) {
    sessionKey = std::move(key);
    log::maskText(sessionKey);
    leaving = false;
}

static std::string mixed(std::string text, std::string_view key) {
    if (key.empty()) key = NetworkUtilFunctions::CryptKey();
    for (size_t i = 0; i < text.size() && !key.empty(); i++) text[i] = static_cast<char>(text[i] ^ key[i % key.size()]);
    return text;
}

std::string NetworkUtilFunctions::EncodeString(std::string_view v, std::string_view key) {
    return base64(mixed(base64(v), key));
}
std::string NetworkUtilFunctions::DecodeString(std::string_view v, std::string_view key) {
    return fromBase64(mixed(fromBase64(v), key));
}

// Returns the unscrambled answer, or an empty text if it was scrambled with another key.
static std::string unscrambled(const std::string& answer, const std::string& key) {
    try {
        return NetworkUtilFunctions::DecodeString(answer, key);
    } catch (const Error&) {
        return {};
    }
}

// Reads what all answers have in common. If that fails, returns null and the reason.
static std::pair<Shared<DefaultResult>, std::string> readEnvelope(const std::string& body, const NetworkResponse& res) {
    // Only the beginning is logged, since an unreadable reply can be the long error message of a server script.
    const auto beginning = [](const std::string& text) { return characters(text, 0, 200); };
    if (body.empty()) return {nullptr, "The answer is empty"};
    if (res.jsonString.empty()) return {nullptr, "Neither key opens the answer " + beginning(body)};
    try {
        return {res.ResultToObject<DefaultResult>(), "The answer is null"};
    } catch (const Error& error) {
        return {nullptr, format("{0}, in the answer {1}", error.what(), beginning(res.jsonString))};
    }
}

// Tells the player that the session is lost, and loads the title. All requests of that session share one box.
static Task<> leaveToTitle() {
    static Running<bool> box;
    if (!leaving && !box.isRunning())
        box = MessageBox::Show({.text = "Text_SessionOut", .confirm = "Text_OK", .onlyOk = true}, [](bool) {
            PlayerSession::End();
            leaving = true;
            loadScene(1);
        });
    co_await outcomeOf(box);
}

// How often the player has answered whether to retry. All failed requests share one box, and his answer also holds for
// requests that were being sent while the box was open.
static int questionsAnswered = 0;

Task<> NetworkUtilFunctions::AskWhetherToRetry(std::string text) {
    static Running<bool> box;
    const auto answer = [](bool quits) {
        questionsAnswered++;
        if (quits) World::quit();
    };
    if (!box.isRunning())
        box = MessageBox::Show({.text = std::move(text),
                                .confirm = "Text_Retry",
                                .refuse = "Text_Quit",
                                .depth = 200000,
                                .waitSeconds = 30},
                               answer);
    co_await outcomeOf(box); // a scene load that destroys the box counts as a retry
    if (World::wantsToQuit()) co_await forever();
}

Task<> NetworkUtilFunctions::ServerRequest(Shared<NetworkForm> networkForm, Shared<NetworkResponse> res,
                                           std::string targetURL, RequestOptions options) {
    double start = realTime();
    // Whether the player's session has changed since the request began. The request is stopped then, because its answer
    // would change the data of the next player. With ignoreHandling it goes on, because its answer changes nothing.
    const auto isOutdated = [options, begunIn = PlayerSession::Number()] {
        return !options.ignoreHandling && begunIn != PlayerSession::Number();
    };
    const std::string request =
        format("{0} (act={1},req={2})", targetURL, networkForm->GetField("act"), networkForm->GetField("reqKey"));
    int answersBefore = questionsAnswered;
    for (;;) {
        if (!options.ignoreDecoding) networkForm->SetField("_reqKey", std::to_string(res->retryCount));
        HttpReply reply({.address = targetURL,
                         .post = true,
                         .fields = networkForm->MakeForm(options.ignoreDecoding),
                         .headers = {{"Accept-Encoding", "gzip"}},
                         .connectTimeout = Retry_ConnectTimeOut,
                         .timeout = Retry_TimeOut});
        co_await reply.done();
        if (isOutdated()) co_await stopHere();
        res->isDone = reply.succeeded();
        std::string problem = reply.message();
        if (res->isDone) {
            const std::string body(trimmed(reply.body())); // server scripts often end with a line break
            reply = {};
            res->jsonString = options.ignoreDecoding ? body : unscrambled(body, CryptKey());
            const bool underFixedKey = res->jsonString.empty();
            if (underFixedKey) res->jsonString = unscrambled(body, DefaultCryptKey());
            log::info("[Request] {0}s, {1} bytes - {2}", static_cast<float>(realTime() - start),
                      characterCount(res->jsonString), request);
            if (options.ignoreHandling) co_return;
            const auto [answer, reason] = readEnvelope(body, *res);
            if (answer) {
                if (answer->e == "ERR_WRONG_CRYPT" && underFixedKey) {
                    co_await leaveToTitle();
                    co_await stopHere();
                }
                co_return;
            }
            problem = reason;
        }
        co_await nextFrame();
        res->retryCount++;
        log::info("[Request] Retry {0} : {1} bytes - {2}: {3}", res->retryCount, characterCount(res->jsonString),
                  request, problem);
        co_await realSeconds(1.5);
        if (isOutdated()) co_await stopHere();
        if (res->retryCount < Retry_MaxCount) continue;

        log::error("SeverRequest failed: {0}: {1}", request, problem);
        if (options.ignoreHandling) co_return;
        if (answersBefore == questionsAnswered) co_await AskWhetherToRetry();
        answersBefore = questionsAnswered;
        if (isOutdated()) co_await stopHere();
        res->retryCount = 0;
    }
}

static const bool registeredReset = (World::addReset([] { NetworkUtilFunctions::SetCryptKey({}); }), true);

} // namespace game

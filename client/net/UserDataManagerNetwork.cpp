#include "client/net/UserDataManagerNetwork.h"

#include <algorithm>
#include <limits>

#include "client/assets/AssetBundleManager.h"
#include "client/data/UtilTexts.h"
#include "client/model/PlayerSession.h"
#include "client/model/QuestNews.h"
#include "client/net/NetworkUtilFunctions.h"
#include "client/presentation/UtilScene.h"
#include "client/records/UserInfo.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Log.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/widgets/Localization.h"

namespace game {

UserDataManagerNetwork::UserDataManagerNetwork() {
    log::maskValueOf("new_key");
    log::maskValueOf("nidToken");
}

void UserDataManagerNetwork::onCreated() {
    UserDataManager::onCreated();
    baseUrl = ServerInfo::Current().GameServer;
    if (baseUrl.empty()) log::error("Failed to load server url.");
}

std::string UserDataManagerNetwork::BillingPlatformName() { return AssetBundleManager::storeCd(); }

// ---- Sending ----

// Each request needs its own number: the server treats a known number as a resend.
static int nextRequestNumber() {
    static int64_t last = 0;
    do {
        last = std::max(last + 1, DateTime::utcNow().ticks());
    } while (static_cast<int32_t>(last) == 0);
    return static_cast<int32_t>(last);
}

Task<Shared<NetworkResponse>> UserDataManagerNetwork::ServerRequest(NetworkForm form, std::string targetURL,
                                                                    RequestOptions options) {
    auto res = make<NetworkResponse>();
    res->knowsPlayer = targetURL.empty();
    if (!options.ignoreDecoding) {
        res->reqKey = nextRequestNumber();
        form.AddField("reqKey", res->reqKey);
        if (!options.ignoreNID && userinfo && userinfo->pzguid != 0) form.AddField("pzguid", userinfo->pzguid);
    }
    const int awaited = options.ignoreHandling ? 0 : 1; // the player does not wait for requests with ignoreHandling
    int& all = Requesting[PlayerSession::Number()];
    all += awaited;
    Guard ended([&all, awaited] { all -= awaited; });
    co_await NetworkUtilFunctions::ServerRequest(make<NetworkForm>(std::move(form)), res,
                                                 targetURL.empty() ? baseUrl : targetURL, options);
    co_return res;
}

Task<> UserDataManagerNetwork::NetworkFail(std::string e) {
    std::string text = "Error_" + e;
    if (!Localization::has(text)) text = UtilFunctions::RefusalKey(e);
    // The text of Error_Refused, "That is not possible right now", does not explain why the game ends.
    if (text == "Error_Refused") text = "Error_NetworkUnknown";
    co_await outcomeOf(MessageBox::Tell(std::move(text), "Text_Quit", 200000));
    World::quit();
    co_await forever();
}

static void logRefusal(const std::string& e) { log::error("{0}", e.empty() ? "Refused without a reason in \"e\"" : e); }

void UserDataManagerNetwork::Refused(const DefaultResult& answer) { logRefusal(answer.e); }

Task<> UserDataManagerNetwork::RefusedBox(std::string e, int depth, std::string text) {
    logRefusal(e);
    co_await TellPlayer(text.empty() ? std::move(e) : std::move(text), depth);
}

Task<> UserDataManagerNetwork::RefusedFight(std::string e) {
    const bool saysWhy = UtilFunctions::RefusalKey(e) != "Error_Refused";
    return RefusedBox(std::move(e), 100000, saysWhy ? "" : "Text_FightRefused");
}

void UserDataManagerNetwork::ShowRefused(const DefaultResult& answer) {
    MessageBox::Tell(answer.e);
    Refused(answer);
}

void UserDataManagerNetwork::ShowMissing(std::string_view act, std::string_view member) {
    log::error(R"(The answer to {0} lacks "{1}")", act, member);
    MessageBox::Tell("Erro_NetworkUnknown", {}, 100000);
}

// Also ends if a scene load destroys the message box.
Task<> UserDataManagerNetwork::TellPlayer(std::string text, int depth, std::string okText) {
    co_await outcomeOf(MessageBox::Tell(std::move(text), std::move(okText), depth));
}

// ---- The envelope: what every answer can contain ----

void UserDataManagerNetwork::TakeEnvelope(const DefaultResult& answer, bool knowsPlayer) {
    if (answer.r) {
        if (userinfo && knowsPlayer) {
            userinfo->cash = answer.cash;
            userinfo->soulDungeonCost = answer.soulDungeonCost;
            userinfo->guildId = answer.guildId;
        }
        UpdateServerTime(answer.now);
    }
    if (!answer.new_key.empty()) {
        log::info("The session key has changed");
        NetworkUtilFunctions::SetCryptKey(answer.new_key);
    }
    if (!answer.completed_quests.empty()) addCompletedQuests(*this, answer.completed_quests);
}

void UserDataManagerNetwork::UpdateServerTime(DateTime serverNow) {
    DateTime local = DateTime::localNow();
    constexpr double limit = std::numeric_limits<int>::max(); // the difference of an invalid date would overflow
    serverAdjustTime = static_cast<int>(std::clamp((serverNow - local).totalSeconds(), -limit, limit));
    log::info("[UpdateServerTime] ServerAdjustTime: {0}, {1} - {2}", serverAdjustTime, serverNow, local);
}

// ---- The loading indicator: shown from the frame after a request started, hidden while a box is open ----

void UserDataManagerNetwork::onFrame() {
    if (Requesting[PlayerSession::Number()] == 0 || MessageBox::waitCount > 0) {
        if (LoadingProgress) LoadingProgress->send("SetDestroy");
        LoadingProgress = nullptr;
        RequestTime = realTime();
        return;
    }
    if (realTime() <= RequestTime || LoadingProgress) return;
    Object* root = UtilFunctions::GetUIRoot();
    Object* source = root ? loadTemplate("LoadingProgress") : nullptr;
    if (source) LoadingProgress = clone(*source, *root);
}

REGISTER(UserDataManagerNetwork, UserDataManager) {}

} // namespace game

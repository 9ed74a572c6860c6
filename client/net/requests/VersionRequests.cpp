// Checks whether the server accepts this version of the game, and sets the addresses of the servers.
#include "client/net/Ask.h"
#include "client/net/requests/NetworkAccountRequests.h"
#include "client/platform/PlatformScript.h"
#include "client/settings/GameVersion.h"
#include "client/settings/ServerInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/World.h"
#include "engine/device/Platform.h"

namespace game {
namespace {

struct VersionResult : DefaultResult {
    Shared<ServerVersionInfo> versionInfo;
};

struct PZVersionData {
    std::string game_cd;
    std::string os;
    std::string client_version;
    std::string client_version_status;
    std::string server_addr;
    std::string patch_addr;
    std::string maintenance_msg;
    std::string desc;
};

// Answer of the publisher's version service.
struct PZVersionResult {
    bool isSuccess = false;
    std::string msg; // reason of a failure
    Shared<PZVersionData> data;
};

void use(const ServerVersionInfo& version) {
    ServerInfo& info = ServerInfo::Current();
    auto contents = split(version.cdn_url, ',');
    info.CDN = info.CDN_main = contents[0];
    info.CDN_1 = contents[contents.size() > 1 ? 1 : 0];
    info.CDN_2 = contents[contents.size() > 2 ? 2 : 0];
    if (!version.server_url.empty()) info.GameServer = version.server_url + "index.php";
    info.server_code = version.server_code;
    info.ChatServerURL = version.chat_url;
    info.webImageURL = version.webimage_url;
    info.APK = version.market_url;
    info.cdn_buffer_size = version.cdn_buffer_size;
    info.cdn_timeout_s = version.cdn_timeout_s;
}

std::string orElse(const std::string& text, const char* key) { return trimmed(text).empty() ? key : text; }

} // namespace

Request<bool> NetworkAccountRequests::CheckVersion(Callback<bool> responseNeedUpdate) {
    if (ServerInfo::version_check_url.empty()) ServerInfo::version_check_url = ServerInfo::Current().GameServer;

    NetworkForm form("checkVersion");
    form.AddField("loc", "Ko-kr");
    form.AddField("os", osString());
    form.AddField("account", PlatformScript::AccountName);
    form.AddField("packagename", Platform::facts().application);
    form.AddField("major", GameVersion::Major);
    form.AddField("minor", GameVersion::Minor);
    auto res = co_await ServerRequest(std::move(form), ServerInfo::version_check_url, {.ignoreNID = true});
    if (ServerInfo::Current().DevMode) {
        responseNeedUpdate(false);
        co_return;
    }

    auto answer = GetResultData<VersionResult>(*res);
    if (answer && !answer->r) Refused(*answer);
    else if (answer && !answer->versionInfo) log::error("The answer to checkVersion lacks \"versionInfo\"");
    if (!answer || !answer->r || !answer->versionInfo) co_await NetworkFail();

    const ServerVersionInfo& version = *answer->versionInfo;
    use(version);
    baseUrl = ServerInfo::Current().GameServer;
    if (version.status == "ONLINE") responseNeedUpdate(false);
    else if (version.status == "NEED_UPDATE") responseNeedUpdate(true);
    while (version.status == "MAINTENANCE") {
        co_await outcomeOf(MessageBox::Confirm({.text = orElse(version.reason, "Text_Maintenance"),
                                                .confirm = "Text_Option_OfficalCafe",
                                                .refuse = "Text_Quit"},
                                               [cafe = version.cafe_url](bool visits) {
                                                   visits ? void(Platform::openAddress(cafe)) : World::quit();
                                               }));
        co_await nextFrame();
    }
}

Task<> UserDataManagerNetwork::PZCheckVersion(Callback<bool> responseNeedUpdate) {
    NetworkForm form;
    form.AddField("gameCd", "KV");
    form.AddField("os", osString());
    form.AddField("clientVersion", format("{0}.{1}", GameVersion::Major, GameVersion::Minor));
    auto res = co_await ServerRequest(std::move(form), ServerInfo::Current().VersionURL, {.ignoreDecoding = true});
    if (!res->isSuccess()) co_await NetworkFail();

    PZVersionResult answer;
    if (!tryFromJson(res->jsonString, answer)) co_return;
    if (!answer.isSuccess || !answer.data) {
        co_await MessageBox::Tell(orElse(answer.msg, "Error_NetworkUnknown"), "Text_Quit");
        World::quit();
        co_return;
    }

    const PZVersionData& data = *answer.data;
    bool needsUpdate = data.client_version_status == "NEED_UPDATE";
    if (needsUpdate || data.client_version_status == "ONLINE") {
        log::info("[GameServer] {0}", data.server_addr);
        log::info("[PatchServer] {0}", data.patch_addr);
        ServerInfo& info = ServerInfo::Current();
        baseUrl = info.GameServer = data.server_addr + "GameServer/index.php";
        info.ChatServerURL = data.server_addr + "GameServer/chat/";
        info.CDN = data.patch_addr;
        if (needsUpdate) log::info("[NEED_UPDATE]");
        responseNeedUpdate(needsUpdate);
    } else if (data.client_version_status == "MAINTENANCE") {
        const bool visits = co_await MessageBox::Confirm(orElse(data.maintenance_msg, "Text_Maintenance"),
                                                         "Text_Option_OfficalCafe", "Text_Quit");
        if (visits) Platform::openAddress(ServerInfo::Current().CafeURL);
        World::quit();
    } else {
        co_await MessageBox::Tell(orElse(data.desc, "Error_NetworkUnknown"), "Text_Quit");
        World::quit();
    }
}

RECORD_FROM(VersionResult, DefaultResult) { FIELDS(versionInfo); }
RECORD(PZVersionData) {
    FIELDS(game_cd, os, client_version, client_version_status, server_addr, patch_addr, maintenance_msg, desc);
}
RECORD(PZVersionResult) { FIELDS(isSuccess, msg, data); }

} // namespace game

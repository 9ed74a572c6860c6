#include <gtest/gtest.h>

#include "client/model/requests/AccountRequests.h"
#include "client/settings/ServerInfo.h"
#include "tests/client/net/GameServer.h"

namespace game {

static const char online[] = R"("versionInfo":{"status":"ONLINE","server_url":"http://second/",
    "server_code":"S2","cdn_url":"http://a/,http://b/","chat_url":"http://chat/","webimage_url":"http://images/",
    "market_url":"http://store/","cdn_timeout_s":9})";

TEST(Version, SetsTheServerAddresses) {
    GameServer server;
    server.answers["checkVersion"] = online;
    server.run(server.player.account().CheckVersion(server.callback()));
    server.run(server.player.account().CheckVersion(server.callback()));
    EXPECT_EQ(server.sent[0].text(),
              "checkVersion loc=Ko-kr os=android account= packagename=application major=6 minor=27");
    EXPECT_EQ(server.sent[0].pzguid, "");
    EXPECT_EQ(server.sent[1].address, "http://first/index.php"); // version checks always go to the first address
    EXPECT_EQ(server.events(), "callback false, callback false");
    EXPECT_EQ(server.player.baseUrl, "http://second/index.php");
    EXPECT_EQ(GameServer::brief(toJson(ServerInfo::Current())),
              "{GameServer=http://second/index.php server_code=S2 CDN=http://a/ CDN_main=http://a/ "
              "CDN_1=http://b/ CDN_2=http://a/ APK=http://store/ ChatServerURL=http://chat/ "
              "webImageURL=http://images/ cdn_buffer_size=4096 cdn_timeout_s=9}");
}

TEST(Version, StatusDecidesTheAnswer) {
    struct {
        const char* answer;
        const char* events;
    } rows[] = {
        {R"("versionInfo":{"status":"NEED_UPDATE"})", "callback true"},
        {R"("versionInfo":{"status":"CLOSED"})", ""},
        {R"("r":false,"e":"ERR")", "error ERR, box Error_NetworkUnknown [Text_Quit] 200000, quits"},
        {R"("e":"no version")",
         "error The answer to checkVersion lacks \"versionInfo\", "
         "box Error_NetworkUnknown [Text_Quit] 200000, quits"},
    };
    for (auto& row : rows) {
        SCOPED_TRACE(row.answer);
        GameServer server;
        server.answers["checkVersion"] = row.answer;
        server.run(server.player.account().CheckVersion(server.callback()));
        EXPECT_EQ(server.events(), row.events);
    }
}

TEST(Version, MaintenanceBoxReturnsUntilThePlayerQuits) {
    for (std::string reason : {"Text_Later", ""}) {
        GameServer server;
        int visits = 0;
        server.boxes.confirms = [&](const BoxText&) { return ++visits < 3; };
        server.answers["checkVersion"] =
            R"("versionInfo":{"status":"MAINTENANCE","cafe_url":"https://cafe/","reason":")" + reason + "\"}";
        EXPECT_FALSE(server.run(server.player.account().CheckVersion(server.callback())));
        const std::string box =
            "box " + (reason.empty() ? "Text_Maintenance" : reason) + " [Text_Option_OfficalCafe|Text_Quit] 10000, ";
        EXPECT_EQ(server.events(), box + box + box + "quits");
        EXPECT_EQ(server.device.opened, std::vector<std::string>(2, "https://cafe/"));
    }
}

TEST(Version, DevModeKeepsThePackagedServers) {
    GameServer server;
    ServerInfo::Current().DevMode = true;
    server.answers["checkVersion"] = online;
    server.run(server.player.account().CheckVersion(server.callback()));
    EXPECT_EQ(server.events(), "callback false");
    EXPECT_EQ(server.player.baseUrl, "http://first/index.php");
}

TEST(Version, PublisherServiceDecidesTheAnswer) {
    struct {
        const char* answer;
        const char* events;
        const char* baseUrl;
    } rows[] = {
        {R"({"isSuccess":true,"data":{"client_version_status":"ONLINE","server_addr":"http://s/","patch_addr":"http://p/"}})",
         "callback false", "http://s/GameServer/index.php"},
        {R"({"isSuccess":true,"data":{"client_version_status":"NEED_UPDATE","server_addr":"http://s/"}})",
         "callback true", "http://s/GameServer/index.php"},
        {R"({"isSuccess":true,"data":{"client_version_status":"MAINTENANCE","maintenance_msg":"Later"}})",
         "box Later [Text_Option_OfficalCafe|Text_Quit] 10000, quits", "http://first/index.php"},
        {R"({"isSuccess":true,"data":{"desc":"What?"}})", "box What? [Text_Quit] 10000, quits",
         "http://first/index.php"},
        {R"({"isSuccess":false,"msg":"No"})", "box No [Text_Quit] 10000, quits", "http://first/index.php"},
    };
    for (auto& row : rows) {
        SCOPED_TRACE(row.answer);
        GameServer server;
        ServerInfo::Current().VersionURL = "http://versions/";
        std::vector<HttpField> sent;
        HttpScript publisher([&](const HttpRequest& request) {
            sent = request.fields;
            return HttpScript::Answer{.body = row.answer};
        });
        server.run(server.player.PZCheckVersion(server.callback()));
        // The first three fields are sent as plain text. The last two, `v_fk` and `v_vk`, are part of every request.
        ASSERT_EQ(sent.size(), 5u);
        EXPECT_EQ(sent[0], (HttpField{"gameCd", "KV"}));
        EXPECT_EQ(sent[1], (HttpField{"os", "android"}));
        EXPECT_EQ(sent[2], (HttpField{"clientVersion", "6.27"}));
        EXPECT_EQ(server.events(), row.events);
        EXPECT_EQ(server.player.baseUrl, row.baseUrl);
    }
}

} // namespace game

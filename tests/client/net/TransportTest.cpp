// Sending and resending requests, and the loss of the session.
#include <gtest/gtest.h>

#include "client/lobby/WorldMapScript.h"
#include "client/model/PlayerSession.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/net/NetworkUtilFunctions.h"
#include "client/records/CharacterInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/Party.h"
#include "client/records/RewardInformation.h"
#include "engine/base/Log.h"
#include "engine/core/Scene.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "tests/client/net/GameServer.h"

namespace game {

using Net = NetworkUtilFunctions;

namespace {
struct Spinner : Component {
    void SetDestroy() { object().destroy(); }
};
REGISTER(Spinner, Component) { OPERATIONS(SetDestroy); }
} // namespace

TEST(Transport, ScramblesBothWays) {
    EXPECT_EQ(Net::EncodeString("valid", "K3y"), "L14/OFIuGg4=");
    for (std::string text : {"", "a", "{\"name\":\"김치 \\n\"}"})
        EXPECT_EQ(Net::DecodeString(Net::EncodeString(text, "0123456789"), "0123456789"), text);
    EXPECT_THROW(Net::DecodeString(Net::EncodeString("a text", "Another"), "0123456789"), Error);
}

TEST(Transport, FieldsKeepTheirOrderAndListsAreNotScrambled) {
    GameServer server;
    NetworkForm form("first/second");
    form.AddField("name", "old");
    form.AddField("ids[]", std::vector<int64_t>{3, 1LL << 40, 3});
    form.AddField("count", -5);
    form.AddField("name", "new");
    auto posted = form.MakeForm(false);
    std::vector<std::string> names;
    for (auto& field : posted) names.push_back(field.name);
    EXPECT_EQ(names, (std::vector<std::string>{"act", "name", "count", "ids[]", "ids[]", "ids[]", "v_fk", "v_vk"}));
    EXPECT_EQ(posted[0].value, Net::EncodeString("first/second", Net::DefaultCryptKey()));
    EXPECT_EQ(posted[1].value, Net::EncodeString("new", Net::CryptKey()));
    EXPECT_EQ(posted[4].value, "1099511627776");
    EXPECT_NE(posted[6].value, posted[7].value);
    EXPECT_EQ(form.MakeForm(true)[1].value, "new");
}

TEST(Transport, ResendsAfterAFailure) {
    struct {
        const char* name;
        HttpScript::Answer first; // later answers are normal
        double seconds;           // until the request ends
    } rows[] = {
        {"slow", {.delay = 10}, 10},
        {"cut off", {.end = HttpState::Error}, 1.5},
        {"silent", {.end = HttpState::TimedOut}, 16.5},
        {"not there", {.end = HttpState::ConnectionTimedOut}, 6.5},
        {"refused", {.status = 503}, 1.5},
        {"empty", {.body = " "}, 1.5},
        {"nothing", {.body = Net::EncodeString("null", "TheFirstSessionKeyOfThisTestRun0")}, 1.5},
        {"a page", {.body = "<html>Sign in to this network</html>"}, 1.5},
    };
    for (auto& row : rows) {
        SCOPED_TRACE(row.name);
        GameServer server;
        server.changeReply = [&](const GameServer::Request& request, HttpScript::Answer& answer) {
            if (request.resend != "0") return;
            if (row.first.body.empty()) std::swap(answer.body, row.first.body);
            answer = row.first;
        };
        server.answers["checkVersion"] = R"("versionInfo":{"status":"ONLINE"})";
        EXPECT_TRUE(server.run(server.player.account().CheckVersion(server.callback())));
        EXPECT_NEAR(realTime(), row.seconds, 0.1);
        EXPECT_EQ(server.sent.size(), row.first.delay > 0 ? 1u : 2u);
        EXPECT_EQ(server.sent[0].reqKey, server.sent.back().reqKey);
        EXPECT_TRUE(server.events().ends_with("callback false"));
    }
}

TEST(Transport, AScriptMayEndItsAnswerWithALineBreak) {
    GameServer server;
    server.changeReply = [](auto&, HttpScript::Answer& answer) { answer.body = "\n" + answer.body + " \r\n"; };
    EXPECT_TRUE(server.run(server.player.account().CheckVersion(server.callback())));
    EXPECT_EQ(server.sent.size(), 1u);
    EXPECT_EQ(server.events(), "callback false");
}

// The log must name the reason, so that developers of a server can find their mistake.
TEST(Transport, TheLogSaysOnceWhyNoAnswerCame) {
    const std::string key = "TheFirstSessionKeyOfThisTestRun0";
    const std::pair<HttpScript::Answer, const char*> rows[] = {
        {{.status = 502}, "502"},
        {{.end = HttpState::TimedOut}, "TimedOut"},
        {{.body = "\n"}, "The answer is empty"},
        {{.body = "<b>Fatal error</b>: No such table"},
         "Neither key opens the answer <b>Fatal error</b>: No such table"},
        {{.body = Net::EncodeString("null", key)}, "The answer is null"},
        {{.body = Net::EncodeString(R"({"r":maybe})", key)}, R"(in the answer {"r":maybe})"},
    };
    for (auto& [answer, why] : rows) {
        GameServer server;
        server.changeReply = [&](auto&, HttpScript::Answer& reply) { reply = answer; };
        server.boxes.confirms = [](const BoxText&) { return false; };
        server.run(server.player.account().CheckVersion({}));
        const std::string events = server.events();
        EXPECT_TRUE(events.starts_with("error SeverRequest failed: ")) << events;
        EXPECT_NE(events.find(std::string(why) + ", box"), std::string::npos) << events;
        EXPECT_EQ(events.find("error ", 1), std::string::npos) << events;
    }
}

// Version checks are answered with the shared key, even after a login has set a session key.
TEST(Transport, AnAnswerUnderTheSharedKeyIsNoError) {
    GameServer server;
    const std::string answer = R"({"r":true,"versionInfo":{"status":"ONLINE"}})";
    server.changeReply = [&](auto&, HttpScript::Answer& reply) {
        reply.body = Net::EncodeString(answer, Net::DefaultCryptKey());
    };
    EXPECT_TRUE(server.run(server.player.account().CheckVersion(server.callback())));
    EXPECT_EQ(server.events(), "callback false");
}

// The question whether to try again closes itself after 30 seconds, and the request is sent again. This must also work
// while the game is paused.
TEST(Transport, AsksThePlayerAfterTwoFailures) {
    GameServer server;
    setTimeScale(0);
    server.changeReply = [&](auto&, HttpScript::Answer& answer) { answer.end = HttpState::Error; };
    server.boxes.keepsOpen = true;
    auto check = server.player.start(server.player.account().CheckVersion(server.callback()));
    World::run(60 * 36, 1.0 / 60);
    server.boxes.keepsOpen = false;
    server.boxes.confirms = [](const BoxText&) { return false; };
    World::run(60, 1.0 / 60);
    std::string resends;
    for (auto& request : server.sent) resends += request.resend;
    EXPECT_EQ(resends, "0101");
    const std::string box = "box Error_NetworkFail [Text_Retry|Text_Quit] 200000";
    ASSERT_EQ(server.boxes.shown.size(), 2u);
    EXPECT_TRUE(server.events().ends_with(box));
    EXPECT_TRUE(World::wantsToQuit());
    EXPECT_TRUE(check.isRunning()); // the request never ends, so its callback is not called
}

TEST(Transport, RequestsThatFailWhileTheTownLoadsShareOneBox) {
    GameServer server;
    bool isDown = true;
    server.changeReply = [&](const GameServer::Request& request, HttpScript::Answer& answer) {
        if (!isDown) return;
        answer.end = HttpState::Error;
        if (request.act == "getQuestInfo") answer.delay = 1;
    };
    server.boxes.keepsOpen = true;
    auto& lobby = World::make("Lobby").add<WorldMapScript>();
    lobby.Component::setEnabled(false);
    const Running<> town = server.player.start(lobby.RenewPlayer()); // begins with three requests
    const auto pressTryAgain = [&] {
        server.boxes.keepsOpen = false;
        World::run(3);
        server.boxes.keepsOpen = true;
    };
    World::run(60 * 4);
    EXPECT_EQ(server.boxes.shown.size(), 1u);
    pressTryAgain(); // while the slow request is still being sent
    EXPECT_EQ(MessageBox::waitCount, 0);
    World::run(60 * 2);
    EXPECT_EQ(server.boxes.shown.size(), 1u) << "the answer holds for all";
    World::run(60 * 8);
    EXPECT_EQ(server.boxes.shown.size(), 2u);
    isDown = false;
    pressTryAgain();
    World::run(60 * 3);
    EXPECT_FALSE(town.isRunning());
    EXPECT_EQ(server.boxes.shown.size(), 2u);
}

TEST(Transport, RequestsOfALostSessionShareOneBox) {
    GameServer server;
    server.forgetSession();
    double delay = 0;
    server.changeReply = [&](auto&, HttpScript::Answer& answer) { answer.delay = delay; };
    auto& player = server.player;
    auto leave = player.start(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, nullptr, server.callback()));
    auto party = player.start(player.parties().SetParty(PARTY_TYPE::PROP, 0, make<Party>()));
    delay = 3;
    auto late = player.start(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, nullptr, server.callback()));
    World::run(30);
    auto next = player.start(player.account().UpdateInfo()); // sent while the title is loading
    World::run(300);
    ASSERT_EQ(server.boxes.shown.size(), 1u);
    EXPECT_EQ(server.boxes.shown[0].text, "Text_SessionOut");
    EXPECT_EQ(server.events().find("callback"), std::string::npos);
    EXPECT_EQ(currentScene(), "Title");
    for (Running<> task : {Running<>(leave), party, Running<>(late), next}) EXPECT_FALSE(task.isRunning());
    EXPECT_EQ(server.changes(), "");
    EXPECT_FALSE(World::wantsToQuit());
}

static Task<> thenTell(Task<> request, Callback<> then) {
    co_await std::move(request);
    then();
}

TEST(Transport, SessionLostInAnInnerRequestStopsTheOuterOneAndItsCaller) {
    struct {
        const char* lostAt;
        std::function<Task<>(GameServer&)> ask;
    } rows[] = {
        {"guildArena/getParty", [](auto& s) { return s.player.parties().GetPartyInfo(); }},
        {"updateInfo",
         [](auto& s) { return s.player.world().DungeonLeave(DungeonLeaveReason::CLEAR, nullptr, s.callback()); }},
        {"updateInfo", [](auto& s) { return s.player.quests().GetQuestReward(51, s.callback()); }},
        {"updateInfo", [](auto& s) { return s.player.quests().GetChapterReward(3, s.callback()); }},
        {"updateInfo", [](auto& s) { return s.player.social().GetMailReward(41, s.callback()); }},
        {"updateInfo", [](auto& s) { return s.player.social().GetMailRewards({41}, s.callback()); }},
        {"updateInfo", [](auto& s) { return s.player.heroes().TranscendenceHero(1, 2, s.callback()); }},
    };
    for (auto& row : rows) {
        GameServer server;
        for (const char* act : {"getQuestReward", "getMissionReward", "getMailReward", "getMailRewardAll"})
            server.answers[act] = R"("rewards":{"HONOR":5})";
        server.answers["getParty"] = R"("partyInfo":[{"type":"DUNGEON","idx":1}])";
        server.answers["heroTrans"] = R"("new_trans_hero":{"id":3})";
        server.loseSessionAt(row.lostAt);
        server.run(thenTell(row.ask(server), server.callback()));
        SCOPED_TRACE(server.sentText());
        EXPECT_TRUE(server.sentText().find(row.lostAt) != std::string::npos);
        EXPECT_EQ(server.changes(), "");
        EXPECT_TRUE(server.events().ends_with("box Text_SessionOut [Text_OK] 10000"));
    }
}

TEST(Transport, ShowsALoadingIndicator) {
    GameServer server;
    World::make("UI Root");
    server.changeReply = [](auto&, HttpScript::Answer& answer) { answer.delay = 1; };
    server.boxes.keepsOpen = true;
    auto spins = [] {
        World::run(2);
        return findAny<Spinner>() != nullptr;
    };
    EXPECT_FALSE(spins());
    server.player.start(server.player.world().DungeonRevive({}));
    EXPECT_TRUE(spins());
    auto box = MessageBox::Tell("Text");
    EXPECT_FALSE(spins()); // hidden while a box is open
    server.boxes.keepsOpen = false;
    World::run(2);
    EXPECT_TRUE(spins());
    World::run(60);
    EXPECT_FALSE(spins());

    // The spinner stays until the slow request is answered, even if another request ends earlier.
    server.changeReply = [](auto& request, HttpScript::Answer& answer) {
        answer.delay = request.act == "dungeonRevive" ? 3 : 1;
    };
    server.player.start(server.player.world().DungeonRevive({}));
    server.player.start(server.player.quests().GetHotTimeEvents());
    World::run(90);
    EXPECT_TRUE(spins());
    World::run(120);
    EXPECT_FALSE(spins());

    // After a logout, the requests of the former player show no spinner. Their late answers must not hide the spinner
    // of the next player.
    server.player.start(server.player.world().DungeonRevive({}));
    EXPECT_TRUE(spins());
    PlayerSession::End();
    EXPECT_FALSE(spins());
    server.player.start(server.player.quests().GetHotTimeEvents());
    World::run(30);
    EXPECT_TRUE(spins());
    World::run(60);
    EXPECT_FALSE(spins());
    World::run(120);
    server.player.start(server.player.quests().GetHotTimeEvents());
    EXPECT_TRUE(spins());
}

} // namespace game

// Tests of the whole game with a server that answers the player's requests.
#include "client/guild/GuildForumScript.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/LobbyRecords.h"
#include "engine/store/Json.h"
#include "engine/widgets/TextInput.h"
#include "tests/client/journey/HeroJourney.h"
#include "tests/client/net/GameServer.h"

namespace game {

TEST(ServerJourney, LeadsFromStageToStage) {
    Journey player;
    const UserDataManager& device = *UserDataManager::Instance;
    GameServer server;
    server.takeOver(device);
    server.answers["getCharInfo"] = R"("charInfos":)" + toJson(*device.charInfo);
    server.answers["getWorldInfo"] = R"("worldInfos":)" + toJson(device.worldInfos);
    server.answers["dungeonEnter"] = R"("userLevel":1,"dungeonCost":20)";
    server.answers["dungeonLeave"] = R"("battleReward":{"GOLD":70,"EXP":10})";
    const int gold = server.player.userinfo->gold;
    player.choose(WORLD_TYPE::DUNGEON, 1, 1);
    for (int battle = 1; battle <= 10 && !testing::Test::HasFailure(); battle++) {
        if (battle > 1) player.touch("Next");
        player.setOut();
        player.fight();
    }
    EXPECT_EQ(server.player.userinfo->gold, gold + 700);
    std::string asked;
    for (auto& request : server.sent)
        if (request.act.starts_with("dungeon")) asked += request.act.substr(7, 1);
    EXPECT_EQ(asked, "ELELELELELELELELELEL");
    EXPECT_EQ(server.events().find("box"), std::string::npos);
    player.goHome();
}

TEST(ServerJourney, ReturnsFromAFightThatCannotBeLoaded) {
    Journey player;
    const UserDataManager& device = *UserDataManager::Instance;
    GameServer server;
    server.takeOver(device);
    server.answers["getCharInfo"] = R"("charInfos":)" + toJson(*device.charInfo);
    server.answers["getWorldInfo"] = R"("worldInfos":)" + toJson(device.worldInfos);
    server.answers["dungeonEnter"] = R"("rewards":[{"reward":"GOLD","value0":"500"}])";
    server.answers["dungeonLeave"] = R"("r":false,"e":"ERR_NO_BATTLE")"; // the server has already ended the battle
    server.changeAnswer = [&](auto& request, auto&) {
        if (request.act != "dungeonEnter") return;
        for (auto& [id, hero] : *server.player.charInfo) hero->vnum = 424200; // the tables have no such hero
    };
    player.choose(WORLD_TYPE::DUNGEON, 1, 1);
    player.openParty();
    player.touch("PartySetupPanel/SetOut");
    ASSERT_TRUE(player.until([&] { return !server.boxes.shown.empty(); }));
    EXPECT_EQ(server.boxes.shown.back().text, "Text_Battle_CannotLoad");
    EXPECT_FALSE(server.player.battleRewards) << "the next fight would show them";
}

TEST(ServerJourney, ShowsWhatALetterBringsInsteadOfAGuest) {
    Journey player;
    GameServer server;
    server.takeOver(*UserDataManager::Instance);
    server.answers["getSummonResourceInfo"] = R"("resourceInfo":{"normal_scroll":3})";
    server.answers["summon"] = R"("newGold":[300])";
    TellLobby("OpenSummonHero");
    player.touch("Letters/One");
    player.touch("RewardPopup/Window/Ok");

    // The reward is also shown if the player opens the next letter from the screen of a summoned hero.
    const std::string gold =
        std::exchange(server.answers["summon"], R"("newHero":[{"id":77,"vnum":1100,"level":1,"star_rate":2}])");
    player.touch("Letters/One");
    EXPECT_TRUE(player.until([&] { return player.pressable("Again/Draw"); }));
    server.answers["summon"] = gold;
    player.touch("Again/Draw");
    player.touch("RewardPopup/Window/Ok");
}

// Unlike the device, a server can give awakened heroes new ids.
TEST(ServerJourney, GrowsAHeroInEachWay) {
    Journey player;
    HeroJourney heroes;
    auto& device = dynamic_cast<UserDataManagerStandalone&>(*UserDataManager::Instance);
    heroes.bringHeroes(device);
    GameServer server;
    server.takeOver(device);
    server.player.userGemInfo = device.userGemInfo;
    server.player.heroFavorites = {{heroes.twin}, {}, {}};
    server.answers["getParty"] = R"("partyInfos":)" + toJson(device.partyInfo);
    server.answers["party/getFavorite"] = format(R"("favoritePartyInfo":[["{0}"],[],[]])", heroes.twin);
    heroes.growInEachWay([&](const std::string& act, const CharacterInformation& grown) {
        const char* name = act == "heroAwaken" ? "resultHero" : act == "heroTrans" ? "new_trans_hero" : "updateHero";
        // The answer leaves the player's gems as they are, so that they suffice for the next awakening.
        server.answers[act] =
            format(R"("gold":5000000,"gemInfo":{0},"{1}":{2})", toJson(server.player.userGemInfo), name, toJson(grown));
    });
    const std::string events = server.events();
    EXPECT_EQ(events.find("error"), std::string::npos) << events;

    // A refusal changes neither the heroes nor the screen.
    server.answers["fusionHero"] = R"("r":false,"e":"ERR_NO")";
    heroes.go("Growth");
    heroes.hub().heroFusionScript->OnFusionCancel();
    heroes.touchHero(heroes.other);
    heroes.touchHero(heroes.guide);
    Journey::touch("Fusion/Fuse");
    World::run(240);
    EXPECT_TRUE(server.player.charInfo->contains(heroes.guide));
    EXPECT_EQ(heroes.hub().heroFusionScript->CurrentMTL_COUNT(), 1);
}

TEST(ServerJourney, LivesInAGuild) {
    Journey player;
    UserDataManager& device = *UserDataManager::Instance;
    const auto founding = device.start(device.guild().CreateGuild("Bakers", true));
    ASSERT_TRUE(player.until([&] { return !founding.isRunning(); }));
    const auto request = device.start(device.guild().GetGuildInfo(device.userinfo->guildId));
    ASSERT_TRUE(player.until([&] { return !request.isRunning(); }));
    GuildInfo guild = *device.userinfo->lastUpdatedGuildInfo;
    guild.owner = 77; // the player is an ordinary member
    guild.hasContributionReward = true;

    GameServer server;
    server.takeOver(device);
    server.answers["getGuildInfo"] = R"("info":)" + toJson(guild);
    server.answers["getGuildHistory"] = R"("list":[{"type":"Joined","user1":"Mona"}])";
    server.answers["getGuildForum"] = R"("posts":[{"Id":3,"nickname":"Mona","content":"Hello"}])";
    server.answers["writeGuildForum"] = R"("r":false,"e":"ERR_NO")";
    server.answers["requestGuildContributionReward"] = R"("weekContributionTotal":700)";
    server.answers["getGuildRecommendList"] = R"("list":[])";
    server.answers["withdrawalGuild"] = R"("guildId":0)";
    const auto asked = [&] { // returns the guild's requests since the last call
        World::run(90);
        std::string acts;
        for (auto& sent : server.sent)
            if (sent.act.find("uild") != std::string::npos) acts += (acts.empty() ? "" : " ") + sent.act;
        server.sent.clear();
        return acts;
    };
    player.touch("Bottom/Guild");
    EXPECT_EQ(asked(), "getGuildInfo getGuildPoint");
    player.touch("Book/Sign");
    EXPECT_TRUE(asked().starts_with("requestGuildCheck getGuildInfo"));
    player.touch("Tabs/ChronicleTab");
    EXPECT_EQ(asked(), "getGuildHistory");
    player.touch("Tabs/WorkTab");
    player.touch("Rewards/WeekReward");
    player.touch("RewardPopup/Window/Ok");
    EXPECT_TRUE(asked().starts_with("getGuildInfo requestGuildContributionReward"));
    player.touch("Tabs/BoardTile");
    World::run(60);
    TextInput& field = *findObject("GuildForum")->component<GuildForumScript>()->CommentInput;
    field.set("Who has my boot?");
    player.touch("GuildForum/Pin");
    EXPECT_EQ(asked(), "getGuildInfo getGuildForum writeGuildForum");
    EXPECT_EQ(field.text(), "Who has my boot?") << "a refused note is not lost";
    player.touch("GuildForum/Window/Close");
    player.touch("Tabs/MembersTab");
    player.touch("MemberSheet/Leave");
    EXPECT_TRUE(asked().ends_with("getGuildRecommendList"));
    EXPECT_EQ(server.player.userinfo->guildId, 0);
    EXPECT_TRUE(Journey::shown("Outside"));
}

// After a login, the server's answer about the stages comes last. Only then the game knows which quests are open, and
// can mark the button of the quests.
TEST(ServerJourney, HearsOfNewTasksAfterALogin) {
    Journey player;
    const UserDataManager& device = *UserDataManager::Instance;
    GameServer server;
    server.takeOver(device);
    server.answers["getCharInfo"] = R"("charInfos":)" + toJson(*device.charInfo);
    server.answers["getQuestInfo"] = R"("info":[{"id":51,"proto_id":203}])";
    const auto hears = [&](const std::string& stages) {
        server.answers["getWorldInfo"] = R"("worldInfos":)" + stages;
        server.player.worldInfos.clear();
        WorldMapScript::currentMenu = ECurrentMenu::Town;
        loadScene("WorldMap");
        World::run(10);
        EXPECT_TRUE(player.until(Journey::isInLobby));
        return UtilFunctions::GetWorldMapScript()->QuestNotify->isActive();
    };
    EXPECT_TRUE(hears(toJson(device.worldInfos)));
    EXPECT_FALSE(hears("{}")) << "a beginner has no tasks yet";
}

TEST(ServerJourney, SpendsTheSpoilsOfARaidAtOnce) {
    Journey player;
    UserDataManager& device = *UserDataManager::Instance;
    const auto founding = device.start(device.guild().CreateGuild("Bakers", true));
    ASSERT_TRUE(player.until([&] { return !founding.isRunning(); }));
    Shared<GuildInfo> guild;
    Shared<GuildRaidInfo> raid;
    const int64_t id = device.userinfo->guildId;
    const auto first = device.start(device.guild().GetGuildInfo(id, [&](auto known) { guild = known; }));
    const auto second = device.start(device.guild().GetGuildRaidInfo(id, [&](auto known) { raid = known; }));
    ASSERT_TRUE(player.until([&] { return guild && raid; }));
    raid->hasRaidReward = true;
    device.userinfo->guildPoint = 0;

    GameServer server;
    server.takeOver(device);
    server.answers["getGuildInfo"] = R"("info":)" + toJson(*guild);
    server.answers["getGuildRaidInfo"] = R"("info":)" + toJson(*raid);
    server.answers["requestGuildRaidReward"] = R"("rewards":900)";
    player.touch("Bottom/Guild");
    World::run(90);
    server.answers["updateInfo"] = R"("guildPoint":900)"; // the player's guild coins, including the reward of the raid
    player.touch("Signs/RaidSign");
    player.touch("RewardPopup/Window/Ok");
    player.touch("GuildRaid/Head/Back");
    player.touch("Signs/ShopSign");
    player.touch("Product(Clone)/Buy");
    EXPECT_TRUE(player.until([] { return Journey::shown("Purchase"); })) << server.events();
}

} // namespace game

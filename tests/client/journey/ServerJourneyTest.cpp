// Battles of a player whose requests are answered by a game server.
#include "client/records/LobbyRecords.h"
#include "engine/store/Json.h"
#include "tests/client/journey/HeroJourney.h"
#include "tests/client/net/GameServer.cpp" // belongs to another test program

namespace game {

TEST(ServerJourney, LeadsFromStageToStage) {
    Journey player;
    const UserDataManager& device = *UserDataManager::Instance;
    GameServer server;
    content::remove(package); // the game has its own
    server.player.userinfo = make<UserInfo>(*device.userinfo);
    server.player.charInfo = device.charInfo;
    server.player.partyInfo = device.partyInfo;
    server.player.worldInfos = device.worldInfos;
    server.player.questInfos = device.questInfos;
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

// The server gives awakened heroes new ids.
TEST(ServerJourney, GrowsAHeroInEachWay) {
    Journey player;
    HeroJourney heroes;
    auto& device = dynamic_cast<UserDataManagerStandalone&>(*UserDataManager::Instance);
    heroes.bringHeroes(device);
    GameServer server;
    content::remove(package); // the game has its own
    server.player.userinfo = make<UserInfo>(*device.userinfo);
    server.player.charInfo = device.charInfo;
    server.player.partyInfo = device.partyInfo;
    server.player.worldInfos = device.worldInfos;
    server.player.questInfos = device.questInfos;
    server.player.userGemInfo = device.userGemInfo;
    server.player.heroFavorites = {{heroes.twin}, {}, {}};
    server.player.serverLockInfo = device.serverLockInfo;
    server.answers["getPartyInfo"] = R"("partyInfos":)" + toJson(device.partyInfo);
    server.answers["party/getFavorite"] = format(R"("favoritePartyInfo":[["{0}"],[],[]])", heroes.twin);
    heroes.growInEachWay([&](const std::string& act, const CharacterInformation& grown) {
        const char* name = act == "heroAwaken" ? "resultHero" : act == "heroTrans" ? "new_trans_hero" : "updateHero";
        server.answers[act] = format(R"("gold":5000000,"{0}":{1})", name, toJson(grown));
    });
    const std::string events = server.events();
    EXPECT_EQ(events.find("error"), std::string::npos) << events;

    // A refusal changes nothing, on the screen neither.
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

} // namespace game

#include "client/battle_ui/before/BattleEnterInfoScript.h"
#include "client/dungeons/TowerFloor.h"
#include "client/dungeons/TowerScript.h"
#include "client/lobby/LobbyWay.h"
#include "tests/client/journey/Journey.h"

namespace game {
namespace {

TEST(TowerJourney, LeadsFromTheLobbyToAFloorAndBack) {
    Journey player;
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    TellLobby("OpenTowerOfExam");
    ASSERT_TRUE(player.until([&] {
        const Object* panel = player.shown("TowerOfExam_r");
        return panel && panel->component<TowerScript>()->bInitialized;
    }));
    EXPECT_TRUE(player.shown("TowerWorld"));
    EXPECT_FALSE(lobby->GetMainCamera()->isActive()) << "the tower has a camera of its own";

    player.touch("19_Floor");
    player.touch("MessagePopup/Quit"); // the player has won this floor already, and confirms another fight
    ASSERT_TRUE(player.until([&] { return player.shown("EnterGamePanel"); }));
    const auto& popup = *player.shown("EnterGamePanel")->component<BattleEnterInfoScript>();
    EXPECT_EQ(popup.world, WORLD_TYPE::EXAM);
    EXPECT_EQ(popup.stage, 19);
    player.touch("EnterGamePanel/Close");

    player.touch("TowerOfExam_r/Back");
    EXPECT_TRUE(player.until([&] { return player.shown("Town") && !player.shown("TowerWorld"); }));
    EXPECT_TRUE(lobby->GetMainCamera()->isActive());
}

TEST(TowerJourney, IsExplainedAtTheFirstVisit) {
    Journey player;
    Lessons::areOn = true;
    TellLobby("OpenTowerOfExam");
    EXPECT_TRUE(player.until([] { return PlayerPrefsScript::GetInt("SAW_EXAM") == 1; }));
}

// After a battle in the tower, the lobby opens with the tower, without loading the town. The town must load as soon as
// the player goes back to the dungeons.
TEST(TowerJourney, ShowsTheTownBehindTheDungeonsAfterABattle) {
    Journey player;
    for (const char* button : {"Dungeons", "Tower", "Up", "Climb", "EnterGamePanel/Enter"}) player.touch(button);
    player.chooseHeroes();
    player.touch("PartySetupPanel/SetOut");
    player.arrive();
    player.fight();
    player.goHome();
    const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    EXPECT_FALSE(lobby->loadedTheme);
    player.touch("TowerOfExam_r/Back");
    EXPECT_TRUE(player.until([&] { return player.shown("DungeonSubMenu") && lobby->loadedTheme; }));
    player.returnToTown();
    EXPECT_TRUE(lobby->loadedTheme->isActive());
}

} // namespace
} // namespace game

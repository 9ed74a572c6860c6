#include "client/battle_ui/BattleEnterInfoScript.h"
#include "client/dungeons/TowerFloor.h"
#include "client/dungeons/TowerScript.h"
#include "tests/client/journey/Journey.h"

namespace game {
namespace {

TEST(TowerJourney, LeadsFromTheLobbyToAFloorAndBack) {
    Journey player;
    WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
    lobby->OpenTowerOfExam();
    ASSERT_TRUE(player.until([&] {
        const Object* panel = player.shown("TowerOfExam_r");
        return panel && panel->component<TowerScript>()->bInitialized;
    }));
    EXPECT_TRUE(player.shown("TowerWorld"));
    EXPECT_FALSE(lobby->GetMainCamera()->isActive()) << "the tower has a camera of its own";

    player.touch("29_Floor");
    player.touch("MessagePopup/Quit"); // it was won before
    ASSERT_TRUE(player.until([&] { return player.shown("EnterGamePanel"); }));
    const auto& popup = *player.shown("EnterGamePanel")->component<BattleEnterInfoScript>();
    EXPECT_EQ(popup.world, WORLD_TYPE::EXAM);
    EXPECT_EQ(popup.stage, 29);
    player.touch("EnterGamePanel/Close");

    player.touch("TowerOfExam_r/Back");
    EXPECT_TRUE(player.until([&] { return player.shown("Town") && !player.shown("TowerWorld"); }));
    EXPECT_TRUE(lobby->GetMainCamera()->isActive());
}

} // namespace
} // namespace game

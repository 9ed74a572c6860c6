#include "client/heroes/HeroSlot.h"
#include "client/records/CharacterInformation.h"
#include "client/story/WorldDropInfoScript.h"
#include "engine/widgets/Grid.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

TEST_F(RealScreen, AnActTellsWhatIsFoundThereAndWhoWaits) {
    const auto& act =
        open<WorldDropInfoScript>("WorldDropInfo", ActKey{WORLD_TYPE::DUNGEON, 1, DUNGEON_DIFFICULTY::EASY});
    EXPECT_TRUE(part("FindPage").isActive());
    tap(part("Enemies"));
    wait(0.5);
    EXPECT_NEAR(part("FindPage").transform().localScale().x, 0, 0.01);
    const auto monsters = act.monsterGrid->object().allBelow<HeroSlot>();
    EXPECT_GT(monsters.size(), 5u);
    EXPECT_EQ(monsters.front()->currentInfo->vnum / 100, 9021) << "the king of the last stage comes first";
}

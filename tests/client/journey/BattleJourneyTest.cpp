#include "tests/client/journey/Journey.h"

using namespace game;

TEST(Journey, LeadsFromStageToStage) {
    Journey player;
    player.choose(WORLD_TYPE::DUNGEON, 1, 1);
    for (int battle = 1; battle <= 10; battle++) {
        player.setOut();
        player.fight();
        EXPECT_EQ(ResultScript::Current->currentResultInfo->Stage, (battle - 1) % 8 + 1);
        if (battle < 10) player.touch("Next");
        if (HasFailure()) break;
    }
    player.goHome();
}

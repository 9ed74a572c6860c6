#include "client/check/StageChart.h"

#include "client/battle_ui/before/BattleEnterInfoScript.h"
#include "client/story/NewEnterScript.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

TEST_F(RealScreen, TheChartIsDraggedAndShowsEachStage) {
    StageChart& chart = open<StageChart>("StageChart");
    const float before = Camera::main()->transform().position().x;
    Input::feedPointer({600, 60});
    Input::feedButton(true);
    wait(0.1);
    Input::feedPointer({400, 60});
    wait(0.1);
    Input::feedButton(false);
    wait(0.5);
    EXPECT_GT(Camera::main()->transform().position().x, before + 1);

    const float size = Camera::main()->orthographicSize;
    Input::feedWheel(1);
    wait(0.5);
    EXPECT_LT(Camera::main()->orthographicSize, size) << "the map comes closer";

    tap(part("1_8"));
    wait(0.5);
    EXPECT_EQ(chart.stage->stage, 8);
    tap(part("Choice"));
    tap(*part("Others").find("Hard"));
    wait(0.5);
    EXPECT_EQ(chart.stage->dungeon_difficulty, DUNGEON_DIFFICULTY::HARD);
    EXPECT_EQ(chart.stage->stage, 8);
    EXPECT_FALSE(part("Others").isShown());

    tap(part("Enemies"));
    wait(0.5);
    EXPECT_TRUE(part("EnemyPage").isActive());
    EXPECT_NEAR(part("FindPage").transform().localScale().x, 0, 0.01);
    tap(part("Finds"));
    wait(0.5);
    EXPECT_NEAR(part("EnemyPage").transform().localScale().x, 0, 0.01);
    EXPECT_NEAR(part("FindPage").transform().localScale().x, 1, 0.01);
}

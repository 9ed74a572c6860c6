#include "client/battle_view/StepAside.h"

#include <gtest/gtest.h>

#include "engine/draw/Camera.h"
#include "engine/motion/DrawnAside.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

struct Apart : testing::Test {
    BattleGround ground;
    PlayerController& hero = ground.hero<DrawnAside>(1100, 10, 0);
    PlayerController& monster = ground.monster<DrawnAside>(900100, 10, 0);
    Battle& battle = ground.begin(true);

    Apart() {
        Object& camera = World::make("Camera");
        camera.setTag("MainCamera");
        camera.add<Camera>();
        camera.add<StepAside>();
        camera.transform().setPosition({0, 4, -7});
        camera.transform().setRotation(Quaternion::looking({0, -0.5f, 0.87f}));
        for (auto* unit : {&hero, &monster})
            unit->bTutorialControl = unit->ignoreStartPosition = unit->ignore_obstacle = true;
        ground.run(battle, 3);
    }
    void place(Vector3 heroAt, Vector3 monsterAt) {
        hero.transform().setPosition(heroAt);
        monster.transform().setPosition(monsterAt);
        ground.run(battle, 1.5f);
    }
    // Returns how many metres to the right of `place` the unit is shown.
    static float aside(const PlayerController& unit, Vector3 place) {
        const Vector3 way = unit.object().component<DrawnAside>()->way();
        EXPECT_NEAR(distance(unit.LandPosition(), place + way), 0, 1e-5f);
        return way.x;
    }
};

TEST_F(Apart, OnlyThoseWhoHideEachOther) {
    place({0, 0, 0}, {0, 0, 0.5f});
    EXPECT_LT(aside(hero, {0, 0, 0}), -0.2f); // one behind the other: the hero is drawn to the left
    EXPECT_GT(aside(monster, {0, 0, 0.5f}), 0.2f);

    place({0.1f, 0, 0}, {0, 0, 0.5f});
    EXPECT_LT(aside(hero, {0.1f, 0, 0}), -0.2f) << "stays left until he has really passed";
    place({0.6f, 0, 0}, {0, 0, 0.5f});
    EXPECT_GE(aside(hero, {0.6f, 0, 0}), 0);

    place({0, 0, -2}, {0, 0, 2}); // the monster is seen over the hero's head
    EXPECT_NEAR(aside(hero, {0, 0, -2}), 0, 0.01f);
    monster.Boss = true;
    place({0, 0, 0}, {0, 0, 0.5f});
    EXPECT_LT(aside(hero, {0, 0, 0}), -0.2f);
    EXPECT_NEAR(aside(monster, {0, 0, 0.5f}), 0, 0.01f);
}

TEST_F(Apart, NobodyStandsInABoss) {
    monster.Boss = true;
    const float bodies = hero.skinCollider->radius + monster.skinCollider->radius;
    for (const float z : {-0.2f, -0.5f}) {
        place({0, 0, z}, {0, 0, 0});
        aside(hero, {0, 0, z});
        EXPECT_NEAR(hero.LandPosition().z, -bodies, 0.01f);
    }
    place({0, 0, -2}, {0, 0, 0});
    EXPECT_NEAR(hero.LandPosition().z, -2, 0.01f);
}

} // namespace
} // namespace game

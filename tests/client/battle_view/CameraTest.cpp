#include <gtest/gtest.h>

#include "client/battle_view/CameraController.h"
#include "client/battle_view/CameraTargetController.h"
#include "engine/core/Time.h"
#include "engine/draw/Camera.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

struct Films : testing::Test {
    BattleGround ground;
    CameraController* camera = nullptr;

    CameraController& film() {
        Object& object = World::make("Camera");
        object.setTag("MainCamera");
        object.transform().setPosition({0, 2, -9});
        object.add<Camera>().fieldOfView = 40;
        Object& target = object.addChild("Target");
        target.add<CameraTargetController>();
        target.transform().setPosition({0, 1, 0});
        camera = &object.add<CameraController>();
        return *camera;
    }
    bool sees(const PlayerController& unit) const {
        const Vector3 at = camera->object().component<Camera>()->worldToViewport(unit.transform().position());
        return at.x > 0 && at.x < 1 && at.y > 0 && at.y < 1 && at.z > 0;
    }
};

TEST_F(Films, BeginWhenTheHeroesStand) {
    ground.hero(1100, 10, 0);
    ground.monster(900100, 10, 0);
    film();
    Battle& battle = ground.begin();
    ground.run(battle, 1);
    EXPECT_FALSE(battle.IsPlaying());
    EXPECT_FALSE(BattleCamera::IsIntroComplete());
    ground.run(battle, 8);
    EXPECT_TRUE(battle.IsPlaying());
    EXPECT_TRUE(BattleCamera::IsIntroComplete());
}

TEST_F(Films, KeepFightersInThePicture) {
    auto& hero = ground.hero(1100, 10, 0);
    auto& monster = ground.monster(900100, 10, 0);
    for (auto* unit : {&hero, &monster})
        unit->bTutorialControl = unit->ignoreStartPosition = unit->ignore_obstacle = true;
    film();
    Battle& battle = ground.begin(true);
    ground.run(battle, 3);
    hero.transform().setPosition({-4.5f, 0, 2});
    monster.transform().setPosition({4, 0, -2});
    ground.run(battle, 6);
    EXPECT_TRUE(sees(hero));
    EXPECT_TRUE(sees(monster));
}

TEST_F(Films, ShakeForATimeAndReturn) {
    ground.hero(1100, 10, 0).bTutorialControl = true;
    film().FixedCamera = true;
    Battle& battle = ground.begin(true);
    ground.run(battle, 3);
    const Vector3 rest = camera->transform().position();
    camera->SetShake(1);
    float farthest = 0;
    for (int i = 0; i < 20; i++) {
        ground.run(battle, 1.0f / 60);
        farthest = std::max(farthest, distance(camera->transform().position(), rest));
    }
    EXPECT_GT(farthest, 0.05f);
    EXPECT_LT(farthest, 0.35f * 2 * 40 / 35);
    ground.run(battle, 1);
    EXPECT_LT(distance(camera->transform().position(), rest), 0.001f);
}

} // namespace
} // namespace game

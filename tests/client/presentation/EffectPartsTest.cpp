#include <gtest/gtest.h>

#include "client/presentation/EffectObjectEmitter.h"
#include "client/presentation/EffectSpriteStarDest.h"
#include "client/presentation/Effect_Terminator_Timer.h"
#include "client/presentation/ObjectShakeAdvanced.h"
#include "client/presentation/TargetTransform.h"
#include "engine/core/World.h"

namespace game {
namespace {

struct EffectParts : testing::Test {
    Object& object = World::make("Effect");
    ~EffectParts() override { World::reset(); }
    static void run(float seconds) { World::run(seconds * 50, 0.02); }
};

TEST_F(EffectParts, EmitCopiesAtTheirRateAndUseThemAgain) {
    object.hide();
    auto& emitter = object.add<EffectObjectEmitter>();
    emitter.effectObject = World::makeTemplate("Spark");
    emitter.rate = 2;
    emitter.effectDuration = 3;
    emitter.emitterDuration = 60;
    object.show();
    auto shown = [&] {
        int count = 0;
        for (Object& child : object.children()) count += child.isActive();
        return count;
    };
    run(4);
    EXPECT_EQ(object.childCount(), 4);
    EXPECT_EQ(shown(), 4); // the fifth waits for the first to expire
    run(60);
    EXPECT_EQ(object.childCount(), 4);
}

TEST_F(EffectParts, StarsFlyOneMetre) {
    auto& star = object.add<EffectSpriteStarDest>();
    star.Init({}, {0, 3, 0});
    run(0.1f);
    EXPECT_GT(object.transform().position().y, 0.3f);
    EXPECT_LT(object.transform().position().y, 1);
    run(0.2f);
    EXPECT_FLOAT_EQ(object.transform().position().y, 1);
}

TEST_F(EffectParts, EndAfterTheirTime) {
    const Ref<Object> effect = object;
    auto& timer = object.add<Effect_Terminator_Timer>();
    run(0.5f);
    timer.SetDuration(1); // from now
    run(0.8f);
    EXPECT_TRUE(effect);
    run(0.3f);
    EXPECT_FALSE(effect);
}

TEST_F(EffectParts, ShakesTogetherAndStopsWhereItIs) {
    Object& other = World::make("Other");
    auto& shake = object.add<ObjectShakeAdvanced>();
    shake.targetObjects = {object, other};
    shake.intensityCurve.keys = {{0, 1}};
    run(0.1f);
    shake.Shake({1, 0, 0}, 0.5f, 1);
    run(0.1f);
    const Vector3 place = object.transform().position();
    EXPECT_NE(place.x, 0);
    EXPECT_EQ(place.y, 0);
    EXPECT_EQ(place, other.transform().position());
    shake.Shake({1, 1, 1}, 0, 0);
    run(0.1f);
    EXPECT_EQ(object.transform().position(), place);
}

TEST_F(EffectParts, RigsHalveTheWayToTheirTargetEachFrame) {
    auto& rig = object.add<TargetTransform>();
    rig.SetTargetPosition({0, 0, 10}); // the goal lies 2 m before it
    World::frame(0.02);
    EXPECT_FLOAT_EQ(object.transform().position().z, 4);
    World::frame(0.2);
    EXPECT_FLOAT_EQ(object.transform().position().z, 6);
}

} // namespace
} // namespace game

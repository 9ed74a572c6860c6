/*
 * Plays short effects in a simulated world and checks how they shake, end, fade, start again and
 * scale. Each test puts its components on one object named "Effect", lets the world advance in
 * steps of 0.01 seconds, and then reads the state that results. Effects may destroy their own
 * object, so tests that wait for this hold the object through a Ref, which turns false once the
 * object is gone. The world is reset after each test, since objects live in it and not in the
 * fixture.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "client/presentation/EffectScaler.h"
#include "client/presentation/LineEffect.h"
#include "client/presentation/ObjectAnimator.h"
#include "client/presentation/ObjectShake.h"
#include "client/presentation/ParticleTerminator.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/TrailRenderer.h"

using namespace game;

namespace {

struct Effects : testing::Test {
    Object& object = World::make("Effect");
    // Rounds because the product can fall just short of a whole number: 0.29 * 100 gives
    // 28.999..., which would lose a step if it were cut off.
    static void run(double seconds) { World::run(std::round(seconds * 100), 0.01); }
    void TearDown() override { World::reset(); }
};

TEST_F(Effects, ShakesAddUpAndReturnToTheStart) {
    auto& shake = object.add<ObjectShake>();
    const Vector3 home{3, 4, 5};
    object.transform().setPosition(home);
    // Advances step by step instead of all at once, so that it sees the peak of the shake and not
    // just its last position. On the way it checks that z never changes.
    auto farthest = [&](double seconds) {
        float most = 0;
        for (int i = 0; i < seconds * 100; i++) {
            run(0.01);
            const Vector3 way = object.transform().position() - home;
            EXPECT_EQ(way.z, 0);
            most = std::max({most, std::abs(way.x), std::abs(way.y)});
        }
        return most;
    };
    shake.OnObjectShake("1,0.4");
    EXPECT_GT(farthest(0.1), 0.5f);
    // A weaker shake does not prolong the running shake.
    shake.OnObjectShake("0.5,0.4");
    EXPECT_GT(farthest(0.2), 0.75f);
    // 0.1 + 0.2 + 0.11 = 0.41 seconds have passed since the first shake, just more than its 0.4.
    // Had the second one prolonged it, the object would move until 0.5.
    farthest(0.11);
    EXPECT_EQ(object.transform().position(), home);

    shake.OnObjectShake("1,0.4");
    run(0.1);
    // The running shake has grown weaker. So the new shake is stronger, and lasts for its full 0.4 seconds.
    shake.OnObjectShake("1,0.4");
    // Now 0.45 seconds have passed since the first shake and 0.35 since the second, so only the
    // second can still move the object.
    run(0.35);
    EXPECT_NE(object.transform().position(), home);
    shake.Shake({}, 0, 0);
    run(0.1);
    EXPECT_EQ(object.transform().position(), home);

    // Neither text is a complete shake: the first lacks the duration, the second has no number as
    // its strength. Both must leave the object where it is.
    shake.OnObjectShake("1");
    shake.OnObjectShake("much,0.4");
    run(0.05);
    EXPECT_EQ(object.transform().position(), home);
}

TEST_F(Effects, EndWhenParticlesAndTrailsHaveFaded) {
    auto& sparks = object.addChild("Sparks").add<ParticleSystem>();
    sparks.startLifetime = 0.3f;
    object.addChild("Trail").add<TrailRenderer>().duration = 0.5f;
    Object& glow = object.addChild("Glow");
    Object& after = World::makeTemplate("After");
    Ref<Object> effect = object;
    auto& life = object.add<ParticleTerminator>();
    life.disableObjects = {glow};
    life.TerminateEffect = after;
    life.SetDuration(2);
    life.SetDuration(1); // ignored, since it is shorter
    // The samples lie at 1.9, 2.1, 2.4 and 2.6 seconds. The duration ends at 2, the sparks are
    // gone 0.3 seconds later, and the trail 0.5 seconds later, at 2.5. Only then may the object be
    // destroyed.
    run(1.9);
    EXPECT_TRUE(glow.isActive());
    EXPECT_EQ(findObject("After(Clone)"), nullptr);
    run(0.2);
    EXPECT_FALSE(glow.isActive());
    EXPECT_NE(findObject("After(Clone)"), nullptr);
    run(0.3);
    EXPECT_EQ(sparks.count(), 0);
    EXPECT_TRUE(effect); // the trail is still fading
    run(0.2);
    EXPECT_FALSE(effect);
}

TEST_F(Effects, CanBePlayedAgain) {
    struct Spin : ObjectAnimator {
        void Play() override { isPlaying = true; }
    };
    Spin& spin = object.addChild("Spin").add<Spin>();
    // Spin never sets isPlaying back to false. With isUntilEnd off, the effect must end all the
    // same.
    spin.isUntilEnd = false;
    Object& glow = object.addChild("Glow");
    auto& life = object.add<ParticleTerminator>();
    // Without this, the effect would destroy its object at the end, and there would be nothing
    // left for the second round.
    life.isAutoDestruct = false;
    life.disableObjects = {glow};
    for (int round = 0; round < 2; round++) {
        life.Play();
        run(0.5);
        EXPECT_TRUE(object.isShown());
        EXPECT_TRUE(glow.isActive());
        life.PlzDestroy();
        EXPECT_FALSE(glow.isShown());
        run(0.02);
        EXPECT_FALSE(object.isShown());
        // isShown() is the object's own setting, whatever its parent's is. It must be restored
        // while the effect is hidden, or the glow would be missing in the next round.
        EXPECT_TRUE(glow.isShown());
    }
}

TEST_F(Effects, LinesFollowTheirEndsAndFade) {
    Object& source = *readObjects(
        "[Line] : LineEffect lineType=CURVE lineCount=10 lineObject=. duration=2 isAutoDesturct\n"
        "  LineRenderer\n",
        "Line")[0];
    const Ref<Object> line = clone(source);
    source.destroyNow();
    auto& effect = *line->component<LineEffect>();
    auto& drawn = *line->component<LineRenderer>();
    Object& end = World::make("End");
    end.transform().setPosition({8, 0, 0});
    effect.SetParent(&object);
    effect.SetTarget(&end);
    // The line starts along the z axis. At each point, it turns a fifth of the way towards `end`.
    EXPECT_NEAR(drawn.points[1].x, 0.2f, 0.001f);
    // 0.8 * (0, 0, 1) + 0.2 * (1, 0, 0) = (0.2, 0, 0.8).
    EXPECT_NEAR(drawn.points[1].z, 0.8f, 0.001f);
    end.transform().setPosition({4, 0, 0});
    run(1.9);
    EXPECT_EQ(drawn.points.back(), (Vector3{4, 0, 0}));
    EXPECT_EQ(drawn.startColor.r, 1);
    // At 2.25 seconds, the line is 0.25 seconds past its duration of 2 and has lost half its
    // colour. At 2.55 it has faded and is destroyed.
    run(0.35);
    EXPECT_NEAR(drawn.startColor.r, 0.5f, 0.05f);
    run(0.3);
    EXPECT_FALSE(line);
}

TEST_F(Effects, ALineEndsWhenAnEndIsHidden) {
    auto& effect = object.add<LineEffect>();
    effect.isAutoDesturct = true;
    const Ref<Object> line = object;
    Object& end = World::make("End");
    effect.SetTarget(&end);
    run(2);
    EXPECT_TRUE(line);
    end.hide();
    run(effect.afterImageTimeRange + 0.1);
    EXPECT_FALSE(line);
}

TEST_F(Effects, SizesAreThoseOfTheTemplateTimesTheLastOne) {
    object.transform().setLocalScale({2, 1, 2});
    auto& sparks = object.addChild("Sparks").add<ParticleSystem>();
    sparks.startSize = 0.5f;
    sparks.gravity = 0.5f;
    object.add<EffectScaler>();
    object.send("SetSize", 3.0f);
    object.send("SetHeight", 0.8f);
    // The template's (2, 1, 2) times 0.8. If sizes built on each other, the earlier 3 would make x
    // 2 * 3 * 0.8 = 4.8.
    EXPECT_EQ(object.transform().localScale(), (Vector3{1.6f, 0.8f, 1.6f}));
    EXPECT_FLOAT_EQ(sparks.startSize, 0.5f); // the object's size makes the particles larger
    EXPECT_FLOAT_EQ(sparks.gravity, 0.4f);
}

} // namespace

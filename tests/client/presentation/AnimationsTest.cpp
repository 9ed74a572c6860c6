/*
 * Checks the parts that animate an effect's material or transform over time. An effect is written
 * as text, read into an object, given a material and cloned, and the clone is watched while the
 * world runs in steps of 0.01 s. Simple parts have a row in a table with a way to read one value
 * and the values expected at certain times. Parts that need messages, a parent or a pause have
 * tests of their own.
 */
#include <gtest/gtest.h>

#include "client/presentation/parts/TransformCurveAnimationToGroup.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/ParticleSystem.h"

using namespace game;

namespace {

// Values of an effect that the table below checks.
Material& skin(Object& effect) { return *effect.component<MeshRenderer>()->ownMaterial(); }
float red(Object& effect) { return skin(effect).color().r; }
float alpha(Object& effect) { return skin(effect).color().a; }
float second(Object& effect) { return skin(effect).color("_Color2").r; }
float value(Object& effect) { return skin(effect).number("_TimerValue0"); }
float offset(Object& effect) { return skin(effect).textureOffset("_MainTex").x; }
float height(Object& effect) { return effect.transform().position().y; }
float side(Object& effect) { return effect.transform().position().x; }
float scale(Object& effect) { return effect.transform().localScale().y; }
float yaw(Object& effect) { return effect.transform().localRotation().yaw(); }
// Visibility is turned into a number so that it fits into the table.
float shown(Object& effect) { return effect.isShown() ? 1 : 0; }
constexpr float gone = -1000; // the effect has been destroyed

// One animation and what is to be seen of it. The times count from the start of the effect and
// must rise, because the test runs only the difference between two of them.
struct Row {
    const char* component;
    float (*seen)(Object& effect);
    std::vector<std::pair<float, float>> samples; // seconds, value
};

const Row rows[] = {
    {"MaterialFade fade_type=ALPHA isWaitStopMessage=false end_durationTime=2 isAutoDestruction",
     alpha,
     {{0.5f, 0.4f}, {1, 0.8f}, {2, 0.4f}, {3.1f, gone}}},
    {"MaterialFade fade_type=RGB", alpha, {{0.5f, 0.8f}}},
    {"MaterialFade fade_type=RGBA", red, {{0.5f, 0.25f}, {1.5f, 0.5f}, {5, 0.5f}}},
    {"MaterialTimer speed=0.5 power=2", value, {{1, 0.25f}, {2.1f, 1}, {3, 1}}},
    {"MaterialTimer speed=1 isLoop", value, {{0.5f, 0.5f}, {1.5f, 0.5f}}},
    {"MaterialTimerAdvance speed=1 startDelay=0.5", value, {{0.4f, 0}, {1, 0.5f}, {1.6f, gone}}},
    {"MaterialTimerAdvance type=FADE_OUT_IN speed=1 speed2=0.5 isAutoDelete=false",
     value,
     {{0.25f, 0.75f}, {2, 0.5f}, {4, 1}}},
    {"MaterialTimerAdvance type=FADE_OUT speed=1 isLoop isAutoDelete=false", value, {{0.25f, 0.75f}, {1.25f, 0.75f}}},
    {"MaterialColorAnimation speed=1 isLoop", red, {{0.5f, 0.5f}, {1.5f, 0.5f}}},
    {"MaterialColorAnimation type=PINGPONG speed=1 speed2=1 isLoop", red, {{0.5f, 0.5f}, {1.25f, 0.75f}, {2.5f, 0.5f}}},
    {"MaterialColorGradient colorGradient=[0,000000 1,FFFFFF] startDelay=1 isAutoDestruction",
     red,
     {{0.5f, 0.5f}, {1.5f, 0.25f}, {2.1f, gone}}},
    {"MaterialColorGradient colorGradient=[0,000000 1,FFFFFF] withOriginalColor=false isAdditive",
     red,
     {{0.5f, 1.5f}, {1.5f, 2}}},
    {"MaterialFloatCurve propname=_TimerValue0 initValue=7 startDelay=1 intensity=4 isSaturate",
     value,
     {{0.5f, 7}, {1.1f, 0.4f}, {1.5f, 1}}},
    {"MaterialColor color=FF8000 intensity=2", alpha, {{0.1f, 2}}},
    {"MaterialSecondColor color=FFFFFF intensity=0.5", second, {{0.1f, 0.5f}}},
    {"MaterialColorByName colorName=_Color2 intensity=3", second, {{0.1f, 3}}},
    {"MaterialCustomMultiColor elements=[{name=_Color2} {name=_Color2 intensity=4}]", second, {{0.1f, 2}}},
    {"ColorChanger color=400000 materialPropertyNames=[_Color2]", second, {{0.1f, 0.25f}}},
    {"EffectPlayStop speed=2 playFlag=PLAY", red, {{1, 0.5f}, {3, 1}}},
    {"EffectPlayStop speed=2 playFlag=STOP", shown, {{1.9f, 1}, {2.1f, 0}}},
    {"Animation_TextureOffset", offset, {{1, 0.1f}}},
    {"CSOffsetAnimation Speed=0.25", offset, {{1, 0.75f}}}, // -0.25, which is the same in a repeated texture

    {"TransformCurveAnimation to=0,2,0 duration=2 isAutoDisable=ONLY_SELF", height, {{1, 1}, {2.1f, 2}}},
    {"TransformCurveAnimation duration=2 isAutoDisable=ONLY_SELF", shown, {{1.9f, 1}, {2.1f, 0}}},
    {"TransformCurveAnimation to=0,2,0 animationCurve={keys=[0,0 1,1] after=Reflect} playStyle=PINGPONG",
     height,
     {{0.75f, 1.5f}, {1.5f, 1}, {2.25f, 0.5f}}},
    {"TransformCurveAnimation to=0,2,0 playStyle=LOOP startDelay=0.5", height, {{1, 1}, {1.8f, 0}, {2.5f, 1}}},
    {"TransformCurveAnimation animationType=ROTATION to=0,90,0", yaw, {{0.5f, 45}}},
    {"TransformCurveAnimationToGroup group=[{name=Grow targets=[.] animationType=SCALE to=4,4,4}]",
     scale,
     {{0.5f, 2}, {2, 4}}},
    {"TransformAnimation end=0,1,0 durationTime=1", height, {{0.25f, 5.5f}}}, // relative to the first height, 5
    {"TransformAnimation animationType=Scale start=1,1,1 end=3,3,3 accelaration=1 durationTime=1 animationWrap=Once",
     scale,
     {{0.5f, 2}, {3, 3}}},
    {"TransformMove endPosition=0,2,0", height, {{0.5f, 1}, {1.1f, gone}}},
    {"TransformMove endPosition=0,9,0 isKeepStartPosition isAutoDestruction=false", height, {{0.5f, 7}, {3, 9}}},
    {"TransformLinePath lines=[{pt=0,0,0} {pt=0,1,0} {pt=3,1,0}] isAutoDestruction=false",
     side,
     {{0.2f, 0}, {0.5f, 1}, {2, 3}}},
    {"StartMoveAnimation Transition=Right Amount=10 Speed=1 Acceleration=0", side, {{0.5f, 5}, {2, 0}}},
    {"Effect_Move_Rotation speed=-90", yaw, {{0.5f, 45}}},
    {"TransformScript_AbsoluteY offset=3", height, {{0.1f, 3}}},
    // Without a target, the effect stays at its own height of 5.
    {"TransformScript transformType=Relative_CenterObjectInPC paramFloat4=0,1,0,0", height, {{1, 5}}},
    {"TransformScript transformType=Absolute_Pos paramFloat4=1,2,3,0", height, {{0.1f, 2}}},
};

struct Animations : testing::Test {
    Shader shader{"test",
                  "uniform vec4 _Color = vec4(0.5, 0.5, 0.5, 0.8);\nuniform vec4 _Color2 = vec4(1);\n"
                  "uniform float _TimerValue0 = 0;\nuniform sampler2D _MainTex;\n"
                  "uniform vec4 _MainTex_Laid = vec4(1, 1, 0, 0);\n"};
    // The material refers to the shader, so it is declared after it and destroyed before it.
    Material material{"test", shader};
    // This runs before the members are destroyed, so the effects go before their material and
    // shader.
    ~Animations() override { World::reset(); }
    // The count is rounded because a difference such as 2.1 - 1 is not exact in a float and could
    // lose a step.
    static void run(float seconds) { World::run(std::round(seconds * 100), 0.01); }

    Object& make(const std::string& components) {
        // The components stand on indented lines below the object's own line, which puts it at a
        // height of 5.
        Object& source = *readObjects("[Effect] at=0,5,0 : MeshRenderer\n  " + components, "Effect")[0];
        // The material must be set before cloning, so that the copy has it from the start.
        source.component<MeshRenderer>()->materials = {material};
        Object& effect = clone(source);
        source.destroyNow();
        return effect;
    }
};

TEST_F(Animations, FollowTheirTimes) {
    for (auto& row : rows) {
        // The reference turns empty when the effect destroys itself, which is how the test
        // recognises "gone".
        Ref<Object> effect = make(row.component);
        float now = 0;
        for (auto [time, expected] : row.samples) {
            run(time - now);
            now = time;
            const float seen = effect ? row.seen(*effect) : gone;
            // The tolerance is 0.05 up to a value of 1 and 5 % above it: 2.25 for an angle of 45,
            // and 50 for "gone", still far from any real value.
            EXPECT_NEAR(seen, expected, 0.05f * std::max(1.0f, std::abs(expected))) << row.component << " at " << time;
        }
        World::reset();
    }
}

TEST_F(Animations, EndTheirLoopsWhenTheEffectIsStopped) {
    // A loop lasts one second. The message comes at 1.5 s, in the middle of the second loop, so
    // the effect is still there at 1.9 s and gone at 2.1 s.
    for (const char* looping : {"MaterialTimer speed=1 isLoop", "TransformMove isLoop", "TransformLinePath isLoop"}) {
        const Ref<Object> effect = make(std::string("ParticleTerminator\n  ") + looping);
        run(1.5f);
        effect->send("PlzDestroy");
        run(0.4f);
        EXPECT_TRUE(effect) << looping; // the effect stays until the current loop ends
        run(0.2f);
        EXPECT_FALSE(effect) << looping;
    }
}

TEST_F(Animations, FadeOutFromFullColourWhenStopped) {
    Object& effect = make("MaterialFade fade_type=ALPHA");
    run(0.3f);
    effect.send("Stop");
    run(0.25f);
    // At 0.3 s the alpha had only reached 0.24. Fading starts from the full 0.8 all the same, and
    // after a quarter of a second 0.8 * 0.75 = 0.6 is left.
    EXPECT_NEAR(alpha(effect), 0.6f, 0.02f);
    run(2);
    EXPECT_EQ(alpha(effect), 0);
}

TEST_F(Animations, RunWhilePausedIfTheyIgnoreTheTimeScale) {
    Object& still = make("TransformCurveAnimation to=0,2,0");
    Object& moving = make("TransformCurveAnimation to=0,2,0 ignoreTimeScale");
    setTimeScale(0);
    // With a time scale of 0 the world still runs frames, but only the second effect counts their
    // real length.
    run(0.5f);
    EXPECT_EQ(height(still), 0);
    EXPECT_NEAR(height(moving), 1, 0.05f);
}

TEST_F(Animations, GiveTheObjectItsPlaceBack) {
    Object& effect = make("TransformAnimation end=0,1,0 enableJitter endJitter=1,1,1");
    run(0.3f);
    EXPECT_NE(height(effect), 5);
    // Hiding must undo both the movement and the jitter, or the effect would begin at a wrong
    // place when it is used again.
    effect.hide();
    EXPECT_EQ(effect.transform().position(), (Vector3{0, 5, 0}));
}

TEST_F(Animations, GoOnWithTheNextGradient) {
    // The first gradient takes one second and then starts the second, which waits another second.
    // So 0.5 s lies in the first, 1.5 s in the delay and 2.5 s in the second, where 40 of FF is
    // about 0.25.
    Object& effect = make(
        "MaterialColorGradients gradients=[{colorGradient=[0,FF0000] nextPlayIndex=1} "
        "{propname=_Color2 initColor=000000 colorGradient=[0,400000] startDelay=1 nextPlayIndex=-1}]");
    run(0.5f);
    EXPECT_EQ(red(effect), 1);
    // The second gradient has not begun, so _Color2 still has the shader's default.
    EXPECT_EQ(second(effect), 1);
    run(1);
    EXPECT_EQ(second(effect), 0); // shows initColor until startDelay is over
    run(1);
    EXPECT_NEAR(second(effect), 0.25f, 0.01f);
}

TEST_F(Animations, CanBePlayedByNameOrNumber) {
    Object& effect = make(
        "TransformCurveAnimationToGroup group=[{name=Up targets=[.] to=0,2,0 isPlayOnAwake=false} "
        "{name=Down targets=[.] to=0,-2,0 isPlayOnAwake=false}]");
    effect.send("Play", "Down");
    run(2);
    // The movement goes to -2 and not to 3: the effect's own height of 5 is not added.
    EXPECT_EQ(height(effect), -2);
    effect.send("Play", 0);
    run(2);
    EXPECT_EQ(height(effect), 2);
    // Neither an unknown name nor a number beyond the two entries changes anything.
    effect.send("Play", "Sideways");
    effect.send("Play", 9);
    run(1);
    EXPECT_EQ(height(effect), 2);
}

TEST_F(Animations, FollowAnObjectAndEndWithIt) {
    const Ref<Object> unit = World::make("Unit");
    const Ref<Object> effect = make("TransformFollow");
    effect->setParent(*unit);
    run(0.1f);
    unit->transform().setPosition({1, 2, 3});
    run(0.02f);
    // The effect takes the unit's exact position, without keeping its former distance of 5.
    EXPECT_EQ(effect->transform().position(), (Vector3{1, 2, 3}));
    // The effect has left its parent, so it is not destroyed along with the unit and must notice
    // the end by itself.
    EXPECT_EQ(effect->parent(), nullptr);
    unit->destroy();
    run(0.05f);
    EXPECT_FALSE(effect);
}

TEST_F(Animations, StayWhereTheyAreLocked) {
    Object& unit = World::make("Unit");
    Object& effect = make("TransformLock lockPosition");
    effect.setParent(unit);
    run(0.1f);
    unit.transform().setPosition({1, 2, 3});
    run(0.02f);
    // The parent has moved, but the effect keeps its place in the world.
    EXPECT_EQ(effect.transform().position(), (Vector3{0, 5, 0}));
    effect.hide();
    // Hiding releases the lock, and the effect is back at its place relative to the unit: 1,2,3
    // plus 0,5,0.
    EXPECT_EQ(effect.transform().position(), (Vector3{1, 7, 3}));
}

} // namespace

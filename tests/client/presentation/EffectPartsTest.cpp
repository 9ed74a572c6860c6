/*
 * Checks the parts that emit, move, shake, animate and end effects, and those that change their
 * materials. The fixture supplies one object, to which a test adds the part, sets its fields and
 * then lets the world run in steps of 0.02 s. Many checks come in pairs just before and just after
 * the expected moment, so the times of the run() calls add up within a test. Parts that play clips
 * use a second fixture with short clips of known names.
 */
#include <gtest/gtest.h>

#include "client/presentation/Billboard.h"
#include "client/presentation/EffectCharacterState.h"
#include "client/presentation/EffectSpriteStarDest.h"
#include "client/presentation/TargetTransform.h"
#include "client/presentation/parts/EffectAnimation.h"
#include "client/presentation/parts/EffectObjectEmitter.h"
#include "client/presentation/parts/Effect_Terminator_Timer.h"
#include "client/presentation/parts/EmoticonController.h"
#include "client/presentation/parts/EnvironmentScriptForEditor.h"
#include "client/presentation/parts/ObjectShakeAdvanced.h"
#include "client/presentation/parts/ParticleTerminatorAdvance.h"
#include "client/presentation/parts/ShaderChanger.h"
#include "client/presentation/parts/TargetCam.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/TrailRenderer.h"
#include "engine/input/Input.h"
#include "engine/motion/Clip.h"

namespace game {
namespace {

struct EffectParts : testing::Test {
    Object& object = World::make("Effect");
    ~EffectParts() override { World::reset(); }
    static void run(float seconds) { World::run(seconds * 50, 0.02); }
};

TEST_F(EffectParts, EmitCopiesAtTheirRateAndUseThemAgain) {
    // The object stays hidden while the emitter is set up, so that it starts with these values and
    // not with its defaults.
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
    // Two copies a second that last three seconds would make six at once, so the limit is what
    // holds here.
    EXPECT_EQ(object.childCount(), 4);
    EXPECT_EQ(shown(), 4); // maxCount is 4: the fifth copy waits until the first expires
    run(60);
    // After a minute there are no further children: expired copies are shown again instead of new
    // ones being made.
    EXPECT_EQ(object.childCount(), 4);
}

TEST_F(EffectParts, StarsFlyOneMetre) {
    auto& star = object.add<EffectSpriteStarDest>();
    // The target is 3 m away, but only its direction counts. The star stops after 1 m.
    star.Init({}, {0, 3, 0});
    run(0.1f);
    EXPECT_GT(object.transform().position().y, 0.3f);
    EXPECT_LT(object.transform().position().y, 1);
    run(0.2f);
    EXPECT_FLOAT_EQ(object.transform().position().y, 1);
}

TEST_F(EffectParts, EndAfterTheirTime) {
    // The plain reference cannot tell whether the object still exists, but this one turns empty
    // when it is destroyed.
    const Ref<Object> effect = object;
    auto& timer = object.add<Effect_Terminator_Timer>();
    run(0.5f);
    // The end is now due at 1.5 s. The checks come at 1.3 s and 1.6 s. Counted from the beginning,
    // it would have come at 1 s, before the first check.
    timer.SetDuration(1); // counted from now
    run(0.8f);
    EXPECT_TRUE(effect);
    run(0.3f);
    EXPECT_FALSE(effect);
}

TEST_F(EffectParts, ShakesTogetherAndStopsWhereItIs) {
    Object& other = World::make("Other");
    auto& shake = object.add<ObjectShakeAdvanced>();
    shake.targetObjects = {object, other};
    // A single key gives the same strength for the whole shake.
    shake.intensityCurve.keys = {{0, 1}};
    run(0.1f);
    shake.Shake({1, 0, 0}, 0.5f, 1);
    run(0.1f);
    const Vector3 place = object.transform().position();
    EXPECT_NE(place.x, 0);
    // The shake is along x alone, so the other axes stay still.
    EXPECT_EQ(place.y, 0);
    EXPECT_EQ(place, other.transform().position());
    // A shake without strength or duration ends the current one and leaves the objects where they
    // are.
    shake.Shake({1, 1, 1}, 0, 0);
    run(0.1f);
    EXPECT_EQ(object.transform().position(), place);
    shake.startDelay = 0.5f;
    shake.Shake({1, 1, 1}, 0.5f, 1);
    run(0.4f);
    // While the new shake waits for its delay, the object is back at its first place.
    EXPECT_EQ(object.transform().position(), Vector3());
    run(0.2f);
    EXPECT_NE(object.transform().position(), Vector3());
}

TEST_F(EffectParts, RigsHalveTheWayToTheirTargetEachFrame) {
    auto& rig = object.add<TargetTransform>();
    rig.SetTargetPosition({0, 0, 10}); // it stops 2 m before the target
    World::frame(0.02);
    EXPECT_FLOAT_EQ(object.transform().position().z, 4);
    World::frame(0.2);
    // The goal is 8, so the rig goes to 4 and then to 6. The second frame is ten times as long,
    // yet it also covers just half of the remaining way.
    EXPECT_FLOAT_EQ(object.transform().position().z, 6);
}

// Effects with an animation of several parts: "Start", "Loop", "End" and "Action" are clips of half a second each.
struct ClippedParts : EffectParts {
    // The players hold plain pointers to the clips. Owning each clip separately keeps its address
    // when the list grows.
    std::vector<std::unique_ptr<Clip>> clips;
    ClipPlayer& player(Object& on, const std::string& prefix) {
        auto& player = on.add<ClipPlayer>();
        // The part under test must choose the clip, so the player may not start one by itself.
        player.playsAutomatically = false;
        for (const char* part : {"Start", "Loop", "End", "Action"}) {
            clips.push_back(std::make_unique<Clip>(prefix + part, "length=0.5\n"));
            player.clips.emplace_back(clips.back().get());
        }
        return player;
    }
    static std::string playing(const ClipPlayer& player) {
        return player.isPlaying() ? player.run()->clip->name() : "";
    }
};

TEST_F(ClippedParts, PlayTheirStartLoopAndEnd) {
    auto& clip = player(object, "Effect_");
    auto& animation = object.add<EffectAnimation>();
    animation.Stop(); // nothing to stop yet
    animation.Play();
    run(0.2f);
    EXPECT_EQ(playing(clip), "Effect_Start");
    run(2);
    EXPECT_EQ(playing(clip), "Effect_Loop");
    // Stop() comes at 2.2 s, and the current loop runs on to 2.5 s. So End is playing at 2.8 s:
    // had it begun at once, it would be over by then.
    animation.Stop();
    run(0.6f);
    EXPECT_EQ(playing(clip), "Effect_End");
    run(1);
    EXPECT_EQ(playing(clip), "");
}

TEST_F(ClippedParts, ShowASignOverSomebodyForAWhile) {
    Object& sign = World::makeTemplate("Emoticon_Heart");
    Object& unit = World::make("Unit");
    unit.transform().setPosition({3, 0, 0});
    const Ref<Object> holder = object;
    auto& signs = object.add<EmoticonController>();
    signs.emoticonPrefabs = {World::makeTemplate("Emoticon_ExclamationMark"), sign};
    signs.SetOffset({0, 2, 0});
    // The clips are added to the template before Create(), so the copy that appears over the unit
    // has them too.
    player(sign, "Emoticon_Heart_");
    signs.Create(&unit, EmoticonController::TYPE::Heart, 2);
    run(0.1f);
    // The unit's place plus the offset.
    EXPECT_EQ(object.transform().position(), (Vector3{3, 2, 0}));
    auto& clip = *object.below<ClipPlayer>();
    EXPECT_EQ(playing(clip), "Emoticon_Heart_Start");
    signs.OnAction();
    // The action interrupts Start at 0.1 s and lasts half a second, so the loop is back at 0.8 s.
    // The two seconds given to Create() are over at 2.2 s, and 0.6 s later the holder is gone.
    run(0.1f);
    EXPECT_EQ(playing(clip), "Emoticon_Heart_Action");
    run(0.6f);
    EXPECT_EQ(playing(clip), "Emoticon_Heart_Loop");
    run(1.4f);
    EXPECT_EQ(playing(clip), "Emoticon_Heart_End");
    run(0.6f);
    EXPECT_FALSE(holder);
}

TEST_F(EffectParts, ShowOneIconOfEachState) {
    using TYPE = EffectCharacterState::TYPE;
    auto& icons = object.add<EffectCharacterState>();
    icons.characterStateEffectPrefabs = {World::makeTemplate("Effect_CharacterState_Groggy"),
                                         World::makeTemplate("Effect_CharacterState_Aggro")};
    icons.Create(TYPE::Groggy, {});
    icons.Create(TYPE::Groggy, {});
    icons.Create(TYPE::SpeedUp, {}); // has no icon
    // The second Groggy adds no icon while the first is shown, and SpeedUp has none to add.
    EXPECT_EQ(object.childCount(), 1);
    icons.End(TYPE::Groggy);
    // An icon that is ending no longer counts as shown, so a new one is made beside it.
    icons.Create(TYPE::Groggy, {}); // the first icon is still disappearing
    EXPECT_EQ(object.childCount(), 2);
}

TEST_F(EffectParts, WaitForTheirTrailsAfterTheirTime) {
    const Ref<Object> effect = object;
    object.add<TrailRenderer>().duration = 0.5f;
    object.add<ParticleTerminatorAdvance>().terminateType = ParticleTerminatorAdvance::TERMINATE_TYPE::DURATION;
    // The trail's 0.5 s is added to the part's own time, so the effect ends between 1.4 s and 1.6
    // s.
    run(1.4f);
    EXPECT_TRUE(effect);
    run(0.2f);
    EXPECT_FALSE(effect);
}

TEST_F(EffectParts, FaceTheCameraUpright) {
    Object& eye = World::make("Camera");
    eye.setTag("MainCamera");
    eye.add<Camera>();
    eye.transform().setPosition({5, 9, 0});
    object.add<Billboard>().offset = 1;
    run(0.1f);
    // The camera is towards +x, hence 90 degrees. Its height of 9 must not tilt the object.
    EXPECT_NEAR(object.transform().rotation().yaw(), 90, 0.1f);
    EXPECT_NEAR(object.transform().up().y, 1, 0.001f);
    // The offset moves the object one unit away from its place at the origin.
    EXPECT_NEAR(object.transform().position().length(), 1, 0.001f);
}

TEST_F(EffectParts, CirclesTheOriginWithinLimits) {
    object.transform().setPosition({0, 0, -10});
    object.add<TargetCam>();
    run(0.1f);
    Input::feedButton(true);
    for (int i = 0; i < 100; i++) {
        // The pointer is dragged 990 units in all, far more than the limit of 70 degrees allows.
        Input::feedPointer({0, -10.0f * static_cast<float>(i)});
        run(0.02f);
    }
    Input::feedButton(false);
    const Vector3 place = object.transform().position();
    EXPECT_NEAR(place.length(), 10, 0.01f);
    // At 70 degrees and a distance of 10, the height is about 9.4. Its sign depends on the
    // direction of the drag and is not checked.
    EXPECT_NEAR(std::abs(place.y), 10 * std::sin(70 * 3.14159f / 180), 0.01f);
    EXPECT_NEAR(angleBetween(object.transform().forward(), -place), 0, 0.1f);
}

TEST_F(EffectParts, ChangeMaterialsOfTheirOwnOrOfAll) {
    Shader first{"first", "uniform vec4 _AmbientColor = vec4(1);\n"},
        other{"other", "uniform vec4 _Color = vec4(1);\n"};
    Material material{"test", first};
    object.hide();
    auto& mesh = object.add<MeshRenderer>();
    mesh.materials = {material};
    auto& changer = object.add<ShaderChanger>();
    changer.shaders = {first, other};
    object.show();
    run(0.1f);
    // With two shaders, 2 is no valid number and changes nothing.
    changer.Change(2);
    EXPECT_EQ(mesh.material()->shader(), &first);
    changer.Change(1);
    EXPECT_EQ(mesh.material()->shader(), &other);
    // The mesh has received a material of its own, so others that share this one keep their
    // shader.
    EXPECT_EQ(material.shader(), &first);

    World::make("Stone").add<MeshRenderer>().materials = {material};
    auto& place = World::make("Environment").add<EnvironmentScriptForEditor>();
    place.LightSettings.AmbientColor = {1, 0.5f, 0, 1};
    place.LightSettings.AmbientIntensity = 0.5f;
    run(0.1f);
    EXPECT_EQ(EnvironmentScript::Find(), nullptr); // Find() ignores EnvironmentScriptForEditor
    // Until Setup() is called, the material has the shader's default, which equals Color().
    EXPECT_EQ(material.color("_AmbientColor"), Color());
    place.Setup();
    // Here the shared material itself is changed. The intensity of 0.5 scales all four channels,
    // alpha included.
    EXPECT_EQ(material.color("_AmbientColor"), (Color{0.5f, 0.25f, 0, 0.5f}));
}

} // namespace
} // namespace game

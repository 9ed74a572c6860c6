#include <gtest/gtest.h>

#include "client/battle/entry/EnterStageScript.h"
#include "client/battle_view/EffectController.h"
#include "client/battle_view/LightOfLife.h"
#include "client/battle_view/Posture.h"
#include "client/presentation/EnvironmentScript.h"
#include "client/presentation/GroundMark.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/motion/CapsuleCollider.h"
#include "engine/sound/Sound.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

struct Effects : testing::Test {
    BattleGround ground;
    Object& glow = World::makeTemplate("Mark_Glow");
    PlayerController* unit = nullptr;
    EffectController* effects = nullptr;

    void SetUp() override {
        glow.addChild("P");
        glow.addChild("M");
        unit = &ground.monster<EffectController>(900100, 10, 0);
        unit->bTutorialControl = true;
        effects = unit->object().component<EffectController>();
        effects->attachedEffects = {{.effectObject = glow}, {.effectObject = glow, .dyanmic = true}};
        ground.begin(true);
        World::run(3);
    }
    int shown() const { // visible copies of the glow
        int count = 0;
        for (Object& child : unit->object().children()) count += child.name().starts_with("Mark_") && child.isActive();
        return count;
    }
};

TEST_F(Effects, EndWithTheStateInWhichTheyBegan) {
    effects->EffectOn(-1);
    effects->EffectOn(7);
    EXPECT_EQ(shown(), 0);
    effects->EffectOn(0);
    effects->EffectOn(0);
    EXPECT_EQ(shown(), 1);
    World::frame(0.02);
    EXPECT_EQ(shown(), 1);
    unit->curStateName = "Attack";
    World::frame(0.02);
    EXPECT_EQ(shown(), 0);
    effects->EffectOn(1);
    effects->EffectOn(1);
    EXPECT_EQ(shown(), 2); // each call adds a copy of effect 1, unlike effect 0
}

TEST_F(Effects, MarkTheSideOfTheirUnit) {
    effects->EffectOn(0);
    Object& copy = *unit->object().find("Mark_Glow(Clone)");
    EXPECT_TRUE(copy.find("M", Hidden::Skip));
    EXPECT_FALSE(copy.find("P", Hidden::Skip));
}

TEST_F(Effects, MoveOverToACostume) {
    Object& costume = ground.figure<EffectController>();
    costume.addChild("Hand");
    Object& hand = unit->object().addChild("Hand");
    effects->attachedEffects[0].parentObject = hand;
    auto& worn = *costume.component<EffectController>();
    LogCapture log;
    EnterStageScript::ApplyCostume(unit->object(), costume);
    EXPECT_TRUE(log.contains("are different!"));
    ASSERT_EQ(worn.attachedEffects.size(), 2u);
    EXPECT_EQ(worn.attachedEffects[0].parentObject.get(), costume.find("Hand"));
    EXPECT_EQ(effects->attachedEffects[0].parentObject.get(), &hand);
}

// The target is a bone in the middle of the body. The bone has no collider, so the effects end when they touch the
// collider of the unit.
TEST_F(Effects, EndWhenTheyReachTheUnitAtWhichTheyAim) {
    Ref<Object> orb = World::make("Orb");
    orb->add<CapsuleCollider>().trigger = true;
    orb->transform().setPosition(unit->transform().position() + Vector3{0, 1, -5});
    orb->add<LightOfLife>().SetTarget(&unit->object().addChild("Bip001"));
    World::run(100, 0.02);
    EXPECT_FALSE(orb);
}

TEST_F(Effects, LeaveTheRingOfWhoeverIsThrownOnTheGround) {
    Object& ring = unit->object().addChild("Ring");
    ring.add<GroundMark>();
    HitInfo blow(nullptr, unit, 1);
    blow.Type = HitInfo::DamageType::FlyDamage;
    unit->SetState(unit->Hit(blow));
    float highest = 0;
    for (int i = 0; i < 100; i++) {
        World::frame(0.02);
        const float height = unit->transform().position().y;
        highest = std::max(highest, height);
        if (height > 0) EXPECT_NEAR(ring.transform().position().y, 0.02f, 0.001f);
    }
    EXPECT_GT(highest, 0.5f);
}

TEST_F(Effects, EndWithTheirUnit) {
    effects->EffectOn(0);
    effects->OnDestroy();
    effects->EffectOff(0);
    effects->EffectOn(0);
    World::frame(0.02);
    EXPECT_EQ(shown(), 0);
}

TEST_F(Effects, ShowTheFigureToTheCameraAndLetItFeelBlows) {
    Camera& camera = World::make("Camera").add<Camera>();
    camera.object().setTag("MainCamera");
    Object& hips = unit->object().addChild("Hips");
    auto& posture = hips.add<Posture>();
    const Vector3 ahead{0, 0, 1}; // the unit shows the camera its back
    unit->transform().setRotation(Quaternion::looking(ahead));
    for (int i = 0; i < 60; i++) World::frame(0.017);
    const float angle = std::acos(dot(hips.transform().forward(), ahead)) * 57.3f;
    EXPECT_NEAR(angle, posture.most, 1);
    EXPECT_NEAR(distance(unit->transform().forward(), ahead), 0, 0.001f);

    posture.TakeBlow(unit->transform().position() - Vector3{2, 0, 0});
    World::frame(0.001);
    EXPECT_GT(hips.transform().up().x, 0.1f); // bent away from the attacker
    for (int i = 0; i < 60; i++) World::frame(0.017);
    EXPECT_NEAR(hips.transform().up().x, 0, 0.001f);
}

TEST_F(Effects, SwingFiguresRoundWithTheirUnitsButNotWithTheView) {
    Camera& camera = World::make("Camera").add<Camera>();
    camera.object().setTag("MainCamera");
    Object& hips = unit->object().addChild("Hips");
    auto& posture = hips.add<Posture>();
    posture.most = posture.mostInMotion = 0;
    const auto turned = [&] { // returns by how many degrees the figure turns in the next frame
        const Vector3 before = hips.transform().forward();
        World::frame(0.017);
        return std::acos(std::min(dot(before, hips.transform().forward()), 1.0f)) * 57.3f;
    };
    World::run(2);
    camera.transform().setRotation(Quaternion::looking({1, 0, 0.2f})); // a cut to another view
    EXPECT_LT(turned(), 1);
    unit->transform().setRotation(Quaternion::looking({-1, 0, 0}));
    World::frame(0.017);
    EXPECT_LT(dot(hips.transform().forward(), unit->transform().forward()), 0.9f); // the figure is still turning
    for (int i = 0; i < 60; i++) World::frame(0.017);
    EXPECT_GT(dot(hips.transform().forward(), unit->transform().forward()), 0.999f);
}

TEST_F(Effects, ShowStoneAndFrostAsTheyReplaceEachOther) {
    auto& mesh = unit->object().addChild("Body").add<MeshRenderer>();
    mesh.materials = {loadAsset<Material>("lit")};
    effects->StatusMaterials = {{loadAsset<Material>("petrified"), loadAsset<Material>("petrified")},
                                {loadAsset<Material>("frozen"), loadAsset<Material>("frozen")}};
    effects->onStarted(); // finds the new mesh
    const Shader* own = mesh.material()->shader();
    auto look = [&] { return mesh.material() ? mesh.material()->color("_CoverColor") : Color(); };
    auto give = [&](EffectType type) { unit->ActiveStatus(*unit, type, 1, 60); };
    // Stone must replace frost that still spreads (0.4 s), and frost that covers the unit (1.5 s).
    for (const double seconds : {0.4, 1.5}) {
        give(EffectType::Frost);
        World::run(static_cast<int>(seconds * 50), 0.02);
        const Color frost = look();
        give(EffectType::Stone);
        World::run(3, 0.02);
        EXPECT_NE(look(), frost);
        unit->Status.Clear();
        World::run(100, 0.02);
        EXPECT_EQ(mesh.material()->shader(), own);
    }
}

TEST_F(Effects, SoundFullerWhenABlowIsCritical) {
    effects->blowSounds = {loadAsset<SoundClip>("Sword1")};
    effects->criticalSounds = {loadAsset<SoundClip>("Critical1")};
    HitInfo hit;
    hit.Attacker = unit;
    hit.bUseHitEffect = true;
    SoundCapture sounds;
    for (const bool isCritical : {false, true}) {
        World::run(10, 0.02);
        sounds.played.clear();
        hit.bCritical = isCritical;
        effects->OnHit(hit);
        EXPECT_EQ(sounds.count("fight/Sword1"), 1);
        EXPECT_EQ(sounds.count("fight/Critical1"), isCritical);
    }
}

TEST_F(Effects, LetOneSwingInThreeBeHeard) {
    effects->swingSounds = {loadAsset<SoundClip>("Swing1")};
    SoundCapture sounds;
    for (int i = 0; i < 6; i++) {
        effects->OnSwing();
        World::run(10, 0.02);
    }
    EXPECT_EQ(sounds.count("fight/Swing1"), 2);
}

TEST_F(Effects, FlashWithoutTurningWhite) {
    Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 32, .height = 32});
    World::make("Environment").add<EnvironmentScript>();
    auto& mesh = unit->object().addChild("Body").add<MeshRenderer>();
    mesh.materials = {loadAsset<Material>("lit")};
    effects->onStarted(); // finds the new mesh
    auto flash = [&] { return mesh.ownMaterial()->color("_AdditiveColor").r; };
    HitInfo hit;
    effects->OnHit(hit);
    World::frame(0.02);
    EXPECT_NEAR(flash(), 0.5f, 0.05f);
    effects->OnImpactTime(1);
    World::frame(0.02);
    EXPECT_NEAR(flash(), 0.5f, 0.05f);
    World::run(50, 0.02);
    EXPECT_NEAR(flash(), 0, 0.02f);

    float brightest = 0; // quick hits must flash more weakly, or the unit would stay white
    for (int blow = 0; blow < 20; blow++) {
        effects->OnHit(hit);
        World::run(5, 0.02);
        if (blow > 5) brightest = std::max(brightest, flash());
    }
    EXPECT_GT(brightest, 0.05f);
    EXPECT_LT(brightest, 0.25f);
    Graphics::stop();
}

} // namespace
} // namespace game

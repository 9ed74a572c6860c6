/*
 * Runs components that animate or copy widgets, and checks colours, fills, scales and texts at
 * chosen moments. Each test builds its tree from a text template and then lets time pass in steps.
 * The steps add up from the building on, so changing one of them shifts every later check in the
 * same test. HealthGauge builds a gauge whose shadow bar follows the health bar late, and waits
 * before each test so that the gauge has come to rest.
 */
#include "client/presentation/ObjectShake.h"
#include "client/ui/WidgColorController.h"
#include "client/ui/parts/Widg_HP_Gage.h"
#include "engine/core/Time.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/store/Content.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TextureWidget.h"
#include "tests/client/ui/FromTemplate.h"

using namespace game;

namespace {

struct WidgetAnimation : FromTemplate {
    // The object must be in the tree and have a component T, because both results are dereferenced
    // unchecked.
    template <class T = Widget>
    T& widget(Object& in, const char* name) {
        return *in.find(name)->component<T>();
    }
};

TEST_F(WidgetAnimation, FadesAlongItsCurve) {
    Object& box = build(R"(
[Box]
  [Once]   : Widget : Widg_AlphaCurveAnimation startDelay=0.5 isAutoDisable OnFinishNotifyObject=Fill OnFinishNotifyFunc=Reset
  [Loop]   : Widget : Widg_AlphaCurveAnimation playStyle=LOOP from=1 to=0.5 ignoreTimeScale
  [Solid]  : MeshRenderer mesh=cube materials=[lit] : Widg_AlphaCurveAnimation
  [Moved]  : TextureWidget uv=0,0,0.5,1 : Widg_TextureUVCurveAnimation target=. to=0.5,1
  [Fill]   : Sprite name=white : WidgFillAmountAuto totalTimeLength=4)");
    run(0.5);
    // After 0.5 seconds Once is just at the end of its startDelay and still at 0. The others are
    // halfway through a pass of one second: Loop stands at 1 - 0.5 * 0.5 = 0.75.
    EXPECT_NEAR(widget(box, "Once").alpha(), 0, 0.01f);
    EXPECT_NEAR(widget(box, "Loop").alpha(), 0.75f, 0.02f);
    auto& solid = widget<MeshRenderer>(box, "Solid");
    EXPECT_NEAR(solid.material()->color().a, 0.5f, 0.02f);
    // The fade works on a copy of the material. The shared asset has to stay opaque, or everything
    // else that uses it would fade as well.
    EXPECT_EQ(loadAsset<Material>("lit")->color().a, 1);
    EXPECT_NEAR(widget<TextureWidget>(box, "Moved").uv.y, 0.5f, 0.02f);
    // The animation moves the offset, while the size of the section stays as the template gave it.
    EXPECT_EQ(widget<TextureWidget>(box, "Moved").uv.z, 0.5f);
    run(1);
    EXPECT_NEAR(widget(box, "Loop").alpha(), 0.75f, 0.03f);
    // This makes 1.6 seconds. Once ended at 0.5 + 1 = 1.5 and has been hidden by isAutoDisable.
    run(0.1);
    EXPECT_FALSE(box.find("Once")->isShown());
    EXPECT_LT(widget<Sprite>(box, "Fill").fill, 0.1f); // the end of "Once" has called Reset on "Fill"
    setTimeScale(0);
    run(0.3);
    // Loop ignores the time scale and goes on: it is at 1.9 seconds, 0.9 of its second pass, so 1
    // - 0.5 * 0.9 = 0.55.
    EXPECT_NEAR(widget(box, "Loop").alpha(), 0.55f, 0.03f);
}

TEST_F(WidgetAnimation, ColoursAlongAGradient) {
    Object& box = build(R"(
[Box] : Widg_ColorAnimation targets=[Once] colorGradient=[0,FF0000 1,0000FF] startDelay=1 isDelayTimeHidden
      : Widg_ColorAnimation targets=[Loop] colorGradient=[0,000000 1,FFFFFF] startDelay=0.5 isLoop
      : Widg_TextureMaterialColorAnimation targets=[Shiny] colorGradient=[0,000000 1,FFFFFF] intensity=2
  [Once]  : Widget
  [Loop]  : Widget
  [Shiny] : TextureWidget material=plain)");
    run(0.9);
    // Once is still in its delay of one second, and isDelayTimeHidden makes it fully transparent
    // until then.
    EXPECT_EQ(widget(box, "Once").color, (Color{0, 0, 0, 0}));
    EXPECT_NEAR(widget(box, "Loop").color.r, 0.4f, 0.03f);
    Material& own = *widget<TextureWidget>(box, "Shiny").material;
    // The brightness is multiplied by intensity=2, so 0.9 seconds give 1.8, and the end value is
    // 2. The colour is set on the widget's own material, not on the shared "plain".
    EXPECT_NEAR(own.color().g, 1.8f, 0.05f);
    EXPECT_EQ(loadAsset<Material>("plain")->color(), Color());
    run(0.6);
    EXPECT_NEAR(widget(box, "Once").color.r, 0.5f, 0.03f);
    EXPECT_EQ(own.color().g, 2);
    // Now at 2.5 seconds. Loop's first pass ended at 1.5 and its delay at 2.0, so the second pass
    // is half done.
    run(1);
    EXPECT_EQ(widget(box, "Once").color, (Color{0, 0, 1, 1}));
    EXPECT_NEAR(widget(box, "Loop").color.r, 0.5f, 0.05f); // the second pass begins after the same delay
}

TEST_F(WidgetAnimation, FadesInAllWidgetsBelow) {
    Object& box = build(R"(
[Box] : WidgColorController
  [Dot] : Widget color=FF0000)");
    frame();
    // Before the first Play() the controller has made the widget transparent. It changes just the
    // alpha, so the red is kept.
    EXPECT_EQ(widget(box, "Dot").color, (Color{1, 0, 0, 0}));
    auto& fade = *box.component<WidgColorController>();
    fade.Play(WidgColorController::STATE::FADE_IN, 0.3f);
    run(0.15);
    EXPECT_NEAR(widget(box, "Dot").alpha(), 0.5f, 0.05f);
    run(0.2);
    EXPECT_EQ(widget(box, "Dot").color, (Color{1, 0, 0, 1}));
    EXPECT_FALSE(fade.IsPlaying());
    fade.Play(WidgColorController::STATE::FADE_OUT, 0.3f);
    run(0.4);
    EXPECT_EQ(widget(box, "Dot").alpha(), 1);
}

TEST_F(WidgetAnimation, FillsCountsDownAndShowsGrowingCopies) {
    Object& box = build(R"(
[Box]
  [Loop]  : Sprite name=white : WidgFillAmountAuto totalTimeLength=2 bLoop bReverse
  [Fresh] at=7,8 scale=2 : Sprite name=star width=40 height=40 : WidgSpriteFresh
  [Count] : Label : Widg_CountDownToLabel labelTarget=. start=5 end=2 refreshSpeed=1)");
    Label& count = widget<Label>(box, "Count");
    EXPECT_EQ(count.text, "5");
    // A frame of no length lets the first copy appear without using up any of its lifetime.
    frame(0);
    // The template has three children, so the copy is the fourth.
    Ref<Object> fresh = box.child(3);
    ASSERT_TRUE(fresh);
    EXPECT_EQ(fresh->transform().localPosition(), (Vector3{7, 8, 0}));
    // The copy starts at 1.5 times the scale of its source (2 * 1.5 = 3) and grows to three times
    // (6) in half a second while it fades out. Then it is destroyed, which the Ref shows.
    EXPECT_EQ(fresh->transform().localScale().x, 3);
    run(0.49);
    EXPECT_NEAR(fresh->transform().localScale().x, 6, 0.1f);
    EXPECT_NEAR(fresh->component<Sprite>()->alpha(), 0, 0.02f);
    run(0.03);
    EXPECT_FALSE(fresh);
    run(0.53);
    EXPECT_EQ(count.text, "4");
    run(1.46);
    // At 2.51 seconds the second pass of 2 seconds is about a quarter done, and bReverse counts
    // down from 1: 1 - 0.255 = 0.745.
    EXPECT_NEAR(widget<Sprite>(box, "Loop").fill, 0.75f, 0.02f);
    run(4);
    // Long after the end the text is still 3, so the value given as end=2 is not shown.
    EXPECT_EQ(count.text, "3");
}

TEST_F(WidgetAnimation, CopiesFollowTheirSource) {
    Object& box = build(R"(
[Box]
  [Text]   at=5,5 : Label text=One size=30 color=FF0000
  [Copy]   : Label : Widg_Clone_Label source=Text isAlwaysUpdate isClonePosition isCloneFont
  [Same]   : Label : UILabelReferenced ReferenceLabel=Text
  [Sign]   : WorldText text=Inn
  [Sign2]  : WorldText : TextMeshReferenced ReferenceTarget=Sign
  [Face]   : TextureWidget uv=0,0,0.5,0.5 color=00FF00 material=glow
  [Face2]  : TextureWidget material=plain : Widg_CloneTexture target=Face withMaterial=false withColor=false)");
    // Changed after the building, so the copies must follow a later change and not just take the
    // first text.
    widget<Label>(box, "Text").text = "Two";
    frame();
    const Label& copy = widget<Label>(box, "Copy");
    EXPECT_EQ(copy.text, "Two");
    EXPECT_EQ(copy.size, 30);
    // Neither flag of the copy asks for the colour, so it keeps the default and does not turn red.
    EXPECT_EQ(copy.color, Color());
    EXPECT_LT(distance(copy.transform().localPosition(), {5, 5, 0}), 0.001f);
    EXPECT_EQ(widget<Label>(box, "Same").text, "Two");
    EXPECT_EQ(widget<WorldText>(box, "Sign2").text, "Inn");
    const auto& face = widget<TextureWidget>(box, "Face2");
    EXPECT_EQ(face.uv.z, 0.5f);
    EXPECT_EQ(face.color, Color());
    // Even with withMaterial=false the shader is taken over, but on a material of the widget's
    // own: the asset "plain" keeps its shader.
    EXPECT_EQ(face.material->shader(), loadAsset<Material>("glow")->shader());
    EXPECT_NE(loadAsset<Material>("plain")->shader(), face.material->shader());
}

struct HealthGauge : WidgetAnimation {
    Object* gauge = nullptr;
    Sprite *health = nullptr, *shadow = nullptr;
    void SetUp() override {
        WidgetAnimation::SetUp();
        gauge = &build(R"(
[Gauge] at=50,50 : Widg_HP_Gage hp_object=Health shadow_object=Shadow tipLine_object=Tip hp_light_object=Light isEnableShake
  [Shadow] : Sprite name=white width=200 height=10
  [Health] : Sprite name=white width=200 height=10
  [Tip]    : Widget width=4 height=10
  [Light]  : Widget)");
        health = &widget<Sprite>(*gauge, "Health");
        shadow = &widget<Sprite>(*gauge, "Shadow");
        // The shadow's delay must begin when health is lost, not when the gauge appears. So each test waits first.
        run(2.5);
    }
};

TEST_F(HealthGauge, ShadowWaitsLongerAfterSmallLosses) {
    struct Case {
        float to;
        double still;
    };
    // The order matters, as each case starts from the fill that the one before has left. A loss of
    // 0.2 (1 to 0.8) holds the shadow for 0.5 seconds, a loss of 0.05 (0.8 to 0.75) for 3. In both
    // cases the shadow is on its way 0.1 seconds later and has arrived after another 0.2.
    for (Case test : {Case{0.8f, 0.5}, {0.75f, 3}}) {
        const float before = health->fill;
        health->fill = test.to;
        run(test.still);
        EXPECT_EQ(shadow->fill, before) << test.to;
        run(0.1);
        EXPECT_LT(shadow->fill, before) << test.to;
        EXPECT_GT(shadow->fill, test.to) << test.to;
        run(0.2);
        EXPECT_EQ(shadow->fill, test.to);
    }
    // The tip sits at the end of the health bar, measured from the middle: a fill of 0.75 is 0.25
    // of the width of 200 to the right, so 50, less 1.
    EXPECT_EQ(gauge->find("Tip")->transform().localPosition().x, 0.25f * 200 - 1);
    health->fill = 0.9f;
    run(0.02);
    // Healing has no delay; the shadow jumps to the new value.
    EXPECT_EQ(shadow->fill, 0.9f);
}

TEST_F(HealthGauge, FlashesAndShakesAndReturnsToItsPlace) {
    const Vector3 home = gauge->transform().localPosition();
    // Looks at the position every 0.01 seconds and keeps the greatest distance. A single look
    // could catch the gauge just as it passes its place.
    auto farthest = [&](double seconds) {
        float most = 0;
        for (int i = 0; i < seconds * 100; i++)
            run(0.01), most = std::max(most, distance(gauge->transform().localPosition(), home));
        return most;
    };
    EXPECT_FALSE(gauge->find("Light")->isShown());
    health->fill = 0.5f;
    EXPECT_GT(farthest(0.3), 1);
    EXPECT_TRUE(gauge->find("Light")->isShown());
    // By 0.6 seconds after the loss, both the light and the shake have to be over.
    farthest(0.3);
    EXPECT_FALSE(gauge->find("Light")->isShown());
    EXPECT_EQ(gauge->transform().localPosition(), home);
    health->fill = 0;
    // Losing all health shakes the gauge harder than a partial loss, by more than 5 and not just
    // more than 1, and hides the tip.
    EXPECT_GT(farthest(0.3), 5);
    EXPECT_FALSE(gauge->find("Tip")->isShown());
    farthest(0.5); // the shake must last longer than 0.8 seconds
    EXPECT_GT(farthest(0.15), 0);
    health->fill = 1; // healing ends the shake
    run(0.03);
    EXPECT_EQ(gauge->transform().localPosition(), home);
}

} // namespace

#include "engine/widgets/TweenAlpha.h"
#include "engine/widgets/TweenPosition.h"
#include "engine/widgets/TweenRotation.h"
#include "engine/widgets/TweenScale.h"

#include <cmath>

#include "engine/core/Time.h"
#include "tests/engine/widgets/Stage.h"

using namespace engine;

namespace {

struct TweensTest : Stage {
    Widget* widget = nullptr;
    TweenAlpha* fade = nullptr;
    int ended = 0;
    void SetUp() override {
        Stage::SetUp();
        widget = &add("Box");
        fade = &widget->object().add<TweenAlpha>();
        fade->from = 0;
        fade->duration = 0.5f;
        fade->onFinished.add([this] { ended++; });
    }
    void run(double seconds) { World::run(std::round(seconds * 100), 0.01); }
};

TEST_F(TweensTest, RunOnRealTimeAndStopAtTheEnd) {
    setTimeScale(0);
    run(0.25);
    EXPECT_NEAR(widget->alpha(), 0.5f, 0.05f);
    fade->PlayForward(); // a running tween does not restart
    run(0.3);
    EXPECT_EQ(widget->alpha(), 1);
    EXPECT_EQ(fade->factor(), 1);
    EXPECT_FALSE(fade->isEnabled());
    EXPECT_EQ(ended, 1);
    fade->PlayForward(); // already at the end: only raises the event again
    run(0.02);
    EXPECT_EQ(widget->alpha(), 1);
    EXPECT_EQ(ended, 2);
}

TEST_F(TweensTest, GoOnWhereTheyWereHidden) {
    fade->delay = 1;
    run(1.25);
    const float before = fade->factor();
    for (int i = 0; i < 3; i++) {
        widget->object().hide();
        run(0.1);
        widget->object().show();
        run(0.1);
    }
    EXPECT_GT(fade->factor(), before + 0.4f);
}

TEST_F(TweensTest, WhatAppearsInAFrameBeginsAtItsStart) {
    struct Maker : Component {
        TweenAlpha* fade = nullptr;
        void onFrame() override {
            if (fade) return;
            Object& box = World::make("Box");
            box.add<Widget>();
            fade = &box.add<TweenAlpha>();
            fade->from = 0;
        }
    };
    auto& maker = World::make("Maker").add<Maker>();
    World::frame(0.01);
    EXPECT_EQ(maker.fade->object().component<Widget>()->alpha(), 0) << "it flashes";
}

TEST_F(TweensTest, ReverseEndsAtExactlyZero) {
    run(0.3);
    int frames = 0;
    for (; fade->factor() > 0 && frames < 100; frames++) {
        fade->PlayReverse();
        run(0.01);
    }
    EXPECT_NEAR(frames, 30, 3);
    EXPECT_EQ(fade->factor(), 0);
    EXPECT_EQ(widget->alpha(), 0);
    EXPECT_EQ(ended, 1);
}

TEST_F(TweensTest, ZeroDurationJumpsToTheEnd) {
    fade->duration = 0;
    run(0.01);
    EXPECT_EQ(widget->alpha(), 1);
    fade->PlayReverse();
    run(0.01);
    EXPECT_EQ(fade->factor(), 0);
    fade->duration = 1;
    fade->setFactor(0.25f);
    EXPECT_FLOAT_EQ(widget->alpha(), 0.25f);
    run(0.1);
    EXPECT_FLOAT_EQ(widget->alpha(), 0.25f); // setFactor does not start the tween
    fade->PlayForward();                     // continues from the new factor
    run(0.5);
    EXPECT_NEAR(widget->alpha(), 0.75f, 0.02f);
    fade->finish();
    EXPECT_EQ(widget->alpha(), 1);
    EXPECT_FALSE(fade->isEnabled());
}

TEST_F(TweensTest, PauseWhileHiddenAndRestartAsASubtree) {
    Widget& inner = add(widget->object(), "Inner");
    auto& grow = inner.object().add<TweenScale>();
    grow.from = {0.5f, 0.5f, 1};
    grow.duration = 0.8f;
    grow.group = 3;
    run(1);
    widget->object().hide();
    widget->object().show();
    run(0.1);
    EXPECT_EQ(widget->alpha(), 1); // a finished tween keeps its value
    EXPECT_FLOAT_EQ(restartTweens(widget->object()), 0.8f);
    EXPECT_EQ(widget->alpha(), 0);
    EXPECT_EQ(inner.transform().localScale().x, 0.5f);
    inner.object().hide();
    run(1);
    EXPECT_EQ(widget->alpha(), 1);
    EXPECT_LT(inner.transform().localScale().x, 0.55f);
    EXPECT_EQ(tweensBelow(widget->object()).size(), 1u);
    inner.object().show();
    EXPECT_EQ(tweensBelow(widget->object(), 3), std::vector<Tween*>{&grow});
}

TEST_F(TweensTest, LoopPingPongAndRotateBeyondAFullTurn) {
    auto& turn = widget->object().add<TweenRotation>();
    turn.to = {0, 0, 720};
    turn.style = TweenStyle::Loop;
    turn.duration = 1;
    auto& slide = widget->object().add<TweenPosition>();
    slide.to = {100, 0, 0};
    slide.style = TweenStyle::PingPong;
    slide.duration = 1;
    run(1.26);
    EXPECT_NEAR(std::abs(widget->transform().localRotation().euler().z), 180, 8);
    EXPECT_NEAR(widget->transform().localPosition().x, 75, 2);
    run(1);
    EXPECT_NEAR(widget->transform().localPosition().x, 25, 3);
}

TEST_F(TweensTest, BeginStartsFromTheCurrentValue) {
    widget->transform().setLocalPosition({10, 20, 0});
    auto& tween = TweenPosition::begin(widget->object(), 0.2f, {110, 20, 0});
    run(0.11);
    EXPECT_NEAR(widget->transform().localPosition().x, 60, 6);
    EXPECT_EQ(&TweenPosition::begin(widget->object(), 0.2f, {0, 0, 0}), &tween);
    EXPECT_NEAR(widget->transform().localPosition().x, 60, 6);
    run(0.3);
    EXPECT_EQ(widget->transform().localPosition(), Vector3());
}

} // namespace

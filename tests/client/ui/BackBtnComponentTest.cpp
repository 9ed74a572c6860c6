/*
 * Checks which button the back key presses, and what becomes of touches and hints that are there
 * at that moment. The fixture makes buttons whose clicks are counted by a component beside them; a
 * BackBtnComponent makes such a button answer the key. Keys and touches are fed first and take
 * effect with the next frame().
 */
#include "client/ui/BackBtnComponent.h"

#include "client/ui/TooltipBox.h"
#include "engine/widgets/Button.h"
#include "tests/engine/widgets/Stage.h"

using namespace game;

namespace {

struct ClickCounter : Component {
    int clicks = 0;
    void OnClick() { clicks++; }
};
REGISTER(ClickCounter, Component) { OPERATIONS(OnClick); }

struct BackKey : Stage {
    ClickCounter& button(const std::string& name, Vector2 at) {
        Object& object = add(name, at).object();
        object.add<Button>();
        return object.add<ClickCounter>();
    }
};

} // namespace

TEST_F(BackKey, DropsTouches) {
    ClickCounter& close = button("Close", {-200, 0});
    close.object().add<BackBtnComponent>();
    ClickCounter& other = button("Other", {200, 0});
    frame();
    // The finger goes down before the key and lifts after it. Without the key this would click the
    // other button.
    down({200, 0});
    Input::feedKey(Key::Back, true);
    frame();
    up({200, 0});
    EXPECT_EQ(close.clicks, 1);
    EXPECT_EQ(other.clicks, 0);
}

TEST_F(BackKey, TakesAwayAHintWithTheScreen) {
    ClickCounter& close = button("Close", {-200, 0});
    close.object().add<BackBtnComponent>();
    Object& hint = add("Hint", {200, 0}).object();
    hint.add<TooltipBox>();
    frame();
    Input::feedKey(Key::Back, true);
    frame();
    EXPECT_EQ(close.clicks, 1);
    EXPECT_FALSE(findObject("Hint"));
}

TEST_F(BackKey, PressesNothingBelowAnotherPanel) {
    ClickCounter& earlier = button("Earlier", {-200, 0});
    earlier.object().add<BackBtnComponent>();
    ClickCounter& later = button("Later", {200, 0});
    later.object().add<BackBtnComponent>();
    frame();
    const auto pressed = [&] {
        earlier.clicks = later.clicks = 0;
        frame();
        Input::feedKey(Key::Back, true), frame();
        Input::feedKey(Key::Back, false), frame(1.1);
        // Packs both counters into one number: 10 is one click on the later button, 1 is one on
        // the earlier, 0 is none.
        return earlier.clicks + 10 * later.clicks;
    };
    EXPECT_EQ(pressed(), 10);
    // Reaches from x = 50 to 350, over the later button alone. With a width of 1000 it starts at
    // -300 and covers both.
    Widget& cover = add("Cover", {200, 0}, 300, 300);
    cover.depth = 10;
    cover.touchable = true;
    EXPECT_EQ(pressed(), 1);
    cover.width = 1000;
    EXPECT_EQ(pressed(), 0);
}

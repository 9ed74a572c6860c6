#include "client/ui/BackBtnComponent.h"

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
    down({200, 0});
    Input::feedKey(Key::Back, true);
    frame();
    up({200, 0});
    EXPECT_EQ(close.clicks, 1);
    EXPECT_EQ(other.clicks, 0);
}

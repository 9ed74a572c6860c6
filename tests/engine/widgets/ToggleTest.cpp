#include "engine/widgets/Toggle.h"

#include "tests/engine/widgets/Stage.h"

using namespace engine;

namespace {

class Screen : public Component {
public:
    std::string heard;
    Ref<Toggle> keptOff; // OnTab switches this toggle off again
    Ref<Toggle> keptOn;
    void OnTab(Toggle& tab) {
        heard += tab.object().name() + (tab.isOn() ? "+ " : "- ");
        if (&tab == keptOff.get()) tab.set(false);
        if (keptOn && !keptOn->isOn()) keptOn->set(true);
    }
};
REGISTER(Screen, Component) { OPERATIONS(OnTab); }

struct Toggles : Stage {
    Screen* screen = nullptr;
    void SetUp() override {
        Stage::SetUp();
        screen = &root->add<Screen>();
    }
    Toggle& toggle(const char* name, std::string group = "", Object* to = nullptr) {
        Toggle& made = add(to ? *to : *root, name).object().add<Toggle>();
        made.group = std::move(group);
        made.onChange.add(*screen, "OnTab");
        return made;
    }
    std::string heard() { return std::exchange(screen->heard, {}); }
};

TEST_F(Toggles, ReportEachChangeAndTheirInitialState) {
    Toggle& one = toggle("One");
    Toggle& two = toggle("Two");
    two.set(true);
    EXPECT_EQ(heard(), "Two+ ");
    two.set(true);
    EXPECT_EQ(heard(), "");
    frame();
    EXPECT_EQ(heard(), "One- "); // each toggle reports its first state once, and Two has done so in set()
    one.object().hide();
    one.set(true);
    EXPECT_EQ(heard(), "One+ ");
    one.object().show();
    frame();
    EXPECT_EQ(heard(), "");
    screen->keptOff = two;
    two.set(false);
    two.set(true);
    EXPECT_EQ(heard(), "Two- Two+ Two- ");
}

TEST_F(Toggles, OneOfAGroupIsAlwaysOn) {
    Toggle& one = toggle("One", "tabs");
    Toggle& two = toggle("Two", "tabs");
    Toggle& other = toggle("Other", "tabs", &root->addChild("Another window").add<Panel>().object());
    frame();
    heard();
    one.set(true);
    other.set(true);
    EXPECT_EQ(heard(), "One+ Other+ ");
    one.set(false);
    EXPECT_TRUE(one.isOn());
    one.object().hide();
    two.set(true);
    EXPECT_EQ(heard(), "One- Two+ "); // the toggle that is switched off reports first
    EXPECT_TRUE(other.isOn());
    tap({}); // hits Other, which lies on top and is on already
    EXPECT_EQ(heard(), "");
}

TEST_F(Toggles, ReportOnceWhenAScreenChoosesThem) {
    Toggle& tab = toggle("Tab", "tabs");
    for (int opening = 0; opening < 2; opening++) {
        tab.choose();
        frame();
        EXPECT_EQ(heard(), "Tab+ ");
    }
}

TEST_F(Toggles, HandlersCanSwitchTheGroup) {
    Toggle& one = toggle("One", "tabs");
    Toggle& two = toggle("Two", "tabs");
    frame();
    one.set(true);
    heard();
    screen->keptOn = one; // OnTab switches One on again as soon as One reports that it is off
    two.set(true);
    EXPECT_TRUE(one.isOn());
    EXPECT_FALSE(two.isOn());
    EXPECT_EQ(heard(), "One- One+ ");
}

} // namespace

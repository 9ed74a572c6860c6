#include "client/ui/OptionScript.h"

#include "client/presentation/SoundManager.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/SettingChoice.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"
#include "engine/store/Content.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Toggle.h"
#include "tests/engine/draw/Screen.h"
#include "tests/engine/widgets/Stage.h"

using namespace game;

namespace {

struct Card : Component {
    int redrawn = 0;
    void OnLocalization() { redrawn++; }
};
REGISTER(Card, Component) { OPERATIONS(OnLocalization); }

struct Options : Stage {
    std::shared_ptr<ContentFolder> files = std::make_shared<ContentFolder>("content");
    OptionScript* options = nullptr;

    void SetUp() override {
        Stage::SetUp();
        content::add(files);
        Localization::merge("KEY,English,Korean\n");
        Localization::setLanguage("English");
        options = clone(*loadTemplate("preui/OptionPanel"), *root).component<OptionScript>();
        options->OpenOptionMenu();
        frame();
    }
    void TearDown() override {
        Stage::TearDown();
        content::remove(files);
    }
    Toggle& choice(const char* name) { return *options->object().find(name, Hidden::Include)->component<Toggle>(); }
};

TEST(OptionScript, ScalesTheResolutionOfTheDisplay) {
    struct {
        int level;
        OptionScript::Size native, size;
    } cases[] = {{1, {1080, 1920}, {810, 1440}},
                 {0, {1080, 2340}, {606, 1316}},
                 {2, {1920, 1080}, {1920, 1080}},
                 {7, {1920, 1080}, {1920, 1080}}};
    for (auto& [level, native, size] : cases) EXPECT_EQ(OptionScript::ResolutionFor(level, native), size) << level;
}

TEST(OptionScript, DrawsEachPixelOfAWindowWithAnOddHeight) {
    ASSERT_EQ(openHiddenWindow(901, 507), Graphics::Mode::Window);
    OptionScript::ApplyOption();
    EXPECT_EQ(Graphics::width(), 901);
    EXPECT_EQ(Graphics::height(), 507);
    Graphics::setScale(1);
    Graphics::stop();
    World::reset();
}

TEST_F(Options, StoreChoicesOnlyWithOk) {
    EXPECT_TRUE(choice("0_HPBar_Hurt").isOn());
    EXPECT_FALSE(options->LogoutObject->isShown());
    choice("2_HPBar_Aiming").set(true);
    choice("0_Skill_Selected").set(true);
    choice("0_Resolution_Low").set(true);
    options->ChatToggle->set(true);
    EXPECT_EQ(PlayerPrefsScript::GetInt("HPBarDisplay"), 0);
    static int followed = -1;
    const SettingChoice numbers({.name = "HPBar", .key = "Numbers", .follow = [](int value) { followed = value; }});
    options->Ok();
    EXPECT_EQ(PlayerPrefsScript::GetInt("HPBarDisplay"), 2);
    EXPECT_EQ(PlayerPrefsScript::GetInt("SkillMenuDisplay"), 0);
    EXPECT_EQ(PlayerPrefsScript::GetInt("Resolution"), 0);
    EXPECT_EQ(PlayerPrefsScript::GetInt("ChatToggleActive"), 1);
    EXPECT_EQ(followed, 2);
}

TEST_F(Options, ShowTheQualityInUseAndStoreOnlyWhatWasChosen) {
    PlayerPrefsScript::SetInt("FoundQuality", 0);
    options->Initialize();
    EXPECT_TRUE(choice("0_Quality_Low").isOn());
    options->Ok();
    EXPECT_FALSE(PlayerPrefsScript::HasKey("QualityLevel"));

    options->Initialize();
    choice("1_Quality_Medium").set(true);
    options->Ok();
    EXPECT_EQ(PlayerPrefsScript::GetInt("QualityLevel"), 1);
}

TEST_F(Options, CancelRestoresLanguageAndVolumes) {
    Card& card = root->addChild("Card").add<Card>();
    choice("0_Nation_Korean").set(true);
    EXPECT_EQ(Localization::language(), "Korean");
    EXPECT_EQ(card.redrawn, 1);
    options->OnBGMVolum(0.1f);
    options->Cancel();
    EXPECT_EQ(Localization::language(), "English");
    EXPECT_EQ(card.redrawn, 2);
    EXPECT_FLOAT_EQ(SoundManager::BGMVolume(), 0.45f);
}

} // namespace

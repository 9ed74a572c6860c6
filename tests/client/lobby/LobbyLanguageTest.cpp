#include "client/ui/OptionScript.h"
#include "client/ui/UILoadManager.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

TEST_F(RealScreen, SpeaksAnotherLanguageWhereItIsChosen) {
    Localization::merge(*content::read("texts/Quest.csv"));
    Localization::merge(*content::read("texts/StageName.csv"));
    Localization::merge(*content::read("texts/CharacterName.csv"));
    struct {
        const char *open, *panel, *part, *text;
    } views[] = {{"OpenItemInventory", "NewInventory", "Plate", "Name"},
                 {"OpenQuest", "Quest", "Detail", "Content"},
                 {"SwitchTownToWorldMap", "WorldUI", "Act", "Name"}};
    for (auto [open, panel, part, text] : views) {
        SCOPED_TRACE(panel);
        changeLanguage("English");
        lobby().object().send(Name(std::string_view(open)));
        wait(4);
        const Ref<Label> label = lobby().Panel(panel)->find(part)->find(text)->component<Label>();
        changeLanguage("Korean");
        OptionScript::languageChanged();
        wait(4);
        ASSERT_TRUE(label);
        EXPECT_GT(static_cast<unsigned char>(std::string(label->text)[0]), 127) << label->text;
        UILoadManager::Instance().AllClose();
    }
    changeLanguage("English");
    Localization::clear();
}

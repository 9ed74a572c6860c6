#include "client/story/StoryChoices.h"

#include "client/data/GameDataTable.h"
#include "client/model/UserDataManager.h"
#include "client/presentation/UtilScene.h"
#include "client/story/WorldInfoScript.h"
#include "client/story/WorldMapGrid.h"
#include "client/ui/SlotCopies.h"
#include "engine/base/Text.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Set.h"

namespace game {

void StoryChoices::onFrame() {
    if (!panel || (panel->CHAPTER() == shownChapter && panel->ACT() == shownAct)) return;
    Show();
}

void StoryChoices::Show() {
    const auto& tables = GameDataTable::Instance();
    if (act && panel->CHAPTER() != shownChapter) {
        clearSlots(buttons);
        for (int i = tables.GetStartActFromChapter(panel->CHAPTER());
             i <= tables.GetEndActFromChapter(panel->CHAPTER()); i++) {
            Object& button = *UtilFunctions::MakeClone(act.get());
            button.setName(std::to_string(i));
            button.show();
            for (Label* label : button.allBelow<Label>(Hidden::Include)) label->text = std::to_string(i);
            buttons.emplace_back(button);
        }
        act->hide();
        if (acts) acts->Reposition();
    }
    setShown(nextChapter, panel->NextChapter() != panel->CHAPTER());
    shownChapter = panel->CHAPTER();
    shownAct = panel->ACT();
    for (auto& button : buttons) {
        const bool isHere = toInt(button->name()) == shownAct;
        if (Object* here = button->find("Here")) here->show(isHere);
        if (Object* other = button->find("Other")) other->show(!isHere);
    }
    for (size_t i = 0; i < 3; i++) {
        const auto difficulty = static_cast<DUNGEON_DIFFICULTY>(i);
        if (i < locks.size())
            setShown(locks[i], !UserDataManager::Instance->GetStageInfo(panel->WORLD(), shownAct, 1, difficulty));
        if (i < won.size()) setShown(won[i], WorldInfoScript::IsAllStageCleared(panel->WORLD(), shownAct, difficulty));
    }
}

void StoryChoices::OnAct(Button* button) {
    if (panel && panel->worldMapGrid) panel->worldMapGrid->SetCurrentAct(toInt(button->object().name()));
}

REGISTER(StoryChoices, Component) {
    FIELDS(panel, acts, act, locks, won, nextChapter);
    OPERATIONS(OnAct);
}

} // namespace game

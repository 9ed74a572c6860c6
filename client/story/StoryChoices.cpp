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
    if (!panel ||
        (panel->CHAPTER() == shownChapter && panel->ACT() == shownAct && panel->DIFFICULT() == shownDifficulty))
        return;
    Show();
}

bool StoryChoices::IsOpenButNotWon(int number) const {
    return user().GetStageInfo(panel->WORLD(), number, 1, panel->DIFFICULT()) &&
           !WorldInfoScript::IsAllStageCleared(panel->WORLD(), number, panel->DIFFICULT());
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
            for (Label* label : button.allBelow<Label>(Hidden::Include))
                if (label->object().name() == "Number") label->text = std::to_string(i);
            buttons.emplace_back(button);
        }
        act->hide();
        if (acts) acts->Reposition();
    }
    setEnabled(left, panel->ACT() > tables.GetStartActFromChapter(panel->CHAPTER()));
    setEnabled(right, panel->ACT() < tables.GetEndActFromChapter(panel->CHAPTER()));
    setShown(nextChapter, panel->NextChapter() != panel->CHAPTER());
    shownChapter = panel->CHAPTER();
    shownAct = panel->ACT();
    shownDifficulty = panel->DIFFICULT();
    for (auto& button : buttons) {
        const int number = toInt(button->name());
        const bool isHere = number == shownAct;
        if (Object* here = button->find("Here")) here->show(isHere);
        if (Object* other = button->find("Other")) other->show(!isHere);
        if (Object* mark = button->find("New")) mark->show(!isHere && IsOpenButNotWon(number));
    }
    for (size_t i = 0; i < 3; i++) {
        const auto difficulty = static_cast<DUNGEON_DIFFICULTY>(i);
        if (i < locks.size()) setShown(locks[i], !user().GetStageInfo(panel->WORLD(), shownAct, 1, difficulty));
        if (i < won.size()) setShown(won[i], WorldInfoScript::IsAllStageCleared(panel->WORLD(), shownAct, difficulty));
    }
}

void StoryChoices::OnAct(Button* button) {
    if (panel && panel->worldMapGrid) panel->worldMapGrid->SetCurrentAct(toInt(button->object().name()));
}

REGISTER(StoryChoices, Component) {
    FIELDS(panel, acts, act, left, right, locks, won, nextChapter);
    OPERATIONS(OnAct);
}

} // namespace game

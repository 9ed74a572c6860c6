/*
 * Keeps a title and a pop-up list in step with CurrentDifficulty. Opening the list fills its
 * buttons and switches on the toggle of the present choice. A toggle that is switched on reports
 * to OnDifficult(), which takes its position among the toggles as the new difficulty, updates the
 * title and closes the list. The toggles must therefore stand in the order of the difficulties.
 */
#include "client/story/NewEnterScript.h"

#include <algorithm>

#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

// Difficulty 1 looks up "Difficulty_Hard" and "Difficulty_Hard_Level". A number outside 0 to 2
// leaves the key empty and blanks both labels. A label that isn't found is skipped.
static void show(Object& title, int difficulty, const Label* colors) {
    static constexpr const char* keys[] = {"Difficulty_Normal", "Difficulty_Hard", "Difficulty_Hell"};
    const std::string key = difficulty >= 0 && difficulty < 3 ? keys[difficulty] : "";
    auto label = [&](const char* name) {
        Object* there = title.find(name);
        return there ? there->component<Label>() : nullptr;
    };
    if (Label* name = label("DifficultLabel")) {
        if (colors) name->color = colors->color;
        name->text = key.empty() ? "" : localized(key);
    }
    if (Label* level = label("DifficultLevelLabel")) level->text = key.empty() ? "" : localized(key + "_Level");
    title.send("RepositionNow");
}

void NewEnterScript::SetDifficulty() {
    // A negative number turns into a huge size_t, so the one comparison below rejects it too.
    const auto current = static_cast<size_t>(CurrentDifficulty);
    const Label* colors = current < difficult_popup_labels.size() ? difficult_popup_labels[current].get() : nullptr;
    if (DifficultyTitle) show(*DifficultyTitle, CurrentDifficulty, colors);
}

void NewEnterScript::OnOpenDifficulty() {
    if (!DifficultPopup) return;
    DifficultPopup->show(!DifficultPopup->isShown());
    SetDifficulty();
    if (!DifficultPopup->isShown()) return;
    const int count = std::min(MaxDifficulty, static_cast<int>(difficult_popup_buttons.size()));
    for (int i = 1; i < count; i++) // the first button keeps the texts of its template
        if (auto& button = difficult_popup_buttons[static_cast<size_t>(i)]) show(*button, i, nullptr);
    // Hidden toggles are included, so that a toggle's position stays equal to its difficulty.
    // OnDifficult() has to search in the same way.
    const auto toggles = DifficultPopup->allBelow<Toggle>(Hidden::Include);
    if (const auto current = static_cast<size_t>(CurrentDifficulty); current < toggles.size())
        toggles[current]->set(true);
}

void NewEnterScript::OnDifficult(Toggle* toggle) {
    if (!toggle->isOn() || !DifficultPopup) return;
    const auto toggles = DifficultPopup->allBelow<Toggle>(Hidden::Include);
    const auto at = std::ranges::find(toggles, toggle);
    if (at == toggles.end()) return;
    CurrentDifficulty = static_cast<int>(at - toggles.begin());
    SetDifficulty();
    // OnOpenDifficulty() flips the visibility, so the call closes the list in which the choice was
    // made.
    if (!std::exchange(bFirstSetting, false)) OnOpenDifficulty();
}

REGISTER(NewEnterScript, Component) {
    FIELDS(CurrentDifficulty, MaxDifficulty, DifficultyTitle, DifficultPopup, difficult_popup_buttons,
           difficult_popup_labels);
    OPERATIONS(SetDifficulty, OnOpenDifficulty, OnDifficult);
}

} // namespace game

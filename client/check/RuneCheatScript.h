#pragma once

#include "client/check/CheatPanel.h"
#include "client/data/Enumerations.h"

namespace engine {
class Toggle;
}

namespace game {

// Gives developers runes of a type of their choice, in the rune screen of a hero.
class RuneCheatScript : public CheatPanel {
public:
    RuneCheatScript() { highestLevel = 3; }

    Ref<Toggle> DefaultRuneType, DefaultRuneGrade;

    // The objects of the toggles are named like members of RUNE_TYPE and RUNE_GRADE.
    void OnTypeButton(Toggle& toggle);
    void OnGradeButton(Toggle& toggle);
    void BuildCheat();

private:
    void Reset() override;
    Task<> Reload() override;
    void RefreshScreen() override;

    RUNE_TYPE runeType{};
    RUNE_GRADE runeGrade{};
};

} // namespace game

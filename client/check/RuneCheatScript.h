#pragma once

#include "client/check/CheatPanel.h"
#include "client/data/Enumerations.h"

namespace engine {
class Toggle;
}

namespace game {

// Grants runes of a kind, in the rune screen of a hero.
class RuneCheatScript : public CheatPanel {
public:
    RuneCheatScript() { highestLevel = 3; }

    Ref<Toggle> DefaultRuneType, DefaultRuneGrade;

    // The toggles are named like the members of the enumerations.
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

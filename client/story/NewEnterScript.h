#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Object.h"

namespace engine {
class Label;
class Toggle;
} // namespace engine

namespace game {

// A title that names the chosen difficulty, and a list below it to choose another one.
class NewEnterScript : public Component {
public:
    int CurrentDifficulty = 0;
    int MaxDifficulty = 3;
    Ref<Object> DifficultyTitle; // contains the labels "DifficultLabel" and "DifficultLevelLabel"
    Ref<Object> DifficultPopup; // has a toggle for each difficulty
    std::vector<Ref<Object>> difficult_popup_buttons; // contain the same labels as DifficultyTitle
    std::vector<Ref<Label>> difficult_popup_labels; // the title takes the colour of the label for the chosen difficulty

    void SetDifficulty();
    void OnOpenDifficulty();
    void OnDifficult(Toggle* toggle);

    void onStarted() override { SetDifficulty(); }

private:
    // When the list opens for the first time, its toggles report the present choice. That must not close the list.
    bool bFirstSetting = true;
};

} // namespace game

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
    Ref<Object> DifficultyTitle; // with the labels "DifficultLabel" and "DifficultLevelLabel", like the buttons
    Ref<Object> DifficultPopup;  // has a toggle for each difficulty
    std::vector<Ref<Object>> difficult_popup_buttons;
    std::vector<Ref<Label>> difficult_popup_labels; // the title takes their colours

    void SetDifficulty();
    void OnOpenDifficulty();
    void OnDifficult(Toggle* toggle);

    void onStarted() override { SetDifficulty(); }

private:
    bool bFirstSetting = true; // the list reports its first state before the player has touched it
};

} // namespace game

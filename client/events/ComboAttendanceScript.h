#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Tween;
} // namespace engine

namespace game {

// Shows the attendance rounds in the attendance book. A round consists of three days, with a gift at the end.
class ComboAttendanceScript : public Component {
public:
    // Set by the template. rewardIcons and comboAttendanceAllInfo_clear have an entry for each round, in order.
    Ref<Label> roundCountLabel, rewardText;
    std::vector<Ref<Object>> progressionObjects; // marks for the days on which the player has logged in
    std::vector<Ref<Object>> rewardIcons;
    Ref<Object> rewardClear;
    Ref<Tween> rewardTween;
    Ref<Object> comboAttendanceAllInfo; // the board that shows all rounds
    std::vector<Ref<Object>> comboAttendanceAllInfo_clear;

    void Initialize();
    void InvokeReward();
    void OnComboAttendanceInfo();
    void CloseComboAttendanceInfo();
};

} // namespace game

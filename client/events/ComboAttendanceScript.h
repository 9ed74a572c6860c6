#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Tween;
} // namespace engine

namespace game {

// The attendance rounds, beside the attendance book: ten rounds of three visits, each with a gift at its end.
class ComboAttendanceScript : public Component {
public:
    // Set by the template. rewardIcons and comboAttendanceAllInfo_clear have an entry for each round, in order.
    Ref<Label> roundCountLabel, rewardText;
    std::vector<Ref<Object>> progressionObjects; // lit for each visit of the present round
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

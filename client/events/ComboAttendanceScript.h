#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Tween;
} // namespace engine

namespace game {

// The ten rounds beside the attendance book. Each takes three visits.
class ComboAttendanceScript : public Component {
public:
    // Set by the template. Lists of rounds are in their order.
    Ref<Label> roundCountLabel, rewardText;
    std::vector<Ref<Object>> progressionObjects; // the visits of this round
    std::vector<Ref<Object>> rewardIcons;
    Ref<Object> rewardClear;
    Ref<Tween> rewardTween;
    Ref<Object> comboAttendanceAllInfo; // all rounds
    std::vector<Ref<Object>> comboAttendanceAllInfo_clear;

    void Initialize();
    void InvokeReward();
    void OnComboAttendanceInfo();
    void CloseComboAttendanceInfo();
};

} // namespace game

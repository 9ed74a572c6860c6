#include "client/events/ComboAttendanceScript.h"

#include "client/model/UserDataManager.h"
#include "client/records/EventRecords.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Tween.h"

namespace game {

void ComboAttendanceScript::Initialize() {
    const auto info = user().comboAttendanceInformation;
    if (!info) return;
    setShown(rewardClear, false);
    for (int round = 1; auto& icon : rewardIcons) setShown(icon, round++ == info->progress);
    for (int visit = 1; auto& mark : progressionObjects) setShown(mark, visit++ <= info->combo);
    setText(roundCountLabel, std::to_string(info->progress));
    setText(rewardText, localized("Text_ComboAttendanceReward_" + std::to_string(info->progress)));
    cancelCalls("InvokeReward");
    if (!info->IsRoundComplete()) return;
    if (info->new_event) callLater("InvokeReward", 2);
    else setShown(rewardClear, true);
}

void ComboAttendanceScript::InvokeReward() {
    setShown(rewardClear, true);
    with(rewardTween, [](Tween& tween) {
        tween.Reset();
        tween.PlayForward();
    });
}

void ComboAttendanceScript::OnComboAttendanceInfo() {
    const auto info = user().comboAttendanceInformation;
    if (!info) return;
    setShown(comboAttendanceAllInfo, true);
    const int done = info->IsRoundComplete() ? info->progress : info->progress - 1;
    for (int round = 1; auto& mark : comboAttendanceAllInfo_clear) setShown(mark, round++ <= done);
}
void ComboAttendanceScript::CloseComboAttendanceInfo() { setShown(comboAttendanceAllInfo, false); }

REGISTER(ComboAttendanceScript, Component) {
    FIELDS(roundCountLabel, rewardText, progressionObjects, rewardIcons, rewardClear, rewardTween,
           comboAttendanceAllInfo, comboAttendanceAllInfo_clear);
    OPERATIONS(InvokeReward, OnComboAttendanceInfo, CloseComboAttendanceInfo);
}

} // namespace game

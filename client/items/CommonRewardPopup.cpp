#include "client/items/CommonRewardPopup.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/items/RewardSlot.h"
#include "client/model/ReceivedRewards.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "client/ui/SlotCopies.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Set.h"

namespace game {

void CommonRewardPopup::ShowTexts(const std::string& title, const std::string& top, const std::string& bottom) {
    clearSlots(slots);
    setText(titleLabel, title);
    setText(topLabel, top);
    setText(bottomLabel, bottom);
    setShown(topLabel_warning, false);
}

RewardSlot& CommonRewardPopup::AddSlot() {
    Object& slot = rewardGrid->addChild(rewardSlot->object());
    slots.emplace_back(slot);
    return *slot.component<RewardSlot>();
}

// Arranges the slots, and lets the player scroll if they don't all fit.
void CommonRewardPopup::LayOut() {
    rewardSlot->object().hide();
    rewardGrid->Reposition();
    if (rewardFrame) {
        const int perLine = std::max(1, rewardGrid->perLine), count = static_cast<int>(slots.size());
        const int rows = std::max(1, (count + perLine - 1) / perLine);
        // If there are more than two rows, a part of the third one shows the player that he can scroll.
        const float shown = rows > 2 ? 2.4f : static_cast<float>(rows);
        rewardFrame->height = roundToInt(rewardGrid->cellHeight * shown);
    }
    with(rewardScrollView, [](ScrollView& view) {
        view.setPosition({});
        const bool scrolls = !view.fits();
        view.setEnabled(scrolls);
        if (scrolls) view.ResetPosition();
    });
}

void CommonRewardPopup::Initialize(const std::vector<RewardInfo>& rewards, const std::string& title,
                                   const std::string& top, const std::string& bottom) {
    ShowTexts(title, top, bottom);
    for (auto& reward : rewards) AddSlot().Initialize(reward.reward, reward.value0, reward.value1);
    LayOut();
}

void CommonRewardPopup::Initialize(const RewardInformation& rewards, const std::string& title, const std::string& top,
                                   const std::string& bottom) {
    ShowTexts(title, top, bottom);
    for (auto& reward : rewardsIn(rewards)) AddSlot().Initialize(reward);
    LayOut();
}

void CommonRewardPopup::Initialize(int GetPoint, int GetContribution) {
    ShowTexts(localized("Text_Guild_GetPoint_Title"), localized("Text_Guild_GetPoint_content", GetPoint),
              localized("Text_Guild_GetPoint_Contribution", GetContribution));
    bNoDestory = true;
    AddSlot().Initialize(REWARD_TYPE::GUILD_POINT, std::to_string(GetPoint), "");
    LayOut();
    setShown(topLabel_warning, user().userinfo->guildPoint >= Constants::USER_GUILDPOINTMAX);
    setText(topLabel_warning, localized("Text_Guild_GetPoint_MaxWarning"));
}

void CommonRewardPopup::OnConfirm() {
    object().hide();
    if (!bNoDestory) object().destroy();
}

REGISTER(CommonRewardPopup, Component) {
    FIELDS(titleLabel, topLabel, bottomLabel, rewardScrollView, rewardGrid, rewardSlot, topLabel_warning, rewardFrame,
           bNoDestory);
    OPERATIONS(OnConfirm);
}

} // namespace game

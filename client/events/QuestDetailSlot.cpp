#include "client/events/QuestDetailSlot.h"

#include <algorithm>

#include "client/assets/LoadFaceIcons.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Items.h"
#include "client/data/Quests.h"
#include "client/data/RewardKind.h"
#include "client/items/RewardIcon.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInfo.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Set.h"

namespace game {

static int starsOf(const RewardInfo& reward) {
    const int fixed = reward.reward == REWARD_TYPE::HERO ? QuestDetailSlot::GetChicStar(toIntOr(reward.value0, 0)) : 0;
    if (fixed != 0) return fixed;
    const auto box = reward.reward == REWARD_TYPE::ITEM ? ItemBox(reward.value1) : nullptr;
    return box ? toIntOr(box->GetItemMaxStar(), 0) : RewardKind::of(reward.reward).Stars(reward);
}

static std::string amountOf(const RewardInfo& reward) {
    if (reward.reward == REWARD_TYPE::GRINDER) return "x 1";
    const RewardKind& kind = RewardKind::of(reward.reward);
    const std::string amount = kind.AmountText(reward);
    return kind.isCounted() && !amount.empty() ? " x " + amount : amount;
}

void QuestDetailSlot::Initialize(const Shared<QuestInformation>& info) {
    const auto row = info ? info->proto() : nullptr;
    quest = row ? info : nullptr;
    ShowButtons();
    const auto rewards = row ? info->Rewards() : std::vector<RewardInfo>(3);
    for (size_t i = 0; i < rewards.size(); i++) {
        const int stars = starsOf(rewards[i]);
        if (i < rewardLabel.size()) setText(rewardLabel[i], amountOf(rewards[i]));
        if (i < starContainer.size()) setShown(starContainer[i], stars > 0);
        SetStarMarker(stars, i == 0 ? starRate01 : i == 1 ? starRate02 : starRate03);
        if (i < questRewardTex.size() && !row) setTexture(questRewardTex[i], nullptr);
        if (i < rewardCards.size()) setShown(rewardCards[i], rewards[i].reward != REWARD_TYPE::NONE);
    }
    if (rewardGrid) rewardGrid->Reposition();
    if (!row) {
        for (auto& label : {questExplanation, questNameLabel, questCnt}) setText(label, "");
        if (questProgressBar) questProgressBar->set(0);
        return;
    }
    const bool isOpen = quest->status == QUEST_STATUS::IN_PROGRESS;
    setText(questExplanation, localized(row->ContentDesc()));
    setText(questNameLabel, localized(row->SummaryDesc()));
    setText(questCnt, format("( {0} / {1} ) ", isOpen ? quest->count : row->require_cnt, row->require_cnt));
    const float share = static_cast<float>(quest->count) / static_cast<float>(std::max(row->require_cnt, 1));
    if (questProgressBar) questProgressBar->set(isOpen ? std::clamp(share, 0.0f, 1.0f) : 1);
    RewardTextureLoad();
}

void QuestDetailSlot::ShowButtons() {
    const auto row = quest ? quest->proto() : nullptr;
    const auto is = [this](QUEST_STATUS status) { return quest && quest->status == status; };
    setShown(receiveButton, is(QUEST_STATUS::COMPLETED));
    setShown(shortcutButton, is(QUEST_STATUS::IN_PROGRESS) && row->shortcut_type != QUEST_SHORTCUT::NONE);
    setShown(receivedMark, is(QUEST_STATUS::FINISH));
}

void QuestDetailSlot::RewardTextureLoad() {
    if (!quest) return;
    const auto rewards = quest->Rewards();
    for (size_t i = 0; i < std::min(rewards.size(), questRewardTex.size()); i++) {
        const REWARD_TYPE type = rewards[i].reward;
        const std::string path =
            type == REWARD_TYPE::NONE ? "" : RewardIcon(type, rewards[i].value0, rewards[i].value1);
        setTexture(questRewardTex[i], LoadFaceIcons().GetIcon(path));
        setShown(questRewardTex[i], true);
        if (questRewardTex[i]) questRewardTex[i]->setAlpha(type == REWARD_TYPE::NONE ? 0 : 1);
    }
}

void QuestDetailSlot::SetStarMarker(int stars, const std::vector<Ref<Sprite>>& sprites) {
    for (auto& sprite : sprites) setShown(sprite, false);
    if (stars <= 0) return;
    const size_t kind = stars <= 6 ? 0 : stars <= 12 ? 1 : 2;
    if (kind >= sprites.size() || !sprites[kind]) return;
    sprites[kind]->object().show();
    sprites[kind]->width = 16 * (stars - 6 * static_cast<int>(kind)); // the sprite repeats a star that is 16 wide
}

int QuestDetailSlot::GetChicStar(int vnum) {
    switch (vnum) {
        case Constants::VNUM_SkillChic: return 1;
        case Constants::VNUM_TransChic: return 4;
        case Constants::VNUM_TransChic_5: return 5;
        default: return 0;
    }
}

REGISTER(QuestDetailSlot, Component) {
    FIELDS(questExplanation, questNameLabel, questProgressBar, questCnt, questRewardTex, rewardLabel, starContainer,
           starRate01, starRate02, starRate03, rewardCards, rewardGrid, receiveButton, shortcutButton, receivedMark);
}

} // namespace game

#include "client/events/QuestRewardPopup.h"

#include "client/data/Chapters.h"
#include "client/data/GameDataTable.h"
#include "client/data/MemberText.h"
#include "client/data/Quests.h"
#include "client/events/QuestRewardPopupSlot.h"
#include "client/items/RewardSlot.h"
#include "client/model/Tutorial.h"
#include "client/presentation/UtilScene.h"
#include "client/records/LobbyRecords.h"
#include "client/records/QuestInformation.h"
#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

void QuestRewardPopup::Initialize(const Shared<QuestInformation>& quest) {
    const auto row = quest ? quest->proto() : nullptr;
    if (!row) return;
    setText(questName,
            localized("Text_Tagged", memberText<"Text_QuestMenu_">(row->category), localized(row->SummaryDesc())));
    InitRewardSlots(quest->Rewards());
    Tutorial::SendTutorialMessage("EVENT_QUEST_REWARD_OPEN");
}

void QuestRewardPopup::Initialize(const Shared<ChapterMissionInformation>& mission) {
    const auto row = mission ? GameDataTable::Instance().GetChapterRewardData(mission->proto_id) : nullptr;
    if (!row) return;
    setText(questName, localized("Text_ChapterMission_Title"));
    InitRewardSlots(row->AllRewards());
}

template <class Slot>
static void addLine(const Ref<Slot>& base, const RewardInfo& reward) {
    Object& line = *UtilFunctions::MakeClone(&base->object());
    line.show();
    line.component<Slot>()->Initialize(reward.reward, reward.value0, reward.value1);
}

void QuestRewardPopup::InitRewardSlots(const std::vector<RewardInfo>& rewards) {
    for (auto& reward : rewards) {
        if (reward.reward == REWARD_TYPE::NONE) continue;
        if (listBase_RewardBase) addLine(listBase_RewardBase, reward);
        else if (listBase) addLine(listBase, reward);
    }
    setShown(listBase_RewardBase, false);
    setShown(listBase, false);
    if (rewardGrid) rewardGrid->Reposition();
}

void QuestRewardPopup::OnCheckBtn() {
    Tutorial::SendTutorialMessage("EVENT_QUEST_REWARD_CLOSE");
    object().hide();
    if (SelfDestroy) object().destroy();
}

REGISTER(QuestRewardPopup, Component) {
    FIELDS(listBase, listBase_RewardBase, questName, rewardGrid, SelfDestroy);
    OPERATIONS(OnCheckBtn);
}

} // namespace game

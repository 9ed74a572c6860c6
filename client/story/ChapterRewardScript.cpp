#include "client/story/ChapterRewardScript.h"

#include "client/data/Chapters.h"
#include "client/data/GameDataTable.h"
#include "client/data/MemberText.h"
#include "client/data/Quests.h"
#include "client/items/CommonRewardPopup.h"
#include "client/items/RewardSlot.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/Money.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/records/LobbyRecords.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "client/story/ChapterMissionDetailInfo.h"
#include "client/story/ChapterMissionSlot.h"
#include "client/story/ChapterMissions.h"
#include "client/story/RewardSummaryScript.h"
#include "client/story/WorldInfoScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/Screens.h"
#include "client/ui/SlotCopies.h"
#include "client/ui/UILoadManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

static std::vector<RewardInfo> rewardsOf(const ChapterMissionInformation& mission) {
    const auto row = GameDataTable::Instance().GetChapterRewardData(mission.proto_id);
    return row ? row->AllRewards() : std::vector<RewardInfo>();
}

void ChapterRewardScript::Initialize(const ActKey& of) {
    shownAct = of;
    setText(stageNameLabel, localized("Text_OfDifficulty", localized("Text_StageName_Act_" + std::to_string(of.act)),
                                      memberText<"Text_Difficulty_">(of.difficulty)));
    setText(rewardCountLabel, localized("Text_ChapterMission_Title"));
    setShown(missionDetailInfoScript, false);
    currentInfo = user().GetCpaterRewardQuestCurrent(of.world, of.act, of.difficulty);
    ShowQuests();
    ShowRewards();
    if (currentInfo) PlayerPrefsScript::SetInt(StoredKeys::ChapterReward(currentInfo->proto_id), 1);
    Tutorial::SendTutorialMessage("EVENT_CHAPTER_REWARD_ALL_CLEAR");
}

void ChapterRewardScript::SetResultOnLoaded() {
    isResultOnLoaded = true;
    // If the mission isn't complete, the panel has opened for a single finished quest, and the title says so.
    const bool isComplete = currentInfo && currentInfo->status == QUEST_STATUS::COMPLETED;
    if (!isComplete) setText(stageNameLabel, localized("Text_ChapterMission_Done"));
}

void ChapterRewardScript::ShowQuests() {
    clearSlots(questSlots);
    setShown(missionSlotBase, false);
    setShown(missionSlotHeroBase, false);
    if (!currentInfo || !missionGrid) return;
    for (auto& quest : questsOf(*currentInfo)) {
        const auto row = quest ? GameDataTable::Instance().GetQuestData(quest->proto_id) : nullptr;
        const auto& base = row && row->type == QUEST_TYPE::KILL ? missionSlotHeroBase : missionSlotBase;
        if (!row || !base) continue;
        Object& copy = missionGrid->addChild(base->object());
        questSlots.emplace_back(copy);
        copy.component<ChapterMissionSlot>()->Initialize(quest, shownAct, static_cast<int>(questSlots.size()));
    }
    missionGrid->Reposition();
}

void ChapterRewardScript::ShowRewards() {
    const auto rewards = currentInfo ? rewardsOf(*currentInfo) : std::vector<RewardInfo>();
    for (size_t i = 0; i < slot.size(); i++) {
        const size_t line = slot.size() - 1 - i;
        const bool isThere = line < rewards.size() && rewards[line].reward != REWARD_TYPE::NONE;
        setShown(slot[i], isThere);
        if (slot[i] && isThere)
            slot[i]->Initialize(rewards[line].reward, rewards[line].value0, rewards[line].value1, false);
    }
    setEnabled(chapterRewardBtn, currentInfo && currentInfo->status == QUEST_STATUS::COMPLETED);
}

void ChapterRewardScript::OnMissionDetailInfo(ChapterMissionSlot* slot) {
    if (!missionDetailInfoScript) return;
    if (slot->currentInfo->status != QUEST_STATUS::IN_PROGRESS)
        return static_cast<void>(
            UtilFunctions::CreateTooltipBox(slot->transform().position(), localized("Text_QuestDone")));
    missionDetailInfoScript->object().show();
    missionDetailInfoScript->Initialize(slot->currentInfo);
}

// ---- The reward ----

bool ChapterRewardScript::CheckUserDataExceed() const {
    const std::string why = whyNotCarry(user(), rewardsOf(*currentInfo));
    if (!why.empty()) MessageBox::Tell(why);
    return !why.empty();
}

void ChapterRewardScript::OnRecieveReward() {
    if (!isReceiving && currentInfo) start(RecieveRewardProcess());
}

Task<> ChapterRewardScript::RecieveRewardProcess() {
    if (CheckUserDataExceed()) co_return;
    const During receiving(isReceiving);
    const FailureNotice failure;
    auto& player = user();
    Shared<RewardInformation> reward;
    Ref<Object> popup;
    {
        const BusySign busy;
        co_await player.quests().GetChapterReward(currentInfo->id, tiedToTask([&](auto got) { reward = got; }));
        if (reward) popup = UtilFunctions::CreateCommonRewardPopup(object());
        if (popup) {
            popup->component<CommonRewardPopup>()->Initialize(rewardsOf(*currentInfo),
                                                              localized("Text_ChapterMission_Title"));
        }
        co_await player.account().UpdateInfo();
        co_await player.quests().GetChapterRewardInfo();
        if (const auto next = player.GetCpaterRewardQuestCurrent(shownAct.world, shownAct.act, shownAct.difficulty);
            next && reward)
            for (auto& quest : questsOf(*next))
                if (quest) player.RemoveQusetFirstview(quest->id);
    }
    if (!reward) {
        Initialize(shownAct); // shows the mission as it is now; the player can try again
        co_return co_await failure.Tell("Error_Refused");
    }
    Tutorial::SendTutorialMessage("EVENT_CHAPTER_REWARD_RECEIVE_OPEN");
    while (popup && popup->isActive()) co_await nextFrame();
    OnClose();
}

// ---- Closing ----

void ChapterRewardScript::OnClose() {
    if (isResultOnLoaded) {
        isResultOnLoaded = false;
        UILoadManager::Instance().Close(object());
        object().hide();
        return object().destroy();
    }
    setEnabled(chapterRewardBtn, false);
    if (UtilFunctions::GetWorldMapScript())
        if (const WorldInfoScript* info = WorldMapScript::GetWorldInfo(); info && info->RewardSummary)
            info->RewardSummary->CalculatValue();
    CloseScreen(object());
    Tutorial::SendTutorialMessage("EVENT_CHAPTER_REWARD_RECEIVE_CLOSE");
}

REGISTER(ChapterRewardScript, Component) {
    FIELDS(missionSlotBase, missionSlotHeroBase, missionGrid, stageNameLabel, rewardCountLabel, slot, chapterRewardBtn,
           missionDetailInfoScript);
    OPERATIONS(Initialize, SetResultOnLoaded, OnRecieveReward, OnMissionDetailInfo, OnClose);
}

} // namespace game

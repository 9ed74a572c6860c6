#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/EventRecords.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInformation.h"

namespace game {

// The quests that the player has seen are stored in the settings.
static void markSeenQuests(UserDataManager& data) {
    data.LoadQuestNewFlag();
    data.LoadQusetFirstArr();
    const auto listed = data.GetQuestNewFlag();
    for (auto& [id, quest] : *data.questInfos)
        if (!listed.contains(id)) quest->bNew = true;
    for (int64_t id : data.GetQuestFirstView())
        if (auto* quest = data.questInfos->find(id)) (*quest)->FirstClearView = true;
}

Request<> UserDataManagerStandalone::GetQuestInfo() {
    co_await WaitForRandom();
    if (questInfos->empty())
        for (int64_t id = 1; auto& kind : GameDataTable::Instance().GetQuestDatas()) {
            auto quest = make<QuestInformation>();
            quest->id = id++;
            quest->proto_id = kind->id;
            quest->count = kind->require_cnt;
            quest->status = QUEST_STATUS::COMPLETED;
            questInfos->set(quest->id, quest);
        }
    markSeenQuests(*this);

    festivalInfo = make<FestivalInformation>();
    festivalInfo->name = "RAMIE FESTIVAL";
    festivalInfo->startDate = festivalInfo->myDate = Now();
    festivalInfo->endDate = Now().addDays(14);
}

Request<Shared<RewardInformation>> UserDataManagerStandalone::GetQuestReward(
    int64_t id, Callback<Shared<RewardInformation>> response) {
    co_await NotEmulated("GetQuestReward");
}

Request<> UserDataManagerStandalone::GetAttendenceInfo() {
    co_await WaitForRandom();
    attendanceInfomation = make<AttendanceInformation>();
    attendanceInfomation->book_id = 1;
    attendanceInfomation->progression = 1;
    attendanceInfomation->new_event = true;
    attendanceInfomation->last_login = Now();
}

} // namespace game

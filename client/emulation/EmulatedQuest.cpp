// The quests and the festival of a player without a server. Quests count what the other requests report to CountQuests.
#include <algorithm>
#include <utility>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/requests/EmulatedQuestRequests.h"
#include "client/model/QuestNews.h"
#include "client/model/UtilTime.h"
#include "client/records/EventRecords.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

namespace {
struct Quests {
    int64_t lastQuestID = 0;
    DateTime questDay; // of those that the player has now
};
} // namespace

// ---- Which quests the player has ----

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

static DateTime monthOf(DateTime day) { return day.addDays(1 - day.day()); }

static bool isOffered(const CQuestData& row, DateTime today) {
    const int day = static_cast<int>(row.add_trigger) - static_cast<int>(QUEST_ADD_TRIGGER::MONDAY);
    if (day >= 0 && day < 7) return UtilFunctions::DayOfWeek(today) == day;
    return row.add_trigger != QUEST_ADD_TRIGGER::AFTER_COMPLETE && row.add_trigger != QUEST_ADD_TRIGGER::BEFORE_RECV;
}

// Battles pay more gold at each level, so daily quests do too.
static int goldPercentOf(const CQuestData& row, int level) {
    return row.category == QUEST_CATEGORY::DAILY ? 80 + 20 * level : 100;
}

void UserDataManagerStandalone::RaiseQuestRewards() {
    for (auto& [id, quest] : *questInfos)
        if (const auto row = quest->proto()) quest->goldPercent = goldPercentOf(*row, userinfo->level);
}

static void addQuest(UserDataManagerStandalone& player, const CQuestData& row, int64_t id) {
    auto quest = make<QuestInformation>();
    quest->id = id;
    quest->proto_id = row.id;
    quest->goldPercent = goldPercentOf(row, player.userinfo->level);
    if (player.beginning->HasFinished(row)) quest->count = row.require_cnt;
    // The story goes on, even if the player fetches his rewards late.
    if (row.category == QUEST_CATEGORY::SCENARIO && row.type == QUEST_TYPE::CLEAR)
        quest->count =
            static_cast<int>(std::ranges::count_if(row.require_type_ids, [&](int id) { return player.HasWon(id); }));
    if (row.type == QUEST_TYPE::LOGIN) quest->count = 1;
    if (row.type == QUEST_TYPE::USER_LEVEL) quest->count = std::min(player.userinfo->level, row.require_cnt);
    if (quest->count >= row.require_cnt) quest->status = QUEST_STATUS::COMPLETED;
    player.questInfos->set(id, quest);
}

// Some quests follow another one as soon as it is completed, most of them when it is paid.
static void addQuestsAfter(UserDataManagerStandalone& player, const CQuestData& finished, QUEST_ADD_TRIGGER trigger) {
    for (auto& row : GameDataTable::Instance().GetQuestDatas())
        if (row->add_trigger == trigger && toIntOr(row->add_trigger_value, 0) == finished.id)
            addQuest(player, *row, ++player.State<Quests>().lastQuestID);
}

// Records of a new day have new ids, so that nothing of yesterday can be paid today.
void UserDataManagerStandalone::RenewQuests() {
    Quests& quests = State<Quests>();
    const DateTime today = Today(), last = std::exchange(quests.questDay, today);
    const bool isFirst = questInfos->empty(); // or a new account
    if (last == today && !isFirst) return;
    userinfo->soulDungeonCost = std::max(userinfo->soulDungeonCost, Constants::MAX_SOUL_COST); // entries of each day
    userinfo->guerillaCost = std::max(userinfo->guerillaCost, Constants::MAX_GUERILLA_COST);
    const bool isFestivalOver = !festivalInfo || Now() >= festivalInfo->endDate;
    if (isFestivalOver) {
        festivalInfo = make<FestivalInformation>();
        festivalInfo->name = "RAMIE FESTIVAL";
        festivalInfo->startDate = festivalInfo->myDate = Now();
        festivalInfo->endDate = Now().addDays(14);
    }
    const auto isOver = [&](const CQuestData& row) {
        switch (row.category) {
            case QUEST_CATEGORY::DAILY: return true;
            case QUEST_CATEGORY::WEEKLY: return UtilFunctions::WeekOf(last) != UtilFunctions::WeekOf(today);
            case QUEST_CATEGORY::MONTHLY: return monthOf(last) != monthOf(today);
            case QUEST_CATEGORY::FESTIVAL: return isFestivalOver;
            default: return false;
        }
    };
    for (auto& [id, quest] : OrderedMap(*questInfos))
        if (const auto row = quest->proto(); row && isOver(*row)) {
            questInfos->remove(id);
            forgetCompletedQuest(*this, id);
        }
    for (auto& row : GameDataTable::Instance().GetQuestDatas()) {
        if (isFirst || isOver(*row)) quests.lastQuestID++; // also for quests that come later
        else continue;
        if (isOffered(*row, today)) addQuest(*this, *row, quests.lastQuestID);
    }
    CountQuests(QUEST_TYPE::QUEST_DAILY); // the login itself
    CountQuests(QUEST_TYPE::QUEST_DAILY_COUNT);
}

// ---- Progress ----

static bool concerns(const CQuestData& row, int kind) {
    if (row.type == QUEST_TYPE::COLLECT) return static_cast<int>(row.require_type) == kind;
    const auto& kinds = row.require_type_ids;
    return std::ranges::all_of(kinds, [](int id) { return id == 0; }) || std::ranges::find(kinds, kind) != kinds.end();
}

// Quests of the festival's next days wait for their day. The big prize belongs to none.
static bool isAhead(const CQuestData& row, const FestivalInformation& festival) {
    return row.category == QUEST_CATEGORY::FESTIVAL && row.type != QUEST_TYPE::FESTIVAL_COMPLETE &&
           FestivalInformation::DayOf(row.id) > festival.CurrnetDay();
}

// The counts of other quests that grow when a quest of this category is completed.
static std::pair<QUEST_TYPE, QUEST_TYPE> countersOf(QUEST_CATEGORY category) {
    switch (category) {
        case QUEST_CATEGORY::DAILY: return {QUEST_TYPE::QUEST_DAILY, QUEST_TYPE::QUEST_DAILY_COUNT};
        case QUEST_CATEGORY::WEEKLY: return {QUEST_TYPE::QUEST_WEEKLY, QUEST_TYPE::QUEST_WEEKLY_COUNT};
        case QUEST_CATEGORY::MONTHLY: return {QUEST_TYPE::QUEST_MONTHLY, QUEST_TYPE::NONE};
        default: return {QUEST_TYPE::NONE, QUEST_TYPE::NONE};
    }
}

void UserDataManagerStandalone::CountQuests(QUEST_TYPE type, int amount, int kind) {
    if (questInfos->empty() || type == QUEST_TYPE::NONE || amount <= 0) return;
    RenewQuests();
    std::vector<Shared<QuestInformation>> completed;
    for (auto& [id, quest] : *questInfos) {
        const auto row = quest->proto();
        if (!row || row->type != type || quest->status != QUEST_STATUS::IN_PROGRESS || !concerns(*row, kind) ||
            isAhead(*row, *festivalInfo))
            continue;
        const int64_t count = type == QUEST_TYPE::USER_LEVEL ? amount : int64_t{quest->count} + amount;
        quest->count = static_cast<int>(std::min<int64_t>(count, row->require_cnt));
        if (quest->count < row->require_cnt) continue;
        quest->status = QUEST_STATUS::COMPLETED;
        completed.push_back(quest);
    }
    if (completed.empty()) return;
    addCompletedQuests(*this, completed);
    for (auto& quest : completed) {
        const auto row = quest->proto();
        addQuestsAfter(*this, *row, QUEST_ADD_TRIGGER::BEFORE_RECV);
        const auto [each, total] = countersOf(row->category);
        if (each != type) CountQuests(each); // "finish 5 daily tasks" is no daily task itself
        CountQuests(total);
    }
}

// ---- Requests ----

Request<> EmulatedQuestRequests::GetQuestInfo() {
    co_await WaitForRandom();
    RenewQuests();
    markSeenQuests(*this);
}

Request<Shared<RewardInformation>> EmulatedQuestRequests::GetQuestReward(int64_t id,
                                                                         Callback<Shared<RewardInformation>> response) {
    co_await WaitForRandom();
    RenewQuests();
    const auto quest = questInfos->valueOr(id, nullptr);
    const auto row = quest ? quest->proto() : nullptr;
    if (!row || quest->status != QUEST_STATUS::COMPLETED) {
        response(nullptr);
        MessageBox::Tell(row ? "Text_QuestReward_NotYet" : "Text_QuestReward_Over");
        co_return;
    }
    const auto reward = GiveRewards(quest->Rewards());
    quest->status = QUEST_STATUS::FINISH;
    addQuestsAfter(*this, *row, QUEST_ADD_TRIGGER::AFTER_COMPLETE);
    if (row->category == QUEST_CATEGORY::FESTIVAL) CountQuests(QUEST_TYPE::FESTIVAL_COMPLETE);
    response(reward);
}

} // namespace game

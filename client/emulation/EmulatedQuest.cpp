// The quests and the festival in a game without a server. Quests count what other requests report to CountQuests.
#include <algorithm>
#include <map>
#include <utility>

#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "client/data/Stages.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/requests/EmulatedQuestRequests.h"
#include "client/model/BattleKind.h"
#include "client/model/QuestNews.h"
#include "client/model/UtilTime.h"
#include "client/records/EventRecords.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

namespace {
struct Quests {
    int64_t lastQuestID = 0;
    DateTime questDay; // the day on which the present quests were renewed
    // For each category, counts the player's actions since its present quests began. The inner key is the type of the
    // action and the id of its target, for example a stage.
    std::map<QUEST_CATEGORY, std::map<std::pair<QUEST_TYPE, int>, int64_t>> done;
};
} // namespace

// ---- Which quests the player has ----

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

// Returns how many percent of the table's gold a quest pays. Daily quests pay more at each level, as battles do.
static int goldPercentOf(const CQuestData& row, int level) {
    return row.category == QUEST_CATEGORY::DAILY ? 80 + 20 * level : 100;
}

void UserDataManagerStandalone::RaiseQuestRewards() {
    for (auto& [id, quest] : *questInfos)
        if (const auto row = quest->proto()) quest->goldPercent = goldPercentOf(*row, userinfo->level);
}

static bool concerns(const CQuestData& row, int kind) {
    if (row.type == QUEST_TYPE::COLLECT) return static_cast<int>(row.require_type) == kind;
    const auto& kinds = row.require_type_ids;
    return std::ranges::all_of(kinds, [](int id) { return id == 0; }) || std::ranges::find(kinds, kind) != kinds.end();
}

// Returns how much of a new quest is done already, so that it does not matter when the player gets the quest.
static int64_t doneFor(const UserDataManagerStandalone& player, const CQuestData& row) {
    if (row.type == QUEST_TYPE::LOGIN) return 1;
    if (row.type == QUEST_TYPE::USER_LEVEL) return player.userinfo->level;
    int64_t count = 0;
    for (auto& [deed, amount] : player.State<Quests>().done[row.category])
        if (deed.first == row.type && concerns(row, deed.second)) count += amount;
    return count;
}

static void addQuest(UserDataManagerStandalone& player, const CQuestData& row, int64_t id) {
    auto quest = make<QuestInformation>();
    quest->id = id;
    quest->proto_id = row.id;
    quest->goldPercent = goldPercentOf(row, player.userinfo->level);
    quest->count = player.beginning->HasFinished(row)
                       ? row.require_cnt
                       : static_cast<int>(std::min<int64_t>(doneFor(player, row), row.require_cnt));
    if (quest->count >= row.require_cnt) quest->status = QUEST_STATUS::COMPLETED;
    player.questInfos->set(id, quest);
}

// Adds the quests that follow a completed one: at once (BEFORE_RECV), or when its reward is collected (AFTER_COMPLETE).
static void addQuestsAfter(UserDataManagerStandalone& player, const CQuestData& finished, QUEST_ADD_TRIGGER trigger) {
    for (auto& row : GameDataTable::Instance().GetQuestDatas())
        if (row->add_trigger == trigger && toIntOr(row->add_trigger_value, 0) == finished.id)
            addQuest(player, *row, ++player.State<Quests>().lastQuestID);
}

// Quests of a new day get new ids, so that the reward of a quest of yesterday cannot be collected by mistake.
void UserDataManagerStandalone::RenewQuests() {
    Quests& quests = State<Quests>();
    const DateTime today = Today(), last = std::exchange(quests.questDay, today);
    const bool isFirst = questInfos->empty(); // the account has had no quests yet
    if (last == today && !isFirst) return;
    const bool isFestivalOver = !festivalInfo || Now() >= festivalInfo->endDate || WasSetBack(festivalInfo->startDate);
    if (isFestivalOver) {
        festivalInfo = make<FestivalInformation>();
        festivalInfo->name = "RAMIE FESTIVAL";
        festivalInfo->startDate = festivalInfo->myDate = Now();
        festivalInfo->endDate = today.addDays(14); // a new festival begins when this one ends
    }
    const auto isOver = [&](QUEST_CATEGORY category) {
        switch (category) {
            case QUEST_CATEGORY::DAILY: return true;
            case QUEST_CATEGORY::WEEKLY: return UtilFunctions::WeekOf(last) != UtilFunctions::WeekOf(today);
            case QUEST_CATEGORY::MONTHLY: return monthOf(last) != monthOf(today);
            case QUEST_CATEGORY::FESTIVAL: return isFestivalOver;
            default: return false;
        }
    };
    std::erase_if(quests.done, [&](auto& category) { return isOver(category.first); });
    for (auto& [id, quest] : OrderedMap(*questInfos))
        if (const auto row = quest->proto(); row && isOver(row->category)) {
            // Rewards that the player has earned but not collected arrive by mail.
            if (quest->status == QUEST_STATUS::COMPLETED) SendMail(row->NameDesc(), quest->Rewards());
            questInfos->remove(id);
            forgetCompletedQuest(*this, id);
        }
    for (auto& row : GameDataTable::Instance().GetQuestDatas()) {
        if (isFirst || isOver(row->category)) quests.lastQuestID++;
        else continue;
        if (isOffered(*row, today)) addQuest(*this, *row, quests.lastQuestID);
    }
    // The daily quest for logging in is completed as soon as it is added, and counts for "complete 5 daily quests".
    CountQuests(QUEST_TYPE::QUEST_DAILY);
    CountQuests(QUEST_TYPE::QUEST_DAILY_COUNT);
}

// ---- Progress ----

// Whether a quest waits for a later day of the festival. FESTIVAL_COMPLETE, the big prize, belongs to no day.
static bool isAhead(const CQuestData& row, const FestivalInformation& festival) {
    return row.category == QUEST_CATEGORY::FESTIVAL && row.type != QUEST_TYPE::FESTIVAL_COMPLETE &&
           FestivalInformation::DayOf(row.id) > festival.CurrnetDay();
}

// Returns the types of the quests that count completed quests of this category.
static std::pair<QUEST_TYPE, QUEST_TYPE> countersOf(QUEST_CATEGORY category) {
    switch (category) {
        case QUEST_CATEGORY::DAILY: return {QUEST_TYPE::QUEST_DAILY, QUEST_TYPE::QUEST_DAILY_COUNT};
        case QUEST_CATEGORY::WEEKLY: return {QUEST_TYPE::QUEST_WEEKLY, QUEST_TYPE::QUEST_WEEKLY_COUNT};
        case QUEST_CATEGORY::MONTHLY: return {QUEST_TYPE::QUEST_MONTHLY, QUEST_TYPE::NONE};
        case QUEST_CATEGORY::FESTIVAL: return {QUEST_TYPE::FESTIVAL_COMPLETE, QUEST_TYPE::NONE};
        default: return {QUEST_TYPE::NONE, QUEST_TYPE::NONE};
    }
}

void UserDataManagerStandalone::CountQuests(QUEST_TYPE type, int amount, int kind) {
    if (type == QUEST_TYPE::NONE || amount <= 0) return;
    if (!questInfos->empty()) RenewQuests();
    for (QUEST_CATEGORY category : enumValues<QUEST_CATEGORY>()) State<Quests>().done[category][{type, kind}] += amount;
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
        if (each != type) CountQuests(each); // "complete 5 daily quests" does not count itself
        CountQuests(total);
    }
}

void UserDataManagerStandalone::CountBattle(const WorldDungeonRewardData& stage, bool hasWon,
                                            const UserPlayData* report, int gold) {
    const BattleKind& kind = kindOf(stage.world);
    if (!kind.countsForQuests) return;
    if (hasWon) CountQuests(QUEST_TYPE::CLEAR, 1, stage.id);
    if (hasWon || kind.isAgainstPlayers) CountQuests(QUEST_TYPE::CLEAR_BY_WORLD_TYPE, 1, static_cast<int>(stage.world));
    if (report)
        for (int enemy : report->Kills) CountQuests(QUEST_TYPE::KILL, 1, enemy);
    CountQuests(QUEST_TYPE::COLLECT, gold, static_cast<int>(REWARD_TYPE::GOLD));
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
    response(reward);
}

} // namespace game

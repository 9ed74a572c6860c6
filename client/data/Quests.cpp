#include "client/data/Quests.h"

#include <algorithm>

#include "client/data/Tables.h"
#include "client/records/CharacterInformation.h"
#include "client/records/RewardInfo.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace game {

// ---- Quests ----

std::vector<int> GameDataTable::Convert_ids(const std::string& ids) {
    if (ids.empty()) return {0};
    std::vector<int> numbers;
    for (auto& id : split(ids, '/')) {
        const auto world = tryEnum<WORLD_TYPE>(id); // an id can be the name of a WORLD_TYPE, for example "PROP"
        numbers.push_back(world ? static_cast<int>(*world) : toInt(id));
    }
    return numbers;
}

void GameDataTable::Initialize_QuestDataTable() {
    announceLoad(__func__);
    auto csv = needTable("quest_data");
    eachRecord<CQuestData>(*csv, [&](auto quest, int row) {
        quest->require_type_ids = Convert_ids(std::string(csv->GetData(row, "require_type_id")));
        addFirst(tables->questDatas, quest->id, quest, "[Initialize_QuestDataTable] Duplicate key (Quest id:{0})");
    });
}

Rows<CQuestData> GameDataTable::GetQuestDatas() const { return rowsOf(tables->questDatas); }
Row<CQuestData> GameDataTable::GetQuestData(int id) const { return tables->questDatas.valueOr(id, nullptr); }

std::string CQuestData::CATE_POSTFIX() const {
    switch (category) {
        case QUEST_CATEGORY::SCENARIO: return "S";
        case QUEST_CATEGORY::DAILY: return "D";
        case QUEST_CATEGORY::WEEKLY: return "W";
        case QUEST_CATEGORY::ACHIEVEMENT: return "A";
        case QUEST_CATEGORY::MISSION: return "T";
        case QUEST_CATEGORY::MONTHLY: return "M";
        case QUEST_CATEGORY::FESTIVAL: return "F";
        default: return "";
    }
}
static std::string textKey(const CQuestData& quest, const char* part) {
    return "Text_Quest_" + quest.CATE_POSTFIX() + std::to_string(quest.id) + part;
}
std::string CQuestData::NameDesc() const { return textKey(*this, "_Name"); }
std::string CQuestData::ContentDesc() const { return textKey(*this, "_Content"); }
std::string CQuestData::SummaryDesc() const { return textKey(*this, "_Summary"); }

// ---- Attendance ----

void GameDataTable::Initialize_AttendanceInfo() {
    announceLoad(__func__);
    eachRecord<CAttendanceInfoProto>(*needTable("AttendanceRewards"), [&](auto day) {
        auto& book = tables->attendanceData[day->book_id];
        if (!book.contains(day->progression)) book.add(day->progression, day);
        else
            log::warning("[Initialize_AttendanceInfo]Duplication data book_id = {0} progression = {1}", day->book_id,
                         day->progression);
    });
}

Row<CAttendanceInfoProto> GameDataTable::GetAttendanceProto(int book_id, int progression) const {
    auto* book = tables->attendanceData.find(book_id);
    return book ? book->valueOr(progression, nullptr) : nullptr;
}

Rows<CAttendanceInfoProto> GameDataTable::GetAttendanceProtos(int book_id) const {
    auto days = rowsOf(tables->attendanceData.valueOr(book_id, {}));
    std::sort(days.begin(), days.end(), [](auto& a, auto& b) { return a->progression < b->progression; });
    return days;
}

void GameDataTable::Initialize_AttendancePackageDataTable() {
    announceLoad(__func__);
    auto csv = needTable("shopattendancedata");
    eachRecord<CAttendancePackageData>(*csv, [&](auto day, int row) {
        tables->attendancePackageDatas[csv->GetDataEnum<PRODUCT_TYPE>(row, "productType")].push_back(day);
    });
    for (auto& [product, days] : tables->attendancePackageDatas)
        std::stable_sort(days.begin(), days.end(), [](auto& a, auto& b) { return a->Day < b->Day; });
}

Rows<CAttendancePackageData> GameDataTable::GetAttendancePackageDatas(PRODUCT_TYPE productType) const {
    return tables->attendancePackageDatas.valueOr(productType, {});
}

// ---- Maximum levels ----

void GameDataTable::Initialize_MaxLevelRewardDataTable() {
    announceLoad(__func__);
    eachRecord<CMaxLevelRewardData>(*needTable("max_level_reward"),
                                    [&](auto reward) { tables->maxLevelRewardDatas.add(reward->starRate, reward); });
}

int GameDataTable::GetMaxLevelReward(int star) const {
    auto* reward = tables->maxLevelRewardDatas.find(star);
    return reward ? (*reward)->rewardCash : 0;
}

int GameDataTable::GetMaxLevelTotalReward(const std::vector<Shared<CharacterInformation>>& charInfo) const {
    int total = 0;
    for (auto& hero : charInfo) total += GetMaxLevelReward(hero->star_rate);
    return total;
}

// ---- Mileage ----

void GameDataTable::Initialize_MileageDatataTable() {
    announceLoad(__func__);
    auto csv = needTable("shopmileagedata");
    eachRecord<MileageData>(*csv, [&](auto line, int row) {
        // Throws if one of these cells is no number. The row is then left out.
        for (auto column : {"id", "per_value"}) toInt(csv->GetData(row, column));
        tables->MileageDatas.push_back(line);
    });
}

std::vector<RewardInfo> MileageData::REWARD_INFOS() const {
    std::vector<RewardInfo> rewards = {{reward_0_type, reward_0_value_0, reward_0_value_1},
                                       {reward_1_type, reward_1_value_0, reward_1_value_1},
                                       {reward_2_type, reward_2_value_0, reward_2_value_1},
                                       {reward_3_type, reward_3_value_0, reward_3_value_1},
                                       {reward_4_type, reward_4_value_0, reward_4_value_1},
                                       {reward_5_type, reward_5_value_0, reward_5_value_1}};
    std::erase_if(rewards, [](auto& reward) { return reward.reward == REWARD_TYPE::NONE; });
    return rewards;
}

Rows<MileageData> GameDataTable::GetMileageDataReward(REWARD_GRADE grade) const {
    auto lines = tables->MileageDatas;
    std::erase_if(lines, [&](auto& line) { return line->Grade != grade; });
    return lines;
}

int GameDataTable::GetMileageGradeCost(REWARD_GRADE grade) const {
    for (auto& line : tables->MileageDatas)
        // The id is ten times the cost, plus a number: gifts 10001 and 10002 cost 1000.
        if (line->Grade == grade) return cutToInt(static_cast<float>(line->id) * 0.1f);
    return 0;
}

// ---- Invitations and the world boss ----

void GameDataTable::Initialize_KaKaoInvitableRewardTable() {
    announceLoad(__func__);
    eachRecord<CKaKaoInvitableReward>(*needTable("kakao_invitable_reward"),
                                      [&](auto reward) { tables->invitableReward.add(reward->count, reward); });
}

void GameDataTable::Initialize_WorldBossRewardTable() {
    announceLoad(__func__);
    eachRecord<CWorldBossReward>(*needTable("WorldBossRewardData"), [&](auto reward) {
        addFirst(tables->WorldBossRewardDatas, reward->id, reward,
                 "[Initialize_WorldBossRewardTable] Duplicate key (WorldBossReward id:{0})");
    });
}

Rows<CWorldBossReward> GameDataTable::GetWorldBossRewardArr() const {
    if (tables->WorldBossRewardDatas.empty()) log::warning("WorldBossRewardDatas Is Null or Empty");
    return rowsOf(tables->WorldBossRewardDatas);
}

RECORD_FROM(CQuestData, ThreeRewards) {
    FIELDS(id, category, type, require_type, shortcut_type, require_cnt, add_trigger, add_trigger_value);
}
RECORD(CAttendanceInfoProto) { FIELDS(book_id, progression, reward_type, reward_value0, reward_value1); }
RECORD(CAttendancePackageData) { FIELDS(Day, TextKey, IconName, Grade); }
RECORD(CMaxLevelRewardData) { FIELDS(starRate, rewardCash); }
RECORD(MileageData) {
    FIELDS(id, Grade, reward_0_type, reward_0_value_0, reward_0_value_1, reward_1_type, reward_1_value_0,
           reward_1_value_1, reward_2_type, reward_2_value_0, reward_2_value_1, reward_3_type, reward_3_value_0,
           reward_3_value_1, reward_4_type, reward_4_value_0, reward_4_value_1, reward_5_type, reward_5_value_0,
           reward_5_value_1, PerValue);
}
RECORD(CKaKaoInvitableReward) { FIELDS(count, rewardType, value0, value1); }
RECORD(CWorldBossReward) {
    FIELDS(id, RankMin, RankMax, PercentMin, PercentMax, Reward_0_Type1, Reward_0_Type2, Reward_0_Type3, Reward_0_Value,
           Reward_1_Type1, Reward_1_Type2, Reward_1_Type3, Reward_1_Value, Reward_2_Type1, Reward_2_Type2,
           Reward_2_Type3, Reward_2_Value);
}

} // namespace game

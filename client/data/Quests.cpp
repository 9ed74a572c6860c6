#include "client/data/Quests.h"

#include <algorithm>

#include "client/data/Tables.h"
#include "client/records/CharacterInformation.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace game {

// ---- Quests ----

std::vector<int> GameDataTable::Convert_ids(const std::string& ids) {
    if (ids.empty()) return {0};
    std::vector<int> numbers;
    for (auto& id : split(ids, '/')) {
        const auto world = tryEnum<WORLD_TYPE>(id); // quests for a kind of battle name it
        numbers.push_back(world ? static_cast<int>(*world) : toInt(id));
    }
    return numbers;
}

void GameDataTable::Initialize_QuestDataTable() {
    announceLoad(__func__);
    auto csv = needTable("quest_data");
    eachSoundRow(*csv, [&](int row) {
        auto text = [&](std::string_view column) { return std::string(csv->GetData(row, column)); };
        auto kind = [&](std::string_view column) { return csv->GetDataEnum<REWARD_TYPE>(row, column); };
        auto quest = make<CQuestData>();
        quest->id = csv->GetDataInt(row, "id");
        quest->category = csv->GetDataEnum<QUEST_CATEGORY>(row, "category");
        quest->type = csv->GetDataEnum<QUEST_TYPE>(row, "type");
        quest->require_type = kind("require_type");
        quest->shortcut_type = csv->GetDataEnum<QUEST_SHORTCUT>(row, "shortcut_type");
        quest->require_type_ids = Convert_ids(text("require_type_id"));
        quest->require_cnt = csv->GetDataInt(row, "require_cnt");
        quest->add_trigger = csv->GetDataEnum<QUEST_ADD_TRIGGER>(row, "add_trigger");
        quest->add_trigger_value = text("add_trigger_value");
        quest->ReadRewards(*csv, row);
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
    auto csv = needTable("AttendanceRewards");
    eachSoundRow(*csv, [&](int row) {
        auto day = make<CAttendanceInfoProto>();
        day->book_id = csv->GetDataInt(row, "book_id");
        day->progression = csv->GetDataInt(row, "progression");
        day->reward_type = csv->GetDataEnum<REWARD_TYPE>(row, "reward_type");
        day->reward_value0 = csv->GetData(row, "reward_value0");
        day->reward_value1 = csv->GetData(row, "reward_value1");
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
    eachSoundRow(*csv, [&](int row) {
        auto day = make<CAttendancePackageData>();
        day->Day = csv->GetDataInt(row, "day");
        day->TextKey = csv->GetData(row, "textKey");
        day->IconName = csv->GetData(row, "iconName");
        day->Grade = csv->GetDataInt(row, "grade");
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
    auto csv = needTable("max_level_reward");
    eachSoundRow(*csv, [&](int row) {
        auto reward = make<CMaxLevelRewardData>();
        reward->starRate = csv->GetDataInt(row, "starrate");
        reward->rewardCash = csv->GetDataInt(row, "rewardcash");
        tables->maxLevelRewardDatas.add(reward->starRate, reward);
    });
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
    eachSoundRow(*csv, [&](int row) {
        auto kind = [&](std::string_view column) { return csv->GetDataEnum<REWARD_TYPE>(row, column); };
        auto text = [&](std::string_view column) { return std::string(csv->GetData(row, column)); };
        auto line = make<MileageData>();
        line->id = toInt(csv->GetData(row, "id"));
        line->Grade = csv->GetDataEnum<REWARD_GRADE>(row, "Grade");
        line->reward_0_type = kind("reward_0_type");
        line->reward_0_value_0 = text("reward_0_value_0");
        line->reward_0_value_1 = text("reward_0_value_1");
        line->reward_1_type = kind("reward_1_type");
        line->reward_1_value_0 = text("reward_1_value_0");
        line->reward_1_value_1 = text("reward_1_value_1");
        line->reward_2_type = kind("reward_2_type");
        line->reward_2_value_0 = text("reward_2_value_0");
        line->reward_2_value_1 = text("reward_2_value_1");
        line->reward_3_type = kind("reward_3_type");
        line->reward_3_value_0 = text("reward_3_value_0");
        line->reward_3_value_1 = text("reward_3_value_1");
        line->reward_4_type = kind("reward_4_type");
        line->reward_4_value_0 = text("reward_4_value_0");
        line->reward_4_value_1 = text("reward_4_value_1");
        line->reward_5_type = kind("reward_5_type");
        line->reward_5_value_0 = text("reward_5_value_0");
        line->reward_5_value_1 = text("reward_5_value_1");
        line->PerValue = toInt(csv->GetData(row, "per_value"));
        tables->MileageDatas.push_back(line);
    });
}

Rows<MileageData> GameDataTable::GetMileageDataReward(REWARD_GRADE grade) const {
    auto lines = tables->MileageDatas;
    std::erase_if(lines, [&](auto& line) { return line->Grade != grade; });
    return lines;
}

int GameDataTable::GetMileageGradeCost(REWARD_GRADE grade) const {
    for (auto& line : tables->MileageDatas)
        if (line->Grade == grade) return cutToInt(static_cast<float>(line->id) * 0.1f); // the id contains the cost
    return 0;
}

// ---- Invitations and the world boss ----

void GameDataTable::Initialize_KaKaoInvitableRewardTable() {
    announceLoad(__func__);
    auto csv = needTable("kakao_invitable_reward");
    eachSoundRow(*csv, [&](int row) {
        auto reward = make<CKaKaoInvitableReward>();
        reward->count = csv->GetDataInt(row, "count");
        reward->rewardType = csv->GetDataEnum<REWARD_TYPE>(row, "reward_type");
        reward->value0 = csv->GetDataInt(row, "value0");
        reward->value1 = csv->GetDataInt(row, "value1");
        tables->invitableReward.add(reward->count, reward);
    });
}

void GameDataTable::Initialize_WorldBossRewardTable() {
    announceLoad(__func__);
    auto csv = needTable("WorldBossRewardData");
    eachSoundRow(*csv, [&](int row) {
        auto kind = [&](std::string_view column) { return csv->GetDataEnum<REWARD_TYPE>(row, column); };
        auto text = [&](std::string_view column) { return std::string(csv->GetData(row, column)); };
        auto reward = make<CWorldBossReward>();
        reward->id = csv->GetDataInt(row, "id");
        reward->RankMin = csv->GetDataInt(row, "RankMin");
        reward->RankMax = csv->GetDataInt(row, "RankMax");
        reward->PercentMin = csv->GetDataInt(row, "PercentMin");
        reward->PercentMax = csv->GetDataInt(row, "PercentMax");
        reward->Reward_0_Type1 = kind("Reward_0_Type1");
        reward->Reward_0_Type2 = text("Reward_0_Type2");
        reward->Reward_0_Type3 = text("Reward_0_Type3");
        reward->Reward_0_Value = text("Reward_0_Value");
        reward->Reward_1_Type1 = kind("Reward_1_Type1");
        reward->Reward_1_Type2 = text("Reward_1_Type2");
        reward->Reward_1_Type3 = text("Reward_1_Type3");
        reward->Reward_1_Value = text("Reward_1_Value");
        reward->Reward_2_Type1 = kind("Reward_2_Type1");
        reward->Reward_2_Type2 = text("Reward_2_Type2");
        reward->Reward_2_Type3 = text("Reward_2_Type3");
        reward->Reward_2_Value = text("Reward_2_Value");
        addFirst(tables->WorldBossRewardDatas, reward->id, reward,
                 "[Initialize_WorldBossRewardTable] Duplicate key (WorldBossReward id:{0})");
    });
}

Rows<CWorldBossReward> GameDataTable::GetWorldBossRewardArr() const {
    if (tables->WorldBossRewardDatas.empty()) log::warning("WorldBossRewardDatas Is Null or Empty");
    return rowsOf(tables->WorldBossRewardDatas);
}

} // namespace game

#include "client/data/Heroes.h"

#include <algorithm>

#include "client/data/Tables.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace game {

// ---- Loading ----

static Shared<CSVReader> tableOr(const std::string& asset, const std::string& lack) {
    auto table = findTable(asset);
    if (!table) throw Error(lack);
    return table;
}

static void readHeroIndex(const CSVReader& csv, Tables& tables) {
    tables.hero_table_dict.reserve(static_cast<size_t>(csv.ROWS()));
    for (int row = 0; row < csv.ROWS(); row++) {
        int heroRow = csv.GetDataInt(row, "row");
        tables.hero_table_dict.add(csv.GetDataInt(row, "vnum"), heroRow);
        tables.hero_table_kind_dict[csv.GetDataInt(row, "Kind")].push_back(heroRow);
    }
}

static void readSkillIndex(const CSVReader& csv, Tables& tables) {
    tables.hero_skill_table_dict.reserve(static_cast<size_t>(csv.ROWS()));
    for (int row = 0; row < csv.ROWS(); row++) {
        std::vector<int> skillRows;
        for (auto& number : split(csv.GetData(row, "skill_rows"), ':'))
            if (!number.empty()) skillRows.push_back(toInt(number));
        tables.hero_skill_table_dict.add(csv.GetDataInt(row, "vnum"), std::move(skillRows));
    }
}

static void readAwakenings(const CSVReader& csv, Tables& tables) {
    for (int row = 0; row < csv.ROWS(); row++) {
        auto& costs = tables.hero_awake_data[csv.GetDataInt(row, "baseHeroVnum")];
        for (int i = 0; i < 5; i++) {
            std::string number = std::to_string(i);
            std::string_view gem = csv.GetData(row, "type_" + number);
            if (gem.empty()) continue;
            costs.push_back({toEnum<REWARD_TYPE>(gem), csv.GetDataInt(row, "grade_" + number),
                             csv.GetDataInt(row, "amount_" + number)});
        }
    }
}

static float rounded(float value, int decimals) { return static_cast<float>(roundTo(value, decimals)); }

static void readJobStates(const CSVReader& csv, Tables& tables) {
    for (int row = 0; row < csv.ROWS(); row++) {
        auto value = [&](std::string_view column) { return rounded(csv.GetDataFloat(row, column), 4); };
        auto state = make<CHeroStateData>();
        state->job = csv.GetDataEnum<JOB_TYPE>(row, "Job");
        state->AttackState = value("AttackState");
        state->DefenseState = value("DefenseState");
        state->HealthState = value("HealthState");
        state->WakeState = {0, value("WakeState01"), value("WakeState02")};
        tables.heroStateDataDict.add(state->job, state);
    }
}

static void readLevelStates(const CSVReader& csv, Tables& tables) {
    for (int row = 0; row < csv.ROWS(); row++) {
        auto value = [&](std::string_view column) { return rounded(csv.GetDataFloat(row, column), 1); };
        auto state = make<CHeroLevelStateData>();
        state->AttackLevelState = value("AttackLevelState");
        state->DefenseLevelState = value("DefenseLevelState");
        state->HealthLevelState = value("HealthLevelState");
        tables.heroLevelStateDataDict.add(csv.GetDataInt(row, "level"), state);
    }
}

static void readBossPatterns(const Shared<CSVReader>& csv, Tables& tables) {
    OrderedMap<int, Shared<CHeroAIData>> patterns;
    for (int row = 0; row < csv->ROWS(); row++) {
        auto& pattern = patterns[toInt(csv->GetData(row, "ID"))];
        if (!pattern) pattern = make<CHeroAIData>();
        pattern->Sequence.push_back({toInt(csv->GetData(row, "No")), CSVRow(csv, row, "ID", "No")});
    }
    for (auto& [id, pattern] : patterns) tables.heroAIDataDict.add(id, pattern);
}

void GameDataTable::Initialize_HeroDataTable() {
    announceLoad(__func__);
    auto heroIndex = tableOr("hero_data_dict", "hero_data_dict is not found.");
    auto skillIndex = tableOr("hero_skill_dict", "hero_skill_dict is not found.");
    tables->hero_table_csv = tableOr("hero_table", "hero_table is not found.");
    tables->hero_active_skill_csv = tableOr("HeroSkillData", "HeroSkillData is not found.");
    tables->hero_leader_passive_csv =
        tableOr("HeroSkillData_LeaderPassive", "HeroSkillData_LeaderPassive is not found.");
    readHeroIndex(*heroIndex, *tables); // after what it points to
    readSkillIndex(*skillIndex, *tables);
    readAwakenings(*tableOr("hero_awake_table", "hero_awake_table is not found."), *tables);
    readJobStates(*tableOr("heroStateData", "Hero State table error!"), *tables);
    readLevelStates(*tableOr("heroLevelStateData", "Hero Level State table error!"), *tables);
    readBossPatterns(tableOr("BossPatternData", "AI table error!"), *tables);
    auto immune = tableOr("ExportImmuneData", "Immune table error!");
    for (int row = 0; row < immune->ROWS(); row++) {
        int vnum = immune->GetDataInt(row, "vnum");
        if (!tables->heroImmuneDict.contains(vnum)) tables->heroImmuneDict.add(vnum, immune->GetDataInt(row, "Immune"));
    }
}

// ---- One hero ----

static Shared<CHeroData> readHero(const CSVReader& csv, int row) {
    auto hero = make<CHeroData>();
    hero->vnum = csv.GetDataInt(row, "vnum");
    hero->Grade = toEnum<GRADE>(csv.GetData(row, "Grade"));
    hero->Name = csv.GetData(row, "Name");
    hero->Kind = csv.GetDataInt(row, "Kind");
    hero->Kinship = csv.GetDataInt(row, "Kinship");
    hero->Job = toEnum<JOB_TYPE>(csv.GetData(row, "TYPE"));
    hero->Prop = toEnum<PROPERTY_TYPE>(csv.GetData(row, "Prop"));
    hero->Appearance = csv.GetDataBool(row, "APPEARANCE");
    hero->StartStarRate = csv.GetDataInt(row, "StartStarRate");
    hero->SellGold = csv.GetDataInt(row, "SellGold");
    hero->SkillEnable = csv.GetDataBool(row, "SkillEnable");
    hero->Awaken = csv.GetDataInt(row, "AWAKEN");
    hero->SoulStoneMin = csv.GetDataInt(row, "SoulStoneMin");
    hero->SoulStoneDelta = csv.GetDataInt(row, "SoulStoneDelta");
    hero->SoulStoneMax = csv.GetDataInt(row, "SoulStoneMax");
    hero->AwakeDest = csv.GetDataInt(row, "AwakeDest");
    hero->AIPattern = csv.GetDataInt(row, "AIPattern");
    hero->trans_to = csv.GetDataInt(row, "trans_to");
    hero->BaseATK = csv.GetDataInt(row, "Atk");
    hero->BaseDEF = csv.GetDataInt(row, "Def");
    hero->BaseHP = csv.GetDataInt(row, "Hp");
    hero->BaseAtkSpeed = csv.GetDataFloat(row, "AtkSpeed");
    hero->BaseMoveSpeed = csv.GetDataFloat(row, "MoveSpeed");
    hero->BaseAtkRange = csv.GetDataFloat(row, "AtkRange");
    hero->BaseAtkCount = csv.GetDataInt(row, "AtkCount");
    hero->BaseCriRate = csv.GetDataFloat(row, "CriRate");
    hero->BaseCriDmgRate = csv.GetDataFloat(row, "CriDmgRate");
    hero->BaseAccuracyRate = csv.GetDataFloat(row, "AccuracyRate");
    hero->BaseResistRate = csv.GetDataFloat(row, "ResistRate");
    hero->BaseRecoveryRate = csv.GetDataFloat(row, "RecoveryRate");
    return hero;
}

// A row without an id leaves the hero without any.
static std::vector<CHeroSkillLevelData> readSkillLevels(const Tables& tables, const std::vector<int>& rows) {
    constexpr int SecondTable = 10000;
    std::vector<CHeroSkillLevelData> levels;
    levels.reserve(rows.size());
    for (int row : rows) {
        bool active = row < SecondTable;
        auto& csv = active ? tables.hero_active_skill_csv : tables.hero_leader_passive_csv;
        if (!active) row -= SecondTable;
        std::string_view id = csv->GetData(row, "ID"); // a letter, then the hero's number
        if (id.empty()) {
            log::error("Error! {0}", row);
            return {};
        }
        levels.push_back({toInt(id.substr(1, 6)), toInt(csv->GetData(row, "Slot")), toInt(csv->GetData(row, "Level")),
                          CSVRow(csv, row, "ID")});
    }
    return levels;
}

Row<CHeroData> GameDataTable::GetHeroInfo(int vnum) const {
    if (auto* known = tables->heroDataDict.find(vnum)) return *known;
    const int* row = tables->hero_table_dict.find(vnum);
    if (!row) {
        log::error("Not found hero data vnum : {0}", vnum);
        return nullptr;
    }
    auto hero = readHero(*tables->hero_table_csv, *row);
    if (auto* skillRows = tables->hero_skill_table_dict.find(vnum))
        hero->skillLevelData = readSkillLevels(*tables, *skillRows);
    if (auto* costs = tables->hero_awake_data.find(vnum)) hero->awakeDatas = *costs;
    return tables->heroDataDict.add(vnum, hero);
}

std::string CHeroData::NAME() const { return format("Text_CharacterName_H{0:D6}", vnum); }
std::string CHeroData::MODEL() const { return format("H{0:D6}_{1}", vnum, Name); }
std::string CHeroData::FACE() const { return MODEL(); }

// ---- Heroes together ----

Rows<CHeroData> GameDataTable::GetHeroInfos() const {
    Rows<CHeroData> heroes;
    if (!tables->hero_table_csv) return heroes;
    auto& csv = *tables->hero_table_csv;
    heroes.reserve(static_cast<size_t>(csv.ROWS()));
    for (int row = 0; row < csv.ROWS(); row++)
        if (auto hero = GetHeroInfo(csv.GetDataInt(row, "vnum"))) heroes.push_back(hero);
    return heroes;
}

Row<CHeroData> GameDataTable::GetOriginalHero(int vnum) const {
    return GetHeroInfo(vnum) ? GetHeroInfo(vnum / 100 * 100) : nullptr;
}

Rows<CHeroData> GameDataTable::GetSelectHeroAwakeInfos(int vnum) const {
    Rows<CHeroData> forms;
    if (!tables->hero_table_dict.contains(vnum)) {
        log::error("Not found vnum : {0}", vnum);
        return forms;
    }
    auto hero = GetOriginalHero(vnum);
    while (hero && std::find(forms.begin(), forms.end(), hero) == forms.end()) { // a table may lead back by mistake
        forms.push_back(hero);
        int next = hero->AwakeDest != 0 ? hero->AwakeDest : hero->trans_to;
        hero = next != 0 ? GetHeroInfo(next) : nullptr;
    }
    return forms;
}

Row<CHeroData> GameDataTable::GetFindTransHero(int vnum) const {
    for (auto& hero : GetSelectHeroAwakeInfos(vnum))
        if (hero->vnum % 10 == 3) return hero;
    return nullptr;
}

Row<CHeroData> GameDataTable::GetHeroKindInfo(int kind) const {
    if (auto* rows = tables->hero_table_kind_dict.find(kind)) {
        if (auto hero = GetHeroInfo(tables->hero_table_csv->GetDataInt(rows->back(), "vnum"))) return hero;
    } else {
        log::error("[GetHeroKindInfo] Not found kind : {0}", kind);
    }
    return make<CHeroData>();
}

std::vector<CHeroAwakeData> GameDataTable::GetAwakeFormular(int baseHeroVnum) const {
    auto hero = GetHeroInfo(baseHeroVnum);
    return hero ? hero->awakeDatas : std::vector<CHeroAwakeData>();
}

Row<CHeroAIData> GameDataTable::GetAI(int id) const { return tables->heroAIDataDict.valueOr(id, nullptr); }
int GameDataTable::GetHeroImmune(int vnum) const { return tables->heroImmuneDict.valueOr(vnum, 0); }

} // namespace game

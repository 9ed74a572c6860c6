/*
 * Turns the hero tables into CHeroData objects and lookup maps. For a single hero,
 * ReadHeroBaseDataDict and ReadSkillLevelDict supply row numbers from the index tables, and
 * GetHeroData follows them into the large tables. GetHeroDataFromGameTables does this for whole
 * tables and makes the indexes in memory. On both paths the base fields are set first, then
 * BuildHeroCompleteData adds awakening costs and skill levels. The loaders for AI, state, level
 * and immunity tables stand apart from this.
 */
#include "client/data/CSUtil.h"
#include "client/data/Heroes.h"
#include "client/data/Tables.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace game::CSUtil {

// ---- Indexes ----

void ReadHeroBaseDataDict(const CSVReader& index, HeroRows& dict_for_vnum, RowLists& dict_for_kind) {
    dict_for_vnum.reserve(static_cast<size_t>(index.ROWS()));
    eachRow(index, [&](int row) {
        int heroRow = index.GetDataInt(row, "row");
        dict_for_vnum.add(index.GetDataInt(row, "vnum"), heroRow);
        // Heroes that share a Kind end up in one list: with Kind 12 at hero rows 4 and 7,
        // dict_for_kind[12] is {4, 7}.
        dict_for_kind[index.GetDataInt(row, "Kind")].push_back(heroRow);
    });
}

RowLists ReadSkillLevelDict(const CSVReader& index) {
    RowLists rowsOfHeroes;
    rowsOfHeroes.reserve(static_cast<size_t>(index.ROWS()));
    eachRow(index, [&](int row) {
        std::vector<int> skillRows;
        // A cell "3:17:10002" becomes {3, 17, 10002}. Empty pieces are skipped, so an empty cell
        // gives an empty list. The offset of the second table stays in the numbers until
        // GetSkillLevels takes it off.
        for (auto& number : split(index.GetData(row, "skill_rows"), ':'))
            if (!number.empty()) skillRows.push_back(toInt(number));
        rowsOfHeroes.add(index.GetDataInt(row, "vnum"), std::move(skillRows));
    });
    return rowsOfHeroes;
}

// ---- One hero ----

Shared<CHeroData> BuildHeroBaseData(const CSVReader& csv, int row) {
    auto hero = make<CHeroData>();
    // The order of these reads does not change the result, but CSVReader finds a column fastest
    // right after the one before it.
    hero->vnum = csv.GetDataInt(row, "vnum");
    hero->Grade = memberIn<GRADE>("Grade", csv.GetData(row, "Grade"));
    hero->Name = csv.GetData(row, "Name");
    hero->Kind = csv.GetDataInt(row, "Kind");
    hero->Kinship = csv.GetDataInt(row, "Kinship");
    hero->Job = memberIn<JOB_TYPE>("TYPE", csv.GetData(row, "TYPE"));
    hero->Prop = memberIn<PROPERTY_TYPE>("Prop", csv.GetData(row, "Prop"));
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

bool ParseHeroSkillLevelData(CHeroSkillLevelData& skillLevelData, const Shared<CSVReader>& skillLevelReader, int row) {
    const auto number = [&](std::string_view column) {
        const std::string_view cell = skillLevelReader->GetData(row, column);
        return cell.empty() ? 0 : toInt(cell);
    };
    std::string_view id = skillLevelReader->GetData(row, "ID"); // a letter, then the hero number in six digits
    // This must come before the substr below, which throws for a start position past the end of an
    // empty ID. A row outside the table ends here too, since its cells read as empty;
    // skillLevelData is then left as it was.
    if (id.empty()) return false;
    // For the ID "A000123" the hero number is 123. The CSVRow shares ownership of the reader, so
    // the rest of the row stays readable after the caller lets go of the table.
    skillLevelData = {toInt(id.substr(1, 6)), number("Slot"), number("Level"), CSVRow(skillLevelReader, row, "ID")};
    return true;
}

std::vector<CHeroSkillLevelData> GetSkillLevels(const std::vector<int>& skill_rows_array,
                                                const Shared<CSVReader>& skillLevelReader,
                                                const Shared<CSVReader>& passiveLeaderReader) {
    std::vector<CHeroSkillLevelData> levels;
    levels.reserve(skill_rows_array.size());
    for (int row : skill_rows_array) {
        // Row 9999 belongs to the first table, while 10003 is row 3 of the second. The table is
        // chosen before the subtraction, because afterwards the number no longer tells the two
        // apart.
        auto& table = row < SecondSkillTable ? skillLevelReader : passiveLeaderReader;
        if (row >= SecondSkillTable) row -= SecondSkillTable;
        CHeroSkillLevelData level;
        bool hasID = true;
        readRow(*table, row, [&] {
            hasID = ParseHeroSkillLevelData(level, table, row);
            if (!hasID) log::error("Error! {0}", row);
        });
        // An empty result can thus mean a hero without skill rows or a row without an ID; only the
        // log tells them apart.
        if (!hasID) return {};
        levels.push_back(std::move(level));
    }
    return levels;
}

void BuildHeroCompleteData(const HeroAwakeDatas& awakeDatas, std::vector<CHeroSkillLevelData> skillLevelDatas,
                           CHeroData& hero) {
    // The look-up uses hero.vnum, so the base fields must be set first. Both lists are replaced,
    // not extended, so a second call does not double them.
    hero.awakeDatas = awakeDatas.valueOr(hero.vnum, {});
    hero.skillLevelData = std::move(skillLevelDatas);
}

Shared<CHeroData> GetHeroData(int vnum, const HeroRows& hero_dict, const CSVReader& csv_hero,
                              const RowLists& skill_dict, const Shared<CSVReader>& csv_active_skill,
                              const Shared<CSVReader>& csv_leader_passive_skill, const HeroAwakeDatas& awake_data) {
    const int* row = hero_dict.find(vnum);
    if (!row) return nullptr;
    // Row numbers only fit the table that the index was made from, so hero_dict must belong to
    // csv_hero, and skill_dict to the two skill tables.
    auto hero = BuildHeroBaseData(csv_hero, *row);
    auto* skillRows = skill_dict.find(vnum);
    BuildHeroCompleteData(awake_data,
                          skillRows ? GetSkillLevels(*skillRows, csv_active_skill, csv_leader_passive_skill)
                                    : std::vector<CHeroSkillLevelData>(),
                          *hero);
    return hero;
}

// ---- Companion tables ----

HeroAwakeDatas GetHeroAwakeData(const CSVReader& csv) {
    HeroAwakeDatas costsOfHeroes;
    eachRow(csv, [&](int row) {
        auto& costs = costsOfHeroes[csv.GetDataInt(row, "baseHeroVnum")];
        for (int i = 0; i < 5; i++) {
            std::string number = std::to_string(i);
            std::string_view gem = csv.GetData(row, "type_" + number);
            // Gaps are skipped, so a position in the list is not the column number: if a hero's
            // only row fills type_0 and type_3, the second cost is at index 1.
            if (gem.empty()) continue;
            costs.push_back({memberIn<REWARD_TYPE>("type_" + number, gem), csv.GetDataInt(row, "grade_" + number),
                             csv.GetDataInt(row, "amount_" + number)});
        }
    });
    return costsOfHeroes;
}

OrderedMap<int, Row<CHeroAIData>> GetHeroAIData(const Shared<CSVReader>& csv) {
    OrderedMap<int, Shared<CHeroAIData>> patterns;
    eachRow(*csv, [&](int row) {
        // Rows of one ID need not be adjacent: each is added to the pattern that the first of them
        // created. Steps keep the table's order and are not sorted by No.
        auto& pattern = patterns[toInt(csv->GetData(row, "ID"))];
        if (!pattern) pattern = make<CHeroAIData>();
        pattern->Sequence.push_back({toInt(csv->GetData(row, "No")), CSVRow(csv, row, "ID", "No")});
    });
    OrderedMap<int, Row<CHeroAIData>> result;
    for (auto& [id, pattern] : patterns) result.add(id, pattern);
    return result;
}

static float rounded(float value, int decimals) { return static_cast<float>(roundTo(value, decimals)); }

OrderedMap<JOB_TYPE, Row<CHeroStateData>> GetHeroStateData(const CSVReader& csv) {
    OrderedMap<JOB_TYPE, Row<CHeroStateData>> states;
    eachRow(csv, [&](int row) {
        auto value = [&](std::string_view column) { return rounded(csv.GetDataFloat(row, column), 4); };
        auto state = make<CHeroStateData>();
        state->job = csv.GetDataEnum<JOB_TYPE>(row, "Job");
        state->AttackState = value("AttackState");
        state->DefenseState = value("DefenseState");
        state->HealthState = value("HealthState");
        // The leading 0 puts the columns WakeState01 and WakeState02 at indexes 1 and 2, matching
        // their numbers.
        state->WakeState = {0, value("WakeState01"), value("WakeState02")};
        states.add(state->job, state);
    });
    return states;
}

OrderedMap<int, Row<CHeroLevelStateData>> GetHeroLevelStateData(const CSVReader& csv) {
    OrderedMap<int, Row<CHeroLevelStateData>> states;
    eachRow(csv, [&](int row) {
        auto value = [&](std::string_view column) { return rounded(csv.GetDataFloat(row, column), 1); };
        auto state = make<CHeroLevelStateData>();
        state->AttackLevelState = value("AttackLevelState");
        state->DefenseLevelState = value("DefenseLevelState");
        state->HealthLevelState = value("HealthLevelState");
        states.add(csv.GetDataInt(row, "level"), state);
    });
    return states;
}

OrderedMap<int, int> GetHeroImmuneData(const CSVReader& csv) {
    OrderedMap<int, int> immunities;
    int known = 0;
    // Joins the bits of all members into one mask. If the members were 1, 2 and 4, the mask would
    // be 7, and a cell of 9 would leave 9 & ~7 = 8 and be reported.
    for (const ImmuneType type : enumValues<ImmuneType>()) known |= static_cast<int>(type);
    eachRow(csv, [&](int row) {
        int vnum = csv.GetDataInt(row, "vnum"), bits = csv.GetDataInt(row, "Immune");
        if ((bits & ~known) != 0) TableFaults::tell(format("Immune {0} is no sum of bits of ImmuneType", bits));
        // The first row of a hero counts. The bits are tested before this, so repeated rows are
        // checked too, and a value with unknown bits is still stored.
        if (!immunities.contains(vnum)) immunities.add(vnum, bits);
    });
    return immunities;
}

// ---- All heroes ----

OrderedMap<int, Shared<CHeroData>> GetHeroBaseData(std::string csv_hero) {
    OrderedMap<int, Shared<CHeroData>> heroes;
    auto csv = CSVReader::LoadCSV(std::move(csv_hero));
    if (!csv) return heroes;
    HeroRows rowOfHero;
    RowLists rowsOfKind;
    // The index is made and read back at once. Both maps hold plain numbers, so they do not need
    // the temporary reader afterwards.
    ReadHeroBaseDataDict(CSVReader(BuildHeroBaseDataDict(*csv)), rowOfHero, rowsOfKind);
    for (auto& [vnum, row] : rowOfHero) heroes.add(vnum, BuildHeroBaseData(*csv, row));
    return heroes;
}

OrderedMap<int, std::vector<CHeroSkillLevelData>> GetHeroSkillLevelData(std::string csv_skill, std::string csv_skill2) {
    OrderedMap<int, std::vector<CHeroSkillLevelData>> levels;
    auto active = CSVReader::LoadCSV(std::move(csv_skill)), others = CSVReader::LoadCSV(std::move(csv_skill2));
    // One index mixes the row numbers of both tables, so a single empty table leaves all heroes
    // without skill levels.
    if (!active || !others) return levels;
    for (auto& [vnum, rows] : ReadSkillLevelDict(CSVReader(BuildHeroSkillLevelDict(*active, *others))))
        levels.add(vnum, GetSkillLevels(rows, active, others));
    return levels;
}

OrderedMap<int, Shared<CHeroData>> GetHeroDataFromGameTables(std::string csv_hero, std::string csv_awake,
                                                             std::string csv_skill, std::string csv_skill2) {
    auto heroes = GetHeroBaseData(std::move(csv_hero));
    auto awake = CSVReader::LoadCSV(std::move(csv_awake));
    auto costs = awake ? GetHeroAwakeData(*awake) : HeroAwakeDatas();
    auto levels = GetHeroSkillLevelData(std::move(csv_skill), std::move(csv_skill2));
    for (auto& [vnum, hero] : heroes) {
        // A hero whose list is empty because a row had no ID still has an entry, so he is not
        // logged here.
        if (!levels.contains(vnum)) log::info("skill data is null : {0}", vnum);
        BuildHeroCompleteData(costs, levels.valueOr(vnum, {}), *hero);
    }
    return heroes;
}

} // namespace game::CSUtil

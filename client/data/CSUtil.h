#pragma once

#include <string>
#include <utility>
#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "client/data/Row.h"

namespace game {

class CSVReader;
struct CHeroAIData;
struct CHeroAwakeData;
struct CHeroData;
struct CHeroLevelStateData;
struct CHeroSkillLevelData;
struct CHeroStateData;
struct CItemDefine;

namespace CSUtil {

// ---- Index tables: they let the client find the rows of a hero, a stage or a monster group in the large tables ----

std::string BuildHeroBaseDataDict(const CSVReader& reader); // makes "hero_data_dict" from "hero_table"
// Entries of "hero_skill_dict" are rows of two tables: a number below SecondSkillTable is a row of "HeroSkillData", and
// SecondSkillTable + n is row n of "HeroSkillData_LeaderPassive".
inline constexpr int SecondSkillTable = 10000;
// Makes "hero_skill_dict" from "HeroSkillData" and "HeroSkillData_LeaderPassive".
std::string BuildHeroSkillLevelDict(const CSVReader& skill_csv, const CSVReader& leader_passive_csv);
std::string BuildWaveDict(const CSVReader& reader); // makes "wave_table_dict" from "wave_table"
std::string BuildMobDict(const CSVReader& reader); // makes "mob_data_dict" from "mob_table"

// Makes all four index tables, and returns their asset names with their texts.
std::vector<std::pair<std::string, std::string>> BuildIndexTables();

// ---- Heroes ----

using HeroRows = OrderedMap<int, int>; // row in "hero_table" by hero number
using RowLists = OrderedMap<int, std::vector<int>>; // rows by hero number or by CHeroData::Kind
using HeroAwakeDatas = OrderedMap<int, std::vector<CHeroAwakeData>>;

void ReadHeroBaseDataDict(const CSVReader& index, HeroRows& dict_for_vnum, RowLists& dict_for_kind);
RowLists ReadSkillLevelDict(const CSVReader& index);

Shared<CHeroData> BuildHeroBaseData(const CSVReader& heroReader, int row); // without awakening costs and skills
bool ParseHeroSkillLevelData(CHeroSkillLevelData& skillLevelData, const Shared<CSVReader>& skillLevelReader, int row);
// Returns the skill levels in the given rows, or an empty list if one of the rows has no ID.
std::vector<CHeroSkillLevelData> GetSkillLevels(const std::vector<int>& skill_rows_array,
                                                const Shared<CSVReader>& skillLevelReader,
                                                const Shared<CSVReader>& passiveLeaderReader);
void BuildHeroCompleteData(const HeroAwakeDatas& awakeDatas, std::vector<CHeroSkillLevelData> skillLevelDatas,
                           CHeroData& hero);
// Returns a hero with his skills and awakening costs; null for an unknown number.
Shared<CHeroData> GetHeroData(int vnum, const HeroRows& hero_dict, const CSVReader& csv_hero,
                              const RowLists& skill_dict, const Shared<CSVReader>& csv_active_skill,
                              const Shared<CSVReader>& csv_leader_passive_skill, const HeroAwakeDatas& awake_data);

HeroAwakeDatas GetHeroAwakeData(const CSVReader& csv_awake);
OrderedMap<int, Row<CHeroAIData>> GetHeroAIData(const Shared<CSVReader>& csv_ai);
OrderedMap<JOB_TYPE, Row<CHeroStateData>> GetHeroStateData(const CSVReader& csvHeroStateData);
OrderedMap<int, Row<CHeroLevelStateData>> GetHeroLevelStateData(const CSVReader& csvLevelStates);
OrderedMap<int, int> GetHeroImmuneData(const CSVReader& csvImmune);

// The next three functions take the texts of whole tables, which may be empty, and return their data by hero number.
OrderedMap<int, Shared<CHeroData>> GetHeroBaseData(std::string csv_hero);
OrderedMap<int, std::vector<CHeroSkillLevelData>> GetHeroSkillLevelData(std::string csv_skill, std::string csv_skill2);
OrderedMap<int, Shared<CHeroData>> GetHeroDataFromGameTables(std::string csv_hero, std::string csv_awake,
                                                             std::string csv_skill, std::string csv_skill2);

// ---- Items ----

OrderedMap<int, Row<CItemDefine>> GetItemDefines(std::string csv_data); // by ID; throws for a repeated ID

} // namespace CSUtil
} // namespace game

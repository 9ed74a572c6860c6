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

// Functions that turn the texts of whole tables into records and indexes. GameDataTable loads the heroes with them.
namespace CSUtil {

// ---- Index tables: they let the client find the rows of a hero, a stage or a monster group in the large tables ----

std::string BuildHeroBaseDataDict(const CSVReader& reader); // makes "hero_data_dict" from "hero_table"
// "hero_skill_dict" has the rows of two tables: numbers from here on are rows of "HeroSkillData_LeaderPassive".
inline constexpr int SecondSkillTable = 10000;
// Makes "hero_skill_dict" from "HeroSkillData" and "HeroSkillData_LeaderPassive".
std::string BuildHeroSkillLevelDict(const CSVReader& skill_csv, const CSVReader& leader_passive_csv);
std::string BuildWaveDict(const CSVReader& reader); // makes "wave_table_dict" from "wave_table"
std::string BuildMobDict(const CSVReader& reader);  // makes "mob_data_dict" from "mob_table"

// Makes all four index tables. Each entry is the asset name and the text of one.
std::vector<std::pair<std::string, std::string>> BuildIndexTables();

// ---- Heroes ----

using HeroRows = OrderedMap<int, int>;                // hero number to row of "hero_table"
using RowLists = OrderedMap<int, std::vector<int>>;   // hero number or kind to rows
using HeroAwakeDatas = OrderedMap<int, std::vector<CHeroAwakeData>>;

void ReadHeroBaseDataDict(const CSVReader& index, HeroRows& dict_for_vnum, RowLists& dict_for_kind);
RowLists ReadSkillLevelDict(const CSVReader& index); // hero number to rows; see SecondSkillTable

Shared<CHeroData> BuildHeroBaseData(const CSVReader& heroReader, int row); // without awakening costs and skills
bool ParseHeroSkillLevelData(CHeroSkillLevelData& skillLevelData, const Shared<CSVReader>& skillLevelReader, int row);
// Returns the skill levels in the given rows; none at all if one of the rows has no ID.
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

// These return all heroes by number, from the texts of whole tables, which may be empty.
OrderedMap<int, Shared<CHeroData>> GetHeroBaseData(std::string csv_hero);
OrderedMap<int, std::vector<CHeroSkillLevelData>> GetHeroSkillLevelData(std::string csv_skill, std::string csv_skill2);
OrderedMap<int, Shared<CHeroData>> GetHeroDataFromGameTables(std::string csv_hero, std::string csv_awake,
                                                             std::string csv_skill, std::string csv_skill2);

// ---- Items ----

OrderedMap<int, Row<CItemDefine>> GetItemDefines(std::string csv_data); // by ID; throws for a repeated ID

} // namespace CSUtil
} // namespace game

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

// Turns whole tables into records and indexes, without the table store.
namespace CSUtil {

// ---- Index tables: they let the client find the rows of a hero, a stage or a monster group in the large tables ----

std::string BuildHeroBaseDataDict(const CSVReader& reader); // "hero_data_dict" of "hero_table"
inline constexpr int SecondSkillTable = 10000; // the index counts rows of "HeroSkillData_LeaderPassive" from here
// "hero_skill_dict" of "HeroSkillData" and "HeroSkillData_LeaderPassive".
std::string BuildHeroSkillLevelDict(const CSVReader& skill_csv, const CSVReader& leader_passive_csv);
std::string BuildWaveDict(const CSVReader& reader); // "wave_table_dict" of "wave_table"
std::string BuildMobDict(const CSVReader& reader);  // "mob_data_dict" of "mob_table"

// All four with their asset names, from the tables of the store.
std::vector<std::pair<std::string, std::string>> BuildIndexTables();

// ---- Heroes ----

using HeroRows = OrderedMap<int, int>;                // hero number to its row
using RowLists = OrderedMap<int, std::vector<int>>;   // kind or hero number to rows
using HeroAwakeDatas = OrderedMap<int, std::vector<CHeroAwakeData>>;

void ReadHeroBaseDataDict(const CSVReader& index, HeroRows& dict_for_vnum, RowLists& dict_for_kind);
RowLists ReadSkillLevelDict(const CSVReader& index); // rows from 10000 on lie in the second skill table

Shared<CHeroData> BuildHeroBaseData(const CSVReader& heroReader, int row); // without awakening costs and skills
bool ParseHeroSkillLevelData(CHeroSkillLevelData& skillLevelData, const Shared<CSVReader>& skillLevelReader, int row);
// Empty when one of the rows has no ID.
std::vector<CHeroSkillLevelData> GetSkillLevels(const std::vector<int>& skill_rows_array,
                                                const Shared<CSVReader>& skillLevelReader,
                                                const Shared<CSVReader>& passiveLeaderReader);
void BuildHeroCompleteData(const HeroAwakeDatas& awakeDatas, std::vector<CHeroSkillLevelData> skillLevelDatas,
                           CHeroData& hero);
// nullptr for an unknown hero.
Shared<CHeroData> GetHeroData(int vnum, const HeroRows& hero_dict, const CSVReader& csv_hero,
                              const RowLists& skill_dict, const Shared<CSVReader>& csv_active_skill,
                              const Shared<CSVReader>& csv_leader_passive_skill, const HeroAwakeDatas& awake_data);

HeroAwakeDatas GetHeroAwakeData(const CSVReader& csv_awake);
OrderedMap<int, Row<CHeroAIData>> GetHeroAIData(const Shared<CSVReader>& csv_ai);
OrderedMap<JOB_TYPE, Row<CHeroStateData>> GetHeroStateData(const CSVReader& csvHeroStateData);
OrderedMap<int, Row<CHeroLevelStateData>> GetHeroLevelStateData(const CSVReader& csvLevelStates);
OrderedMap<int, int> GetHeroImmuneData(const CSVReader& csvImmune);

// All heroes by number, from the texts of their tables. Empty when a text has no lines.
OrderedMap<int, Shared<CHeroData>> GetHeroBaseData(std::string csv_hero);
OrderedMap<int, std::vector<CHeroSkillLevelData>> GetHeroSkillLevelData(std::string csv_skill, std::string csv_skill2);
OrderedMap<int, Shared<CHeroData>> GetHeroDataFromGameTables(std::string csv_hero, std::string csv_awake,
                                                             std::string csv_skill, std::string csv_skill2);

// ---- Items ----

OrderedMap<int, Row<CItemDefine>> GetItemDefines(std::string csv_data); // by ID; throws when one is repeated

} // namespace CSUtil
} // namespace game

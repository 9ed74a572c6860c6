#pragma once

#include <string>
#include <utility>
#include <vector>

#include "client/Game.h"

namespace game {

class CSVReader;

// Writes the index tables that let the client find the rows of a hero, a stage or a group of monsters in the
// large ones. For tools.
namespace CSUtil {

std::string BuildHeroBaseDataDict(const CSVReader& reader); // "hero_data_dict" of "hero_table"
// "hero_skill_dict" of "HeroSkillData" and "HeroSkillData_LeaderPassive".
std::string BuildHeroSkillLevelDict(const CSVReader& skill_csv, const CSVReader& leader_passive_csv);
std::string BuildWaveDict(const CSVReader& reader); // "wave_table_dict" of "wave_table"
std::string BuildMobDict(const CSVReader& reader);  // "mob_data_dict" of "mob_table"

// All four, each with its asset name.
std::vector<std::pair<std::string, std::string>> BuildIndexTables();

} // namespace CSUtil
} // namespace game

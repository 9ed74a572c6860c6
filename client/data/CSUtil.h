#pragma once

#include <string>

#include "client/Game.h"

namespace game {

class CSVReader;

// Writes the index tables that let the client find the rows of a hero in the large ones. For tools.
namespace CSUtil {

std::string BuildHeroBaseDataDict(const CSVReader& reader); // "hero_data_dict" of "hero_table"
// "hero_skill_dict" of "HeroSkillData" and "HeroSkillData_LeaderPassive".
std::string BuildHeroSkillLevelDict(const CSVReader& skill_csv, const CSVReader& leader_passive_csv);

} // namespace CSUtil
} // namespace game

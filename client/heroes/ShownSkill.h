#pragma once

#include "client/data/Row.h"

namespace game {

class CharacterInformation;
struct CSkillDesc;

// What screens show of a skill. If neither PASSIVE nor LEADER is set, it is an active skill.
struct ShownSkill {
    Row<CSkillDesc> DESC;
    int LEVEL = 1;
    int LEVEL_BY_RUNE = 1; // the level with the bonus of runes; at most LEVEL_MAX
    int LEVEL_MAX = 1;
    bool PASSIVE = false;
    bool LEADER = false;
};

// These return a skill of a hero. DESC is null if he has no such skill.
ShownSkill activeSkill(const CharacterInformation& hero, int index); // index: 0 to 2
ShownSkill passiveSkill(const CharacterInformation& hero);
ShownSkill leaderSkill(const CharacterInformation& hero);

} // namespace game

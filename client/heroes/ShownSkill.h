#pragma once

#include "client/data/Row.h"

namespace game {

class CharacterInformation;
struct CSkillDesc;

// A skill as screens show it. Neither passive nor leader: an active one.
struct ShownSkill {
    Row<CSkillDesc> DESC;
    int LEVEL = 1;
    int LEVEL_BY_RUNE = 1; // with the bonus of runes; at most LEVEL_MAX
    int LEVEL_MAX = 1;
    bool PASSIVE = false;
    bool LEADER = false;
};

// The skills of a hero. The text is null if the hero has no such skill.
ShownSkill activeSkill(const CharacterInformation& hero, int index); // 0 to 2
ShownSkill passiveSkill(const CharacterInformation& hero);
ShownSkill leaderSkill(const CharacterInformation& hero);

} // namespace game

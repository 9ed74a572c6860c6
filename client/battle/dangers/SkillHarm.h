#pragma once

#include <optional>
#include <string>

#include "client/Game.h"

namespace game {

class PlayerController;
class Skill;

// The harm that a skill would do to the caster's own side if he cast it now, whatever its target. For example, it costs
// him health or wakes a sleeping monster.
struct SkillHarm {
    std::string icon; // icon of a status, for example Sleep if the skill would wake a monster
    int health = 0; // health that the skill costs the caster
    float seconds = 0; // seconds until the skill does no harm; 0: waiting does not help
};
std::optional<SkillHarm> harmOf(const Skill& skill);

// Whether the skill would also strike `foe` if it was aimed at `aimedAt`. `beside` adds metres to the struck area.
bool wouldStrike(const Skill& skill, const PlayerController& foe, const PlayerController& aimedAt, float beside = 0);

// Whether it is harmful to aim the skill at `foe`: a sleeping monster could wake up, or `foe` would reflect the damage.
bool couldWake(const Skill& skill, const PlayerController& foe);

} // namespace game

#pragma once

#include <optional>
#include <string>

#include "client/Game.h"

namespace game {

class PlayerController;
class Skill;

// What a skill would bring upon its own side if it was cast now, whomever it is aimed at.
struct SkillHarm {
    std::string icon; // StatusKind::Icon()
    int health = 0; // that it costs the caster
    float seconds = 0; // until it does no harm any more; 0: it does not pass by itself
};
std::optional<SkillHarm> harmOf(const Skill& skill);

// Aimed at one of them, it would strike this foe, too. He may stand so many metres outside its reach.
bool wouldStrike(const Skill& skill, const PlayerController& foe, const PlayerController& aimedAt, float beside = 0);

// Cast at this foe, it could wake somebody who sleeps.
bool couldWake(const Skill& skill, const PlayerController& foe);

} // namespace game

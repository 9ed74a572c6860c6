#pragma once

#include <optional>
#include <string>

#include "client/Game.h"

namespace game {

class Skill;

// What a skill would bring upon its own side if it was cast now.
struct SkillHarm {
    std::string icon; // StatusKind::Icon()
    int health = 0; // that it costs the caster
    float weight = 1; // 0 to 1: below 1 several such skills do it
};
std::optional<SkillHarm> harmOf(const Skill& skill);

} // namespace game

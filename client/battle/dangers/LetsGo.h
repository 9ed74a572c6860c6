#pragma once

#include <string>

#include "client/battle/statuses/HitInfo.h"
#include "engine/core/Component.h"

namespace game {

// For a monster that holds heroes, for example in its waiting line. It lets all of them go when it is hit by a hero
// whom the player has sent to it, or by a skill that the player has aimed at it. While it only announces the skill with
// which it will hold heroes, a hit by a hero who was sent to it stops this skill.
class LetsGo : public Component {
public:
    float Startled = 2.5f; // seconds for which the monster is stunned when it lets go or is stopped
    std::string Words; // key of the text that the monster says when it lets go

    void OnHit(HitInfo hit);
};

} // namespace game

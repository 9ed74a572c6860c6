#pragma once

#include <string>

#include "client/battle/statuses/HitInfo.h"
#include "engine/core/Component.h"

namespace game {

// Added to a monster that holds heroes. The monster lets them go when it is hit by a hero whom the player has sent to
// it, or by a skill that the player has aimed at it. Such a hero can also stop the monster before it holds anybody.
class LetsGo : public Component {
public:
    float Startled = 2.5f; // seconds for which the monster is stunned when it lets go or is stopped
    std::string Words; // key of the text that the monster says when it lets go

    void OnHit(HitInfo hit);
};

} // namespace game

#pragma once

#include <string>

#include "client/battle/statuses/HitInfo.h"
#include "engine/core/Component.h"

namespace game {

// A unit that holds its enemies, by a place in line or by what it has stolen, lets go of all as soon as the player's
// answer strikes it: a hero who was sent to it, or a skill that was aimed at it by hand. Before it holds anybody, such a
// hero spoils the blow that would bring it there.
class LetsGo : public Component {
public:
    float Startled = 2.5f; // seconds
    std::string Words; // the key of what it says then

    void OnHit(HitInfo hit);
};

} // namespace game

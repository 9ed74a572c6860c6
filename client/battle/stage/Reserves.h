#pragma once

#include <vector>

#include "client/Hook.h"

namespace game {

class Battle;
class CharacterInformation;

// Who could go on when the whole party has fallen.
struct Reserves {
    // Those who have not fought yet, the strongest first. Nobody if they have no real chance: then the player is not asked.
    static inline Hook<std::vector<Shared<CharacterInformation>>(const Battle& battle)> who;

    // Of the enemies: those who stand, as weak as they are, and those who still come.
    static double StrengthLeft(const Battle& battle);
};

} // namespace game

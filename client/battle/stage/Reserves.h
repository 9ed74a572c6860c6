#pragma once

#include <vector>

#include "client/Hook.h"

namespace game {

class Battle;
class CharacterInformation;

// The heroes who could go on with a battle after the whole party has died.
struct Reserves {
    // Heroes who have not fought yet, the strongest first. Empty if they have no chance: the battle is then lost at
    // once.
    static inline Hook<std::vector<Shared<CharacterInformation>>(const Battle& battle)> who;

    // Returns the total strength of the enemies who are alive or still to come. Enemies in the fight count by their
    // present health.
    static double StrengthLeft(const Battle& battle);
};

} // namespace game

#pragma once

#include "client/Game.h"

namespace game {

class Party;
class UserDataManagerStandalone;
struct RewardInformation;

// What the runes of a party find after a victory. The values of all its heroes add up; 0.1 stands for 10 %.
struct RuneLuck {
    float key = 0;
    float crystal = 0;
    float betterItem = 0; // for each item that is found

    static RuneLuck Of(const Party& party);
    // The finds belong to the player already. A better item keeps its id.
    void Improve(UserDataManagerStandalone& player, RewardInformation& finds) const;
};

} // namespace game

#pragma once

#include "client/Game.h"

namespace game {

class Party;
class UserDataManagerStandalone;
struct RewardInformation;

// The chances that the runes of a party's heroes bring more loot after a victory. The values of all heroes are added
// up; 0.1 stands for 10 %.
struct RuneLuck {
    float key = 0;
    float crystal = 0;
    float betterItem = 0; // for each item in the loot: the chance to have one star more

    static RuneLuck Of(const Party& party);
    // Can add a key and a crystal to `finds`, which the player also gets. Items in `finds` can get one star more.
    void Improve(UserDataManagerStandalone& player, RewardInformation& finds) const;
};

} // namespace game

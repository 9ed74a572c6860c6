#pragma once

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/Registered.h"

namespace game {

class UserDataManagerStandalone;
struct RewardInfo;
struct RewardInformation;

// Creates a reward that is a thing, such as a hero or an item, in a game without a server: `make` adds it to the
// answer. Rewards that are only an amount need no MadeReward, nor do those whose RewardKind has a function `give`.
struct MadeReward : Registered<MadeReward> {
    using Make = void (*)(UserDataManagerStandalone& player, const RewardInfo& line, RewardInformation& answer);
    MadeReward(REWARD_TYPE type, Make make) : type(type), make(make) {}

    REWARD_TYPE type;
    Make make;
};

} // namespace game

#pragma once

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/Registered.h"

namespace game {

class UserDataManagerStandalone;
struct RewardInfo;
struct RewardInformation;

// Creates rewards of one type, for example heroes, in a game without a server: `make` adds the reward to the answer.
// Amounts such as gold need no MadeReward.
struct MadeReward : Registered<MadeReward> {
    using Make = void (*)(UserDataManagerStandalone& player, const RewardInfo& line, RewardInformation& answer);
    MadeReward(REWARD_TYPE type, Make make) : type(type), make(make) {}

    REWARD_TYPE type;
    Make make;
};

} // namespace game

#pragma once

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/Registered.h"

namespace game {

class UserDataManagerStandalone;
struct RewardInfo;
struct RewardInformation;

// How a game without a server makes a reward that is a thing: it puts it into the answer. Amounts need no such row, nor do
// kinds that are given by their own one.
struct MadeReward : Registered<MadeReward> {
    using Make = void (*)(UserDataManagerStandalone& player, const RewardInfo& line, RewardInformation& answer);
    MadeReward(REWARD_TYPE type, Make make) : type(type), make(make) {}

    REWARD_TYPE type;
    Make make;
};

} // namespace game

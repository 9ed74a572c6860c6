#pragma once

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/Registered.h"

namespace game {

class UserDataManagerStandalone;
struct RewardInfo;
struct RewardInformation;

// Creates a reward that is a thing, such as a hero or an item, in a game without a server: `make` adds it to the
// answer. Only needed for things whose RewardKind has no function `give`; amounts such as gold are added without it.
struct MadeReward : Registered<MadeReward> {
    using Make = void (*)(UserDataManagerStandalone& player, const RewardInfo& line, RewardInformation& answer);
    MadeReward(REWARD_TYPE type, Make make) : type(type), make(make) {}

    REWARD_TYPE type;
    Make make;
};

} // namespace game

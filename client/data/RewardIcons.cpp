#include "client/data/GameDataTable.h"
#include "client/data/RewardKind.h"
#include "client/records/RewardInfo.h"

namespace game {

std::string GameDataTable::GetRewardIconPath(REWARD_TYPE reward_type, const std::string& reward_value_0,
                                             const std::string& reward_value_1, bool bMail) const {
    return RewardKind::of(reward_type).Icon({reward_type, reward_value_0, reward_value_1}, bMail);
}

int GameDataTable::GetRewardAmount(REWARD_TYPE reward_type, const std::string& reward_value_0,
                                   const std::string& reward_value_1) const {
    return RewardKind::of(reward_type).Amount({reward_type, reward_value_0, reward_value_1});
}

} // namespace game

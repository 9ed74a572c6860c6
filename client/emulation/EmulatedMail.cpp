#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::UpdateMailInfo() {
    return NotEmulated("UpdateMailInfo");
}

Task<> UserDataManagerStandalone::ReadMail(int64_t mailID) {
    return NotEmulated("ReadMail");
}

Task<> UserDataManagerStandalone::GetMailReward(int64_t mailID,
                                                Callback<Shared<RewardInformation>> rewardInfo,
                                                std::optional<std::vector<std::string>> optional_value) {
    return NotEmulated("GetMailReward");
}

Task<> UserDataManagerStandalone::GetMailRewards(std::vector<int64_t> mailIDs,
                                                 Callback<Shared<RewardInformation>> rewardInfo) {
    return NotEmulated("GetMailRewards");
}

Task<> UserDataManagerStandalone::GetFriendshipMailsToAll(
    Callback<bool, Shared<std::vector<int64_t>>, Shared<RewardInformation>> rewardInfo) {
    return NotEmulated("GetFriendshipMailsToAll");
}

Task<> UserDataManagerStandalone::DeleteMail(int64_t mailID) {
    return NotEmulated("DeleteMail");
}

} // namespace game

#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::UpdateMailInfo() {
    log::error("[UpdateMailInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::ReadMail(int64_t mailID) {
    log::error("[ReadMail] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetMailReward(int64_t mailID, Callback<Shared<RewardInformation>> rewardInfo,
                                             std::optional<std::vector<std::string>> optional_value) {
    log::error("[GetMailReward] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetMailRewards(std::vector<int64_t> mailIDs,
                                              Callback<Shared<RewardInformation>> rewardInfo) {
    log::error("[GetMailRewards] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetFriendshipMailsToAll(
    Callback<bool, Shared<std::vector<int64_t>>, Shared<RewardInformation>> rewardInfo) {
    log::error("[GetFriendshipMailsToAll] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::DeleteMail(int64_t mailID) {
    log::error("[DeleteMail] not built yet");
    co_return;
}

} // namespace game

#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetQuestInfo() {
    log::error("[GetQuestInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetQuestReward(int64_t id, Callback<Shared<RewardInformation>> response) {
    log::error("[GetQuestReward] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetAttendenceInfo() {
    log::error("[GetAttendenceInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetInviteInfo(Callback<Shared<InviteInfo>> onSuccess) {
    log::error("[GetInviteInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::OpenInviteReward(Callback<Shared<InviteInfo>> onSuccess) {
    log::error("[OpenInviteReward] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::InviteKakaoFriend(std::string friend_uuid,
                                                 Callback<Shared<InviteInfo>> onSuccess) {
    log::error("[InviteKakaoFriend] not built yet");
    co_return;
}

} // namespace game

#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetQuestInfo() {
    return NotEmulated("GetQuestInfo");
}

Task<> UserDataManagerStandalone::GetQuestReward(int64_t id, Callback<Shared<RewardInformation>> response) {
    return NotEmulated("GetQuestReward");
}

Task<> UserDataManagerStandalone::GetAttendenceInfo() {
    return NotEmulated("GetAttendenceInfo");
}

Task<> UserDataManagerStandalone::GetInviteInfo(Callback<Shared<InviteInfo>> onSuccess) {
    return NotEmulated("GetInviteInfo");
}

Task<> UserDataManagerStandalone::OpenInviteReward(Callback<Shared<InviteInfo>> onSuccess) {
    return NotEmulated("OpenInviteReward");
}

Task<> UserDataManagerStandalone::InviteKakaoFriend(std::string friend_uuid,
                                                    Callback<Shared<InviteInfo>> onSuccess) {
    return NotEmulated("InviteKakaoFriend");
}

} // namespace game

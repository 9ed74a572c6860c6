#include "client/model/Friends.h"

#include "client/data/Constants.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/UserInfo.h"

namespace game {

std::string whyNotBefriend(const UserDataManager& player) {
    return player.friendInfos && player.friendInfos->size() + 1 > Constants::MAX_FRIENDS ? "MY_FRIEND_OVERFLOW" : "";
}

std::string whyNotSendHeart(const UserDataManager& player) {
    const int after = player.userinfo->friendshipScore + Constants::USER_SEND_FRIENDSHIPSCORE;
    return after > Constants::USER_FRIENDSHIPSCORE_MAX ? "Text_SendFail_Friendship" : "";
}

Task<> knowFriends() {
    auto& player = user();
    if (!player.friendInfos) co_await player.social().GetGameFriendList();
}

bool isFriend(const UserDataManager& player, int64_t pzguid) {
    return player.friendInfos && player.friendInfos->contains(pzguid);
}

} // namespace game

#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetRecommendFriendList(
    Callback<ListOf<FriendInformation>> responseSuccess) {
    return NotEmulated("GetRecommendFriendList");
}

Task<> UserDataManagerStandalone::GetGameFriendList() {
    return NotEmulated("GetGameFriendList");
}

Task<> UserDataManagerStandalone::RequestAddFriend(int64_t targetPZGUID, Callback<bool> response) {
    return NotEmulated("RequestAddFriend");
}

Task<> UserDataManagerStandalone::GetAddAwaitingList(Callback<ListOf<FriendInformation>> response) {
    return NotEmulated("GetAddAwaitingList");
}

Task<> UserDataManagerStandalone::GetRequestAddFriendList(Callback<ListOf<FriendInformation>> response) {
    return NotEmulated("GetRequestAddFriendList");
}

Task<> UserDataManagerStandalone::AnswerToFriendAddRequest(bool answer, int64_t targetPZGUID,
                                                           Callback<bool, std::string> response) {
    return NotEmulated("AnswerToFriendAddRequest");
}

Task<> UserDataManagerStandalone::CancelAddRequest(int64_t targetPZGUID) {
    return NotEmulated("CancelAddRequest");
}

Task<> UserDataManagerStandalone::DeleteFriend(int64_t targetPZGUID, Callback<bool> response) {
    return NotEmulated("DeleteFriend");
}

Task<> UserDataManagerStandalone::SendFriendshipMailTo(int64_t targetPZGUID, Callback<bool> response) {
    return NotEmulated("SendFriendshipMailTo");
}

Task<> UserDataManagerStandalone::SendFriendshipMailsToAll(Callback<Shared<std::vector<int64_t>>> response) {
    return NotEmulated("SendFriendshipMailsToAll");
}

Task<> UserDataManagerStandalone::UseFriendLeader(int64_t friendPZGUID, Callback<bool> response) {
    return NotEmulated("UseFriendLeader");
}

Task<> UserDataManagerStandalone::SearchFriend(std::string nickname,
                                               Callback<Shared<FriendInformation>> response) {
    return NotEmulated("SearchFriend");
}

} // namespace game

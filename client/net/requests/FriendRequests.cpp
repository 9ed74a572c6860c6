#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetRecommendFriendList(Callback<ListOf<FriendInformation>> responseSuccess) {
    log::error("[GetRecommendFriendList] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGameFriendList() {
    log::error("[GetGameFriendList] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RequestAddFriend(int64_t targetPZGUID, Callback<bool> response) {
    log::error("[RequestAddFriend] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetAddAwaitingList(Callback<ListOf<FriendInformation>> response) {
    log::error("[GetAddAwaitingList] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetRequestAddFriendList(Callback<ListOf<FriendInformation>> response) {
    log::error("[GetRequestAddFriendList] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::AnswerToFriendAddRequest(bool answer, int64_t targetPZGUID,
                                                        Callback<bool, std::string> response) {
    log::error("[AnswerToFriendAddRequest] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::CancelAddRequest(int64_t targetPZGUID) {
    log::error("[CancelAddRequest] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::DeleteFriend(int64_t targetPZGUID, Callback<bool> response) {
    log::error("[DeleteFriend] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SendFriendshipMailTo(int64_t targetPZGUID, Callback<bool> response) {
    log::error("[SendFriendshipMailTo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SendFriendshipMailsToAll(Callback<Shared<std::vector<int64_t>>> response) {
    log::error("[SendFriendshipMailsToAll] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::UseFriendLeader(int64_t friendPZGUID, Callback<bool> response) {
    log::error("[UseFriendLeader] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SearchFriend(std::string nickname,
                                            Callback<Shared<FriendInformation>> response) {
    log::error("[SearchFriend] not built yet");
    co_return;
}

} // namespace game

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"

namespace game {

Request<ListOf<FriendInformation>> UserDataManagerStandalone::GetRecommendFriendList(
    Callback<ListOf<FriendInformation>> responseSuccess) {
    co_await NotEmulated("GetRecommendFriendList");
}

Request<> UserDataManagerStandalone::GetGameFriendList() { co_await NotEmulated("GetGameFriendList"); }

Request<bool> UserDataManagerStandalone::RequestAddFriend(int64_t targetPZGUID, Callback<bool> response) {
    co_await NotEmulated("RequestAddFriend");
}

static Shared<FriendInformation> newPlayer(int64_t pzguid, std::string kId, std::string name, int level) {
    auto player = make<FriendInformation>();
    player->pzguid = pzguid;
    player->kId = std::move(kId);
    player->name = std::move(name);
    player->level = level;
    player->leaderInfo = make<CharacterInformationFriend>();
    player->leaderInfo->vnum = 28200;
    player->leaderInfo->level = 21;
    player->leaderInfo->star_rate = 3;
    return player;
}

Request<ListOf<FriendInformation>> UserDataManagerStandalone::GetAddAwaitingList(
    Callback<ListOf<FriendInformation>> response) {
    co_await WaitForRandom();
    if (!awaitingDict) {
        awaitingDict = make<OrderedMap<int64_t, Shared<FriendInformation>>>();
        for (auto& player : {newPlayer(1111, "1000", "AddAwaiting1", 10), newPlayer(2222, "2000", "AddAwaiting2", 15),
                             newPlayer(3333, "3000", "AddAwaiting3", 32), newPlayer(4444, "4000", "AddAwaiting4", 43),
                             newPlayer(5555, "5000", "AddAwaiting5", 13), newPlayer(6666, "6000", "AddAwaiting6", 5)})
            awaitingDict->set(player->pzguid, player);
    }
    auto waiting = make<std::vector<Shared<FriendInformation>>>();
    for (auto& [id, player] : *awaitingDict) waiting->push_back(player);
    response(waiting);
}

Request<ListOf<FriendInformation>> UserDataManagerStandalone::GetRequestAddFriendList(
    Callback<ListOf<FriendInformation>> response) {
    co_await NotEmulated("GetRequestAddFriendList");
}

Request<bool, std::string> UserDataManagerStandalone::AnswerToFriendAddRequest(bool answer, int64_t targetPZGUID,
                                                                               Callback<bool, std::string> response) {
    co_await NotEmulated("AnswerToFriendAddRequest");
}

Request<> UserDataManagerStandalone::CancelAddRequest(int64_t targetPZGUID) {
    co_await NotEmulated("CancelAddRequest");
}

Request<bool> UserDataManagerStandalone::DeleteFriend(int64_t targetPZGUID, Callback<bool> response) {
    co_await NotEmulated("DeleteFriend");
}

Request<bool> UserDataManagerStandalone::SendFriendshipMailTo(int64_t targetPZGUID, Callback<bool> response) {
    co_await NotEmulated("SendFriendshipMailTo");
}

Request<Shared<std::vector<int64_t>>> UserDataManagerStandalone::SendFriendshipMailsToAll(
    Callback<Shared<std::vector<int64_t>>> response) {
    co_await NotEmulated("SendFriendshipMailsToAll");
}

Request<bool> UserDataManagerStandalone::UseFriendLeader(int64_t friendPZGUID, Callback<bool> response) {
    co_await NotEmulated("UseFriendLeader");
}

Request<Shared<FriendInformation>> UserDataManagerStandalone::SearchFriend(
    std::string nickname, Callback<Shared<FriendInformation>> response) {
    co_await NotEmulated("SearchFriend");
}

} // namespace game

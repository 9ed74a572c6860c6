#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetRecommendFriendList(Callback<ListOf<FriendInformation>> responseSuccess) {
    return NotEmulated("GetRecommendFriendList");
}

Task<> UserDataManagerStandalone::GetGameFriendList() { return NotEmulated("GetGameFriendList"); }

Task<> UserDataManagerStandalone::RequestAddFriend(int64_t targetPZGUID, Callback<bool> response) {
    return NotEmulated("RequestAddFriend");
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

Task<> UserDataManagerStandalone::GetAddAwaitingList(Callback<ListOf<FriendInformation>> response) {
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

Task<> UserDataManagerStandalone::GetRequestAddFriendList(Callback<ListOf<FriendInformation>> response) {
    return NotEmulated("GetRequestAddFriendList");
}

Task<> UserDataManagerStandalone::AnswerToFriendAddRequest(bool answer, int64_t targetPZGUID,
                                                           Callback<bool, std::string> response) {
    return NotEmulated("AnswerToFriendAddRequest");
}

Task<> UserDataManagerStandalone::CancelAddRequest(int64_t targetPZGUID) { return NotEmulated("CancelAddRequest"); }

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

Task<> UserDataManagerStandalone::SearchFriend(std::string nickname, Callback<Shared<FriendInformation>> response) {
    return NotEmulated("SearchFriend");
}

} // namespace game

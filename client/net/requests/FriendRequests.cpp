// Friends, friend requests and the daily friendship points.
#include <algorithm>

#include "client/data/Constants.h"
#include "client/net/Ask.h"
#include "client/net/Owned.h"
#include "client/net/requests/NetworkSocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"

namespace game {
namespace {

struct RecommendFriendResult : DefaultResult {
    std::vector<Shared<FriendInformation>> recommendedFriendList;
};
struct CurrentFriendResult : DefaultResult {
    std::vector<Shared<FriendInformation>> friendList;
};
struct AddFriendResult : DefaultResult {
    std::string status;
};
struct FriendListResult : DefaultResult {
    std::vector<Shared<FriendInformation>> friendList;
};
struct ServerWord {
    std::string result;
};
struct AnswerFriendResult : DefaultResult {
    Shared<ServerWord> answerfriendresult;
};
struct DeleteFriendResult : DefaultResult {
    Shared<ServerWord> deletefriendresult;
};
struct SendFriendshipResult : DefaultResult {
    int friendshipScore = 0;
};
struct SendFriendshipToAllResult : DefaultResult {
    std::vector<int64_t> targets;
    int friendshipScore = 0;
};
struct SearchFriendResult : DefaultResult {
    Shared<FriendInformation> search_result;
};

using Friends = std::vector<Shared<FriendInformation>>;

// Keeps only the looks of each player's leader hero: the lists of friend requests show nothing else of him.
ListOf<FriendInformation> withLooksOnly(const Friends& players) {
    for (auto& player : players) {
        const auto leader = player->leaderInfo;
        if (!leader) continue;
        auto looks = make<CharacterInformationFriend>();
        looks->vnum = leader->vnum;
        looks->cnum = leader->cnum;
        looks->bHideCostume = leader->bHideCostume;
        player->leaderInfo = looks;
    }
    return make<Friends>(players);
}

} // namespace

Request<> NetworkSocialRequests::GetGameFriendList() {
    auto answer = co_await Ask<CurrentFriendResult>(NetworkForm("requestCurrentFriend"));
    if (!answer->r) co_return Refused(*answer);
    if (!friendInfos) friendInfos = make<OrderedMap<int64_t, Shared<FriendInformation>>>();
    friendInfos->clear();
    for (auto& player : answer->friendList) {
        friendInfos->set(player->pzguid, player);
        if (player->leaderInfo) player->leaderInfo->owner = player->pzguid;
    }
}

// ---- Finding friends ----

Request<ListOf<FriendInformation>> NetworkSocialRequests::GetRecommendFriendList(
    Callback<ListOf<FriendInformation>> responseSuccess) {
    auto answer = co_await Ask<RecommendFriendResult>(NetworkForm("requestRecommendedFriend"));
    if (!answer->r) {
        Refused(*answer);
        co_return responseSuccess(nullptr);
    }
    auto proposed = make<Friends>(answer->recommendedFriendList);
    std::erase_if(*proposed, [&](const Shared<FriendInformation>& player) {
        auto& leader = player->leaderInfo;
        return player->pzguid == userinfo->pzguid || !leader || leader->vnum == 0 || leader->star_rate == 0 ||
               leader->level == 0 || (friendInfos && friendInfos->contains(player->pzguid));
    });
    responseSuccess(proposed);
}

Request<Shared<FriendInformation>> NetworkSocialRequests::SearchFriend(std::string nickname,
                                                                       Callback<Shared<FriendInformation>> response) {
    NetworkForm form("searchFriend");
    form.AddField("name", nickname);
    auto answer = co_await Ask<SearchFriendResult>(form);
    if (!answer->r) {
        Refused(*answer);
        co_return response(nullptr);
    }
    response(answer->search_result);
}

// Returns one entry for each of these ids of the social platform; null for people who do not play the game.
Request<ListOf<FriendInformation>> NetworkSocialRequests::GetFriendByKIDs(
    std::vector<std::string> KIDs, Callback<ListOf<FriendInformation>> response) {
    NetworkForm form("getFriendByKIDs");
    form.AddField("KIDs[]", KIDs);
    auto answer = co_await Ask<FriendListResult>(form);
    if (!answer->r) co_return response(nullptr);
    for (auto& player : answer->friendList) {
        if (!player->leaderInfo) continue;
        auto looks = make<CharacterInformationFriend>();
        looks->vnum = player->leaderInfo->vnum;
        player->leaderInfo = looks;
    }
    auto found = make<Friends>();
    for (auto& id : KIDs) {
        auto at = std::find_if(answer->friendList.begin(), answer->friendList.end(),
                               [&](auto& player) { return player->kId == id; });
        found->push_back(at == answer->friendList.end() ? nullptr : *at);
    }
    response(found);
}

// ---- Adding and removing friends ----

Request<bool> NetworkSocialRequests::RequestAddFriend(int64_t targetPZGUID, Callback<bool> response) {
    NetworkForm form("addgamefriend");
    form.AddField("target_nid", targetPZGUID);
    auto answer = co_await Ask<AddFriendResult>(form);
    if (!answer->r) {
        Refused(*answer);
        co_await TellPlayer(answer->e, 15000, "Text_OK");
        co_return response(false);
    }
    log::info("{0}", answer->status);
    response(true);
}

Task<> UserDataManagerNetwork::RequestAddFriendForChat(int64_t targetPZGUID, Callback<bool> response) {
    NetworkForm form("addgamefriend");
    form.AddField("target_nid", targetPZGUID);
    auto answer = co_await Ask<AddFriendResult>(form);
    if (!answer->r) {
        Refused(*answer);
        MessageBox::Tell(answer->e, "Text_OK", 150010);
        co_return response(false);
    }
    log::info("{0}", answer->status);
    response(true);
}

// Returns the players who want to become friends of this player.
Request<ListOf<FriendInformation>> NetworkSocialRequests::GetAddAwaitingList(
    Callback<ListOf<FriendInformation>> response) {
    auto answer = co_await Ask<FriendListResult>(NetworkForm("requestAwaitingAnswerFriend"));
    if (!answer->r) co_return Refused(*answer);
    response(withLooksOnly(answer->friendList));
}

// Returns the players whom this player has asked to become friends.
Request<ListOf<FriendInformation>> NetworkSocialRequests::GetRequestAddFriendList(
    Callback<ListOf<FriendInformation>> response) {
    auto answer = co_await Ask<FriendListResult>(NetworkForm("getRequestAddFriendList"));
    if (!answer->r) {
        Refused(*answer);
        co_return response(nullptr);
    }
    response(withLooksOnly(answer->friendList));
}

Request<bool, std::string> NetworkSocialRequests::AnswerToFriendAddRequest(bool answer, int64_t targetPZGUID,
                                                                           Callback<bool, std::string> response) {
    NetworkForm form("answergamefriend");
    form.AddField("target_nid", targetPZGUID);
    form.AddField("answer", answer ? "o" : "x");
    auto result = co_await Ask<AnswerFriendResult>(form);
    if (result->r) {
        if (auto& word = result->answerfriendresult) log::info("{0}", word->result);
    } else {
        Refused(*result);
        MessageBox::Tell(result->e, "Text_OK", 15000);
    }
    response(result->r, result->e);
}

Request<> NetworkSocialRequests::CancelAddRequest(int64_t targetPZGUID) {
    NetworkForm form("cancelRequestAddFriend");
    form.AddField("target_nid", targetPZGUID);
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) Refused(*answer);
}

Request<bool> NetworkSocialRequests::DeleteFriend(int64_t targetPZGUID, Callback<bool> response) {
    NetworkForm form("deletegamefriend");
    form.AddField("target_nid", targetPZGUID);
    auto answer = co_await Ask<DeleteFriendResult>(form);
    if (!answer->r) {
        co_await TellPlayer(answer->e, 10000, "Text_OK");
        co_return response(false);
    }
    if (auto& word = answer->deletefriendresult) log::info("{0}", word->result);
    response(true);
}

// ---- Friendship points and borrowed leaders ----

static DateTime tomorrow() { return UserDataManager::Now().addDays(1).date(); }

Request<bool> NetworkSocialRequests::SendFriendshipMailTo(int64_t targetPZGUID, Callback<bool> response) {
    NetworkForm form("sendFriendShipMail");
    form.AddField("to", targetPZGUID);
    auto answer = co_await Ask<SendFriendshipResult>(form);
    if (!answer->r) {
        co_await TellPlayer(answer->e, 10000, "Text_OK");
        Refused(*answer);
        co_return response(false);
    }
    userinfo->friendshipScore = answer->friendshipScore;
    if (auto receiver = findOwned(friendInfos, targetPZGUID)) receiver->nextFriendshipSendableDate = tomorrow();
    response(true);
}

Request<Shared<std::vector<int64_t>>> NetworkSocialRequests::SendFriendshipMailsToAll(
    Callback<Shared<std::vector<int64_t>>> response) {
    auto answer = co_await Ask<SendFriendshipToAllResult>(NetworkForm("sendFriendshipMailsToAll"));
    if (!answer->r) {
        co_await TellPlayer(answer->e, 16000, "Text_OK");
        Refused(*answer);
        co_return response(nullptr);
    }
    userinfo->friendshipScore = answer->friendshipScore;
    for (int64_t target : answer->targets)
        if (auto* receiver = friendInfos ? friendInfos->find(target) : nullptr)
            (*receiver)->nextFriendshipSendableDate = tomorrow();
    response(make<std::vector<int64_t>>(answer->targets));
}

Request<bool> NetworkSocialRequests::UseFriendLeader(int64_t friendPZGUID, Callback<bool> response) {
    NetworkForm form("useFriendLeader");
    form.AddField("friend", friendPZGUID);
    auto answer = co_await Ask<DefaultResult>(form);
    if (!answer->r) Refused(*answer);
    else if (auto lender = findOwned(friendInfos, friendPZGUID))
        lender->nextFriendUsableDate = Now().addHours(Constants::FRIEND_HERO_REST_H);
    response(answer->r);
}

RECORD_FROM(RecommendFriendResult, DefaultResult) { FIELDS(recommendedFriendList); }
RECORD_FROM(CurrentFriendResult, DefaultResult) { FIELDS(friendList); }
RECORD_FROM(AddFriendResult, DefaultResult) { FIELDS(status); }
RECORD_FROM(FriendListResult, DefaultResult) { FIELDS(friendList); }
RECORD(ServerWord) { FIELDS(result); }
RECORD_FROM(AnswerFriendResult, DefaultResult) { FIELDS(answerfriendresult); }
RECORD_FROM(DeleteFriendResult, DefaultResult) { FIELDS(deletefriendresult); }
RECORD_FROM(SendFriendshipResult, DefaultResult) { FIELDS(friendshipScore); }
RECORD_FROM(SendFriendshipToAllResult, DefaultResult) { FIELDS(targets, friendshipScore); }
RECORD_FROM(SearchFriendResult, DefaultResult) { FIELDS(search_result); }

} // namespace game

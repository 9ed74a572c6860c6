// Friends in a game without a server. Every made-up player whom the player meets can become a friend.
#include <algorithm>
#include <iterator>
#include <map>
#include <tuple>

#include "client/data/Constants.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/GeneratedPlayers.h"
#include "client/emulation/GuildWork.h"
#include "client/emulation/LaterAnswer.h"
#include "client/emulation/Refusal.h"
#include "client/emulation/Translation.h"
#include "client/emulation/requests/EmulatedSocialRequests.h"
#include "client/model/FriendOrder.h"
#include "client/model/Friends.h"
#include "client/model/Money.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/UserInfo.h"
#include "engine/base/Random.h"
#include "engine/draw/PlainText.h"
#include "engine/widgets/Localization.h"

namespace game {
namespace {

using Players = OrderedMap<int64_t, Shared<FriendInformation>>;

constexpr int64_t lastFriend = 9998, friendCount = 50;
constexpr int64_t firstProposed = 1'000'000; // recommended friends have account numbers above this
constexpr int firstFriendName = 7; // names 1 to 6 belong to players who ask the player for his friendship

Shared<FriendInformation> newFriend(int64_t pzguid) {
    const auto number = static_cast<int>(lastFriend - pzguid);
    auto player = newPlayer(pzguid, std::to_string(pzguid), friendName(firstFriendName + number), 24 + number * 5 % 11,
                            leaderKindOf(pzguid));
    player->leaderInfo->id = player->leaderInfo->owner = pzguid;
    player->leaderInfo->level = 30;
    player->nextFriendshipSendableDate = DateTime(2015, 8, 10); // in the past: the first heart can be sent at once
    player->nextFriendUsableDate = UserDataManager::Now();
    return player;
}

// Makes up a player who is no friend yet. `leader` is the number (vnum) of the hero whom he shows to others; 0: any.
Shared<FriendInformation> stranger(const Beginning& beginning, int64_t pzguid, std::string kId, std::string name,
                                   int level = 22, int leader = 0) {
    if (leader == 0) leader = leaderKindOf(pzguid, beginning.HasPast() ? 6 : 3);
    auto player = newPlayer(pzguid, std::move(kId), std::move(name), level, leader);
    beginning.MeasureFriend(*player);
    return player;
}

// Updates when each player was last online, and his level.
void updatePlayers(const Beginning& beginning, const Players& players) {
    for (auto& [id, player] : players) {
        player->lastPlayTime = lastSeen(id, UserDataManager::Now());
        beginning.MeasureFriend(*player);
    }
}

ListOf<FriendInformation> listOf(const Beginning& beginning, const Players& players) {
    updatePlayers(beginning, players);
    auto list = make<std::vector<Shared<FriendInformation>>>();
    for (auto& [id, player] : players) list->push_back(player);
    return list;
}

struct Acquaintances { // lists are null until they are requested
    ById<FriendInformation> recommendFriendDict;
    int lastRecommended = 0; // how many players have been recommended so far
    ById<FriendInformation> requestAddDict; // players who have not answered the player's friend request yet
    std::map<int64_t, LaterAnswer> answers; // by account: answers to the player's friend requests
    std::map<int64_t, LaterAnswer> hearts; // by account: whether and when a friend sends a heart back
    ById<FriendInformation> awaitingDict; // players who ask the player for his friendship
    ById<FriendInformation> foundPlayers; // players found by a search or recommended earlier
    std::vector<Shared<FriendInformation>> acceptedFriends; // the next GetGameFriendList adds them to friendInfos
    Shared<UserDataManager::InviteInfo> testInviteInfo = make<UserDataManager::InviteInfo>();
};

int64_t nextFound(const Acquaintances& met) { return 1234567898765 + static_cast<int64_t>(met.foundPlayers->size()); }

DateTime tomorrow() { return UserDataManager::Today().addDays(1); }

} // namespace

std::vector<ById<FriendInformation>> UserDataManagerStandalone::KnownPlayers() const {
    const Acquaintances& known = State<Acquaintances>();
    return {friendInfos, known.awaitingDict, known.requestAddDict, known.foundPlayers, known.recommendFriendDict};
}

void UserDataManagerStandalone::MakeFriends() {
    if (friendInfos) return;
    friendInfos = make<Players>();
    if (!beginning->HasPast()) return;
    for (int64_t id = lastFriend; id > lastFriend - friendCount; id--) friendInfos->set(id, newFriend(id));
}

Request<> EmulatedSocialRequests::GetGameFriendList() {
    co_await WaitForRandom();
    MakeFriends();
    for (auto& player : std::exchange(State<Acquaintances>().acceptedFriends, {}))
        friendInfos->set(player->pzguid, player);
    updatePlayers(*beginning, *friendInfos);
    for (auto& [id, player] : *friendInfos) {
        if (WasSetBack(player->nextFriendshipSendableDate)) player->nextFriendshipSendableDate = Now();
        if (WasSetBack(player->nextFriendUsableDate)) player->nextFriendUsableDate = Now();
    }
}

// ---- Finding friends ----

// Recommends ten players as friends, different ones at each request.
Request<ListOf<FriendInformation>> EmulatedSocialRequests::GetRecommendFriendList(
    Callback<ListOf<FriendInformation>> responseSuccess) {
    co_await WaitForRandom();
    Acquaintances& met = State<Acquaintances>();
    if (!met.recommendFriendDict) met.recommendFriendDict = make<Players>();
    if (!met.foundPlayers) met.foundPlayers = make<Players>();
    // Keeps the players who were recommended before, since the player can still ask them to be friends.
    for (auto& [id, player] : *met.recommendFriendDict) met.foundPlayers->set(id, player);
    met.recommendFriendDict->clear();
    for (int i = 0; i < 10; i++) {
        const int number = ++met.lastRecommended;
        const int64_t name = firstFriendName - 1 + number + (beginning->HasPast() ? friendCount : 0);
        const int64_t id = firstProposed + 100 * number;
        met.recommendFriendDict->set(id, stranger(*beginning, id, std::to_string(id), friendName(name)));
    }
    responseSuccess(listOf(*beginning, *met.recommendFriendDict));
}

// Finds a player by any valid name. If nobody has the name, makes up a player who has it.
Request<Shared<FriendInformation>> EmulatedSocialRequests::SearchFriend(std::string nickname,
                                                                        Callback<Shared<FriendInformation>> response) {
    co_await WaitForRandom();
    if (!isName(nickname)) co_return response(nullptr);
    Acquaintances& met = State<Acquaintances>();
    MakeFriends();
    if (!met.foundPlayers) met.foundPlayers = make<Players>();
    for (auto& players : KnownPlayers())
        if (players)
            for (auto& [id, player] : *players)
                if (player->name == nickname) co_return response(player);
    if (const int64_t id = PlayerNamed(nickname)) co_return response(ProfileOf(id));
    const int64_t id = nextFound(met);
    response(met.foundPlayers->set(id, stranger(*beginning, id, "123321", nickname)));
}

Request<ListOf<FriendInformation>> EmulatedSocialRequests::GetFriendByKIDs(
    std::vector<std::string> KIDs, Callback<ListOf<FriendInformation>> response) {
    co_await WaitForRandom();
    Acquaintances& met = State<Acquaintances>();
    if (!met.foundPlayers) met.foundPlayers = make<Players>();
    auto players = make<std::vector<Shared<FriendInformation>>>();
    for (auto& kId : KIDs) {
        const auto known = std::ranges::find(*met.foundPlayers, kId, [](auto& entry) { return entry.second->kId; });
        if (known != met.foundPlayers->end()) {
            players->push_back(known->second);
            continue;
        }
        const int64_t id = nextFound(met);
        players->push_back(
            met.foundPlayers->set(id, stranger(*beginning, id, kId,
                                               "KakaoFriend" + std::to_string(met.foundPlayers->size() + 1))));
    }
    response(players);
    co_await nextFrame();
}

// ---- Becoming friends ----

// Called in each frame: handles answers to friend requests, and hearts that friends send back. If somebody accepts
// while the player's list of friends is full, the answer waits.
void UserDataManagerStandalone::HearAskedFriends() {
    if (!HasState<Acquaintances>()) return;
    Acquaintances& met = State<Acquaintances>();
    std::erase_if(met.answers, [&](auto& asked) {
        const auto& [pzguid, answer] = asked;
        if (!answer.HasCome() || (answer.isYes && !whyNotBefriend(*this).empty())) return false;
        const auto other = met.requestAddDict->at(pzguid);
        met.requestAddDict->remove(pzguid);
        if (answer.isYes) friendInfos->set(pzguid, other);
        SendLetter(*other, answer.isYes ? "Text_Mail_Befriended" : "Text_Mail_NotBefriended");
        return true;
    });
    std::erase_if(met.hearts, [&](auto& sent) {
        const auto& [pzguid, answer] = sent;
        if (!answer.HasCome()) return false;
        const auto other = friendInfos->valueOr(pzguid, nullptr);
        if (!other || !answer.isYes) return true;
        const auto heart = CreateFriendshipMail();
        heart->title = "TEXT_FRIENDSHIP_MAIL";
        heart->rewards->front()->value0 = std::to_string(Constants::USER_GET_FRIENDSHIPSCORE);
        heart->sender_nickname = other->name;
        std::tie(heart->leader_vnum, heart->leader_cnum) = lookOf(other->leaderInfo.get());
        Receive(heart);
        return true;
    });
}

// Asks another player to become a friend. Any player whose profile was shown can be asked, for example an opponent in
// the arena. About half of them accept at once.
Request<bool> EmulatedSocialRequests::RequestAddFriend(int64_t targetPZGUID, Callback<bool> response) {
    co_await WaitForRandom();
    Acquaintances& met = State<Acquaintances>();
    MakeFriends();
    if (!met.requestAddDict) met.requestAddDict = make<Players>();
    const bool isKnown = isFriend(*this, targetPZGUID) || targetPZGUID == userinfo->pzguid;
    const char* known = isKnown                                      ? "Text_Friend_Already"
                        : met.requestAddDict->contains(targetPZGUID) ? "Text_Friend_AlreadyAsked"
                                                                     : "";
    if (isRefused(*known ? known : whyNotBefriend(*this))) co_return response(false);

    Shared<FriendInformation> player;
    for (auto& players : {met.recommendFriendDict, met.foundPlayers, met.awaitingDict})
        if (players && !player) player = players->valueOr(targetPZGUID, nullptr);
    if (!player) player = ProfileOf(targetPZGUID);
    if (met.recommendFriendDict) met.recommendFriendDict->remove(targetPZGUID);
    const bool hasAskedToo = met.awaitingDict && met.awaitingDict->remove(targetPZGUID);
    const bool acceptsAtOnce = gameRandom().range(0, 100) > 50 || hasAskedToo;
    (acceptsAtOnce ? friendInfos : met.requestAddDict)->set(targetPZGUID, player);
    if (!acceptsAtOnce) met.answers.emplace(targetPZGUID, LaterAnswer(targetPZGUID, Now()));
    response(true);
}

Request<ListOf<FriendInformation>> EmulatedSocialRequests::GetAddAwaitingList(
    Callback<ListOf<FriendInformation>> response) {
    co_await WaitForRandom();
    Acquaintances& met = State<Acquaintances>();
    if (!met.awaitingDict) {
        met.awaitingDict = make<Players>();
        struct {
            int64_t pzguid;
            const char* kId;
            int name, level;
        } static constexpr players[] = {{1111, "1000", 1, 10}, {2222, "2000", 2, 15}, {3333, "3000", 3, 32},
                                        {4444, "4000", 4, 43}, {5555, "5000", 5, 13}, {6666, "6000", 6, 5}};
        for (auto& [pzguid, kId, name, level] : players)
            met.awaitingDict->set(pzguid, stranger(*beginning, pzguid, kId, friendName(name), level));
    }
    hasNewFriendEvent = !met.awaitingDict->empty();
    response(listOf(*beginning, *met.awaitingDict));
}

Request<ListOf<FriendInformation>> EmulatedSocialRequests::GetRequestAddFriendList(
    Callback<ListOf<FriendInformation>> response) {
    co_await WaitForRandom();
    Acquaintances& met = State<Acquaintances>();
    if (!met.requestAddDict) met.requestAddDict = make<Players>();
    response(listOf(*beginning, *met.requestAddDict));
}

// Whether another player can accept one more friend. One player in ten has a full list half of the time.
static bool hasRoomForFriends(int64_t pzguid) { return pzguid % 10 != 5 || gameRandom().chance(0.5f); }

// An accepted player appears in the list of friends after the next GetGameFriendList.
Request<bool, std::string> EmulatedSocialRequests::AnswerToFriendAddRequest(bool answer, int64_t targetPZGUID,
                                                                            Callback<bool, std::string> response) {
    co_await WaitForRandom();
    Acquaintances& met = State<Acquaintances>();
    const auto player = met.awaitingDict ? met.awaitingDict->valueOr(targetPZGUID, nullptr) : nullptr;
    std::string why = answer ? whyNotBefriend(*this) : "";
    if (answer && why.empty() && player && !hasRoomForFriends(targetPZGUID))
        why = localized("Text_Friend_ListFull", withoutCodes(player->name));
    if (isRefused(why)) co_return response(false, "UNKNOWN_ERROR");
    if (player) met.awaitingDict->remove(targetPZGUID);
    if (answer) {
        if (!player) co_return;
        met.acceptedFriends.push_back(player);
    }
    response(true, "");
}

Request<> EmulatedSocialRequests::CancelAddRequest(int64_t targetPZGUID) {
    co_await WaitForRandom();
    Acquaintances& met = State<Acquaintances>();
    if (met.requestAddDict) met.requestAddDict->remove(targetPZGUID);
    met.answers.erase(targetPZGUID);
}

Request<bool> EmulatedSocialRequests::DeleteFriend(int64_t targetPZGUID, Callback<bool> response) {
    co_await nextFrame();
    Acquaintances& met = State<Acquaintances>();
    std::erase_if(met.acceptedFriends, [&](auto& player) { return player->pzguid == targetPZGUID; });
    if (friendInfos) friendInfos->remove(targetPZGUID);
    response(true);
}

// ---- Friendship points: each friend gets one heart a day, and most friends send one back ----

static void sendHeart(UserDataManagerStandalone& player, FriendInformation& to) {
    to.nextFriendshipSendableDate = tomorrow();
    give(player, REWARD_TYPE::FRIENDSHIP, Constants::USER_SEND_FRIENDSHIPSCORE);
    player.State<Acquaintances>().hearts.insert_or_assign(to.pzguid, LaterAnswer(to.pzguid, UserDataManager::Now()));
}

Request<bool> EmulatedSocialRequests::SendFriendshipMailTo(int64_t targetPZGUID, Callback<bool> response) {
    co_await WaitForRandom();
    MakeFriends();
    const auto player = friendInfos->valueOr(targetPZGUID, nullptr);
    const std::string why = !player                                      ? "Error_ERR_FAILED_TO_GET_USER_INFO"
                            : player->nextFriendshipSendableDate > Now() ? "Text_Friend_HeartSent"
                                                                         : whyNotSendHeart(*this);
    if (isRefused(why)) co_return response(false);
    sendHeart(*this, *player);
    CountQuests(QUEST_TYPE::SEND_HEART);
    response(true);
}

Request<Shared<std::vector<int64_t>>> EmulatedSocialRequests::SendFriendshipMailsToAll(
    Callback<Shared<std::vector<int64_t>>> response) {
    co_await WaitForRandom();
    MakeFriends();
    auto served = make<std::vector<int64_t>>();
    auto friends = *listOf(*beginning, *friendInfos);
    // The order matters: if the player's friendship points reach their limit, the remaining friends get no heart.
    FriendOrder::Stored().Sort(friends);
    for (auto& player : friends) {
        if (!whyNotSendHeart(*this).empty()) break;
        if (player->nextFriendshipSendableDate > Now()) continue;
        sendHeart(*this, *player);
        served->push_back(player->pzguid);
    }
    if (served->empty()) {
        const std::string why = whyNotSendHeart(*this);
        isRefused(why.empty() ? "Text_Friend_HeartsSent" : why);
    }
    CountQuests(QUEST_TYPE::SEND_HEART, static_cast<int>(served->size()));
    response(served);
}

// ---- The heroes of a friend ----

Request<bool> EmulatedSocialRequests::UseFriendLeader(int64_t friendPZGUID, Callback<bool> response) {
    co_await WaitForRandom();
    if (isFriend(*this, friendPZGUID))
        friendInfos->at(friendPZGUID)->nextFriendUsableDate = Now().addHours(Constants::FRIEND_HERO_REST_H);
    CountQuests(QUEST_TYPE::USED_FRIEND);
    response(true);
}

Request<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> EmulatedSocialRequests::
    GetFriendLeaderInfo(
        int64_t friend_pzguid,
        Callback<Shared<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>> response) {
    co_await WaitForRandom();
    const auto champion = ProfileOf(friend_pzguid)->leaderInfo;
    const auto hero = CreateCharacter(champion->vnum, champion->star_rate, champion->level);
    auto leader = leaderOf(friend_pzguid, *hero);
    leader->id = friend_pzguid;
    response(leader, make<OrderedMap<int64_t, Shared<NewItemInformation>>>(),
             make<OrderedMap<int64_t, Shared<RuneInformation>>>());
}

Request<ById<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>, Shared<PartyInformation>>
EmulatedSocialRequests::GetFriendPartyInformation(
    int64_t targetPZGUID,
    Callback<ById<CharacterInformation>, ById<NewItemInformation>, ById<RuneInformation>, Shared<PartyInformation>>
        response) {
    co_await WaitForRandom();
    auto hero = [](int vnum) {
        auto one = make<CharacterInformation>();
        one->vnum = vnum;
        one->star_rate = 4;
        one->level = 30;
        return one;
    };
    auto party =
        make<PartyInformation>(PartyInformation{1, hero(29500), hero(30100), hero(31300), hero(32500), hero(32500)});
    response(charInfo, newItemInfo, runeInfo, party);
}

// ---- Invitations ----

Request<Shared<UserDataManager::InviteInfo>> EmulatedSocialRequests::InviteKakaoFriend(
    std::string friend_uuid, Callback<Shared<InviteInfo>> onSuccess) {
    co_await WaitForRandom();
    constexpr int thanks = 5;
    if (isRefused(whyNotCarry(*this, REWARD_TYPE::KEY, thanks))) co_return;
    give(*this, REWARD_TYPE::KEY, thanks);
    const Shared<InviteInfo>& invitations = State<Acquaintances>().testInviteInfo;
    invitations->totalCount++;
    onSuccess(invitations);
    co_await nextFrame();
}

Request<Shared<UserDataManager::InviteInfo>> EmulatedSocialRequests::GetInviteInfo(
    Callback<Shared<InviteInfo>> onSuccess) {
    co_await WaitForRandom();
    onSuccess(make<InviteInfo>(*State<Acquaintances>().testInviteInfo));
    co_await nextFrame();
}

Request<Shared<UserDataManager::InviteInfo>> EmulatedSocialRequests::OpenInviteReward(
    Callback<Shared<InviteInfo>> onSuccess) {
    co_await WaitForRandom();
    InviteInfo& invitations = *State<Acquaintances>().testInviteInfo;
    int& taken = invitations.rewardCount;
    const bool isReached =
        taken < static_cast<int>(std::size(invitationSteps)) && invitations.totalCount >= invitationSteps[taken];
    if (isRefused(isReached ? "" : "Text_Friend_InviteMore")) co_return;
    taken++;
    SendMail("Text_Mail_Invitation", {{REWARD_TYPE::CASH, std::to_string(50 * taken)}});
    onSuccess(make<InviteInfo>(*State<Acquaintances>().testInviteInfo));
    co_await nextFrame();
}

static const Translated friends([](UserDataManagerStandalone& player, const Translation& translate) {
    for (auto& players : player.KnownPlayers())
        if (players)
            for (auto& [id, one] : *players) translateCard(*one, translate);
});

} // namespace game

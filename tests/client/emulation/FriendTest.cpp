// Friends and invitations without a server.
#include <gtest/gtest.h>

#include "client/model/Mails.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"
#include "client/records/SocialRecords.h"
#include "client/ui/MessageBox.h"
#include "engine/widgets/Localization.h"
#include "tests/client/emulation/Emulation.h"
#include "tests/client/net/OtherPlayers.h"

using namespace game;

namespace {

struct EmulatedFriends : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;
    BoxScript boxes;

    static std::vector<int64_t> idsOf(const ListOf<FriendInformation>& players) {
        std::vector<int64_t> ids;
        for (auto& one : *players) ids.push_back(one->pzguid);
        return ids;
    }
};

} // namespace

TEST_F(EmulatedFriends, AreMadeAsWithAServer) {
    EXPECT_TRUE(device.run(makeFriends(player)));
    EXPECT_EQ(device.complaints(), "");
}

TEST_F(EmulatedFriends, RecommendedPlayersBecomeFriendsOrWait) {
    auto nameOf = [&](int64_t id) { return std::get<0>(device.ask(player.social().GetUserInfo(id)))->name; };
    const std::string ranked = nameOf(200); // a player in the arena's rankings
    const auto recommended = idsOf(device.ask(player.social().GetRecommendFriendList()));
    EXPECT_EQ(nameOf(200), ranked);
    EXPECT_EQ(recommended.size(), 10);
    for (int64_t id : recommended) EXPECT_TRUE(device.ask(player.social().RequestAddFriend(id)));
    // The next proposals are other players.
    EXPECT_GT(idsOf(device.ask(player.social().GetRecommendFriendList())).front(), recommended.back());

    device.run(player.social().GetGameFriendList());
    const auto waiting = idsOf(device.ask(player.social().GetRequestAddFriendList()));
    EXPECT_TRUE(!waiting.empty() && waiting.size() < 10);
    EXPECT_EQ(player.friendInfos->size() + waiting.size(), 60);
    for (int64_t id : waiting) EXPECT_FALSE(player.friendInfos->contains(id));
    device.run(player.social().CancelAddRequest(waiting.front()));
    EXPECT_EQ(device.ask(player.social().GetRequestAddFriendList())->size(), waiting.size() - 1);
}

TEST_F(EmulatedFriends, AreAskedOnceWhereverThePlayerHasMetThem) {
    const int64_t found = device.ask(player.social().SearchFriend("Ann"))->pzguid, onACard = 77;
    EXPECT_EQ(device.ask(player.social().SearchFriend("Ann"))->pzguid, found);
    EXPECT_NE(device.ask(player.social().SearchFriend("Bea"))->pzguid, found);
    for (int64_t id : {found, onACard}) {
        EXPECT_TRUE(device.ask(player.social().RequestAddFriend(id)));
        EXPECT_FALSE(device.ask(player.social().RequestAddFriend(id)));
    }
    EXPECT_EQ(boxes.shown.size(), 2); // each refusal shows a box
    for (int64_t id = 1000; player.friendInfos->size() < 100; id++)
        player.friendInfos->set(id, make<FriendInformation>());
    EXPECT_FALSE(device.ask(player.social().RequestAddFriend(78)));
    EXPECT_EQ(boxes.shown.back().text, "MY_FRIEND_OVERFLOW");
}

TEST_F(EmulatedFriends, AnswerRequestsWithinMinutes) {
    DateTime::setClock(DateTime(2026, 12, 18, 9, 30)); // at this time, some requests are accepted and others refused
    device.run(player.account().Login("", true, "", {}));
    for (int64_t id : idsOf(device.ask(player.social().GetRecommendFriendList())))
        device.run(player.social().RequestAddFriend(id));
    const auto waiting = idsOf(device.ask(player.social().GetRequestAddFriendList()));
    device.run(player.social().CancelAddRequest(waiting.back())); // a withdrawn request gets no answer
    player.mailInfos->clear();
    DateTime::advanceClock(TimeSpan::minutes(5));
    World::run(1);
    EXPECT_TRUE(device.ask(player.social().GetRequestAddFriendList())->empty());
    const auto friends = std::ranges::count_if(waiting, [&](int64_t id) { return player.friendInfos->contains(id); });
    const auto refusals = std::ranges::count(*player.mailInfos, "Text_Mail_NotBefriended",
                                             [](auto& letter) { return letter.second->title; });
    EXPECT_GT(friends, 0);
    EXPECT_GT(refusals, 0);
    EXPECT_EQ(friends + refusals, std::ssize(waiting) - 1);
    EXPECT_EQ(player.mailInfos->size(), waiting.size() - 1);
}

TEST_F(EmulatedFriends, RequestsOfOthersAreAcceptedUnlessTheyHaveTooManyFriends) {
    auto waiting = [&] { return idsOf(device.ask(player.social().GetAddAwaitingList())); };
    EXPECT_EQ(waiting(), (std::vector<int64_t>{1111, 2222, 3333, 4444, 5555, 6666}));
    EXPECT_TRUE(std::get<0>(device.ask(player.social().AnswerToFriendAddRequest(false, 6666))));
    const std::string popular = device.ask(player.social().GetAddAwaitingList())->back()->name;
    size_t refusals = 0;
    // The player tries again until the popular player has room for another friend.
    for (int attempt = 0; attempt < 20 && !waiting().empty(); attempt++)
        for (int64_t id : waiting()) {
            auto [accepted, error] = device.ask(player.social().AnswerToFriendAddRequest(true, id));
            EXPECT_EQ(error, accepted ? "" : "UNKNOWN_ERROR");
            refusals += !accepted;
        }
    EXPECT_TRUE(waiting().empty());
    ASSERT_EQ(boxes.shown.size(), refusals);
    for (auto& box : boxes.shown) EXPECT_EQ(box.text, localized("Text_Friend_ListFull", popular));
}

TEST_F(EmulatedFriends, GetOneHeartADayUntilThePlayerCanCarryNoMorePoints) {
    player.userinfo->friendshipScore = 950;
    const auto served = device.ask(player.social().SendFriendshipMailsToAll());
    EXPECT_EQ(served->size(), 10);
    EXPECT_EQ(player.userinfo->friendshipScore, 1000);
    EXPECT_EQ(player.friendInfos->at(served->back())->nextFriendshipSendableDate, UserDataManager::Today().addDays(1));
    EXPECT_TRUE(device.ask(player.social().SendFriendshipMailsToAll())->empty());
    std::vector<int> levels; // friends with the highest levels get hearts first
    for (auto& [id, one] : *player.friendInfos) levels.push_back(one->level);
    std::ranges::sort(levels, std::greater());
    for (size_t i = 0; i < served->size(); i++) EXPECT_EQ(player.friendInfos->at(served->at(i))->level, levels[i]) << i;

    const struct {
        int points;
        int64_t to;
        bool isSent;
        int after;
    } cases[] = {{900, 9998, true, 905},
                 {900, 9998, false, 900}, // this friend has already got a heart today
                 {995, 9987, true, 1000},
                 {996, 9976, false, 996},
                 {900, 1, false, 900}}; // a stranger
    for (auto& [points, to, isSent, after] : cases) {
        player.userinfo->friendshipScore = points;
        EXPECT_EQ(device.ask(player.social().SendFriendshipMailTo(to)), isSent) << points << " " << to;
        EXPECT_EQ(player.userinfo->friendshipScore, after);
    }
    EXPECT_EQ(boxes.shown.size(), 4); // each refusal shows a box
}

TEST_F(EmulatedFriends, SendHeartsBack) {
    DateTime::setClock(DateTime(2026, 12, 18, 9, 30));
    device.run(player.account().Login("", true, "", {}));
    player.userinfo->friendshipScore = 0;
    const auto served = device.ask(player.social().SendFriendshipMailsToAll());
    player.mailInfos->clear();
    DateTime::advanceClock(TimeSpan::minutes(5));
    World::run(1);
    EXPECT_GT(player.mailInfos->size(), served->size() / 2);
    EXPECT_LT(player.mailInfos->size(), served->size());
    const auto letter = player.mailInfos->begin()->second;
    EXPECT_TRUE(isCommunityMail(*letter));
    EXPECT_TRUE(std::ranges::any_of(*player.friendInfos,
                                    [&](auto& one) { return one.second->name == letter->sender_nickname; }));
}

TEST_F(EmulatedFriends, ShowTheirHeroes) {
    auto [leader, items, runes] = device.ask(player.social().GetFriendLeaderInfo(9998));
    EXPECT_EQ(leader->owner, 9998);
    device.run(player.social().GetGameFriendList());
    for (auto& [id, lender] : *player.friendInfos)
        EXPECT_EQ(std::get<0>(device.ask(player.social().GetFriendLeaderInfo(id)))->vnum, lender->leaderInfo->vnum);
    EXPECT_TRUE(items->empty() && runes->empty());
    auto party = std::get<3>(device.ask(player.social().GetFriendPartyInformation(9998)));
    EXPECT_EQ(party->slot0->vnum, 29500);
    EXPECT_EQ(party->slot4->vnum, 32500);
}

TEST_F(EmulatedFriends, AreFoundByNameAndPlatform) {
    EXPECT_EQ(device.ask(player.social().SearchFriend("Ann"))->name, "Ann");
    // The screen requests the friends of a platform page by page. Each ID must always belong to the same player.
    const auto found = device.ask(player.social().GetFriendByKIDs({"a", "b"})),
               others = device.ask(player.social().GetFriendByKIDs({"c", "a"}));
    EXPECT_EQ(others->front()->kId, "c");
    EXPECT_NE(others->front()->pzguid, found->front()->pzguid);
    EXPECT_EQ(others->back()->pzguid, found->front()->pzguid);
}

TEST_F(EmulatedFriends, InvitationsBringKeysAndCount) {
    const int keys = player.userinfo->dungeonCost;
    auto live = device.ask(player.social().InviteKakaoFriend(""));
    auto copy = device.ask(player.social().GetInviteInfo());
    device.run(player.social().InviteKakaoFriend(""));
    device.run(player.social().OpenInviteReward());
    EXPECT_EQ(player.userinfo->dungeonCost, keys + 10);
    EXPECT_EQ(live->totalCount, 2);
    EXPECT_EQ(live->rewardCount, 1);
    EXPECT_EQ(copy->totalCount, 1);
}

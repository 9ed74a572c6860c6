#include <gtest/gtest.h>
#include "client/model/requests/SocialRequests.h"
#include "client/records/FriendInformation.h"
#include "client/records/UserInfo.h"

#include "engine/core/World.h"
#include "tests/client/net/GameServer.h"
#include "tests/client/net/OtherPlayers.h"

namespace game {

const std::vector<RequestRow> friendRequests = {
    {"GetGameFriendList", [](auto& s) { return s.player.social().GetGameFriendList(); }, "requestCurrentFriend",
     R"("friendList":[{"pzguid":2002,"level":8,"leaderInfo":{"vnum":5}}])",
     "friendInfos.2002={pzguid=2002 level=8 leaderInfo={vnum=5 owner=2002}}, "
     "friendInfos.2001 gone",
     "error ERR"},
    {"GetRecommendFriendList leaves out friends and players without a leader",
     [](auto& s) { return s.player.social().GetRecommendFriendList(s.callback()); }, "requestRecommendedFriend",
     R"("recommendedFriendList":[{"pzguid":1000,"leaderInfo":{"vnum":5}},{"pzguid":2001,"leaderInfo":{"vnum":5}},
        {"pzguid":2003,"leaderInfo":{"vnum":5,"level":0}},{"pzguid":2004},{"pzguid":2005,"leaderInfo":{"vnum":5}}])",
     "callback [{pzguid=2005 leaderInfo={vnum=5}}]", "error ERR, callback null"},
    {"SearchFriend", [](auto& s) { return s.player.social().SearchFriend("Ann & Bo", s.callback()); },
     "searchFriend name=Ann & Bo", R"("search_result":{"pzguid":2005})", "callback {pzguid=2005}",
     "error ERR, callback null"},
    {"GetFriendByKIDs", [](auto& s) { return s.player.social().GetFriendByKIDs({"a", "b", "c"}, s.callback()); },
     "getFriendByKIDs KIDs[]=a KIDs[]=b KIDs[]=c",
     R"("friendList":[{"kId":"b","leaderInfo":{"id":9,"vnum":5,"cnum":6,"level":7}}])",
     "callback [null {kId=b leaderInfo={vnum=5}} null]", "callback null"},
    {"RequestAddFriend", [](auto& s) { return s.player.social().RequestAddFriend(2005, s.callback()); },
     "addgamefriend target_nid=2005", R"("status":"sent")", "callback true",
     "error ERR, box ERR [Text_OK] 15000, callback false"},
    {"RequestAddFriendForChat", [](auto& s) { return s.player.RequestAddFriendForChat(2005, s.callback()); },
     "addgamefriend target_nid=2005", R"("status":"sent")", "callback true",
     "error ERR, box ERR [Text_OK] 150010, callback false left"},
    {"GetAddAwaitingList", [](auto& s) { return s.player.social().GetAddAwaitingList(s.callback()); },
     "requestAwaitingAnswerFriend",
     R"("friendList":[{"pzguid":2005,"leaderInfo":{"id":9,"level":7,"itemSlot0":3,"vnum":5,"cnum":6,
        "bHideCostume":true}}])",
     "callback [{pzguid=2005 leaderInfo={vnum=5 cnum=6 bHideCostume=true}}]", "error ERR"},
    {"GetRequestAddFriendList", [](auto& s) { return s.player.social().GetRequestAddFriendList(s.callback()); },
     "getRequestAddFriendList", R"("friendList":[{"pzguid":2005}])", "callback [{pzguid=2005}]",
     "error ERR, callback null"},
    {"AnswerToFriendAddRequest with yes",
     [](auto& s) { return s.player.social().AnswerToFriendAddRequest(true, 2005, s.callback()); },
     "answergamefriend target_nid=2005 answer=o", R"("answerfriendresult":{"result":"done"})", "callback true ",
     "error ERR, box ERR [Text_OK] 15000, callback false ERR left"},
    {"AnswerToFriendAddRequest with no",
     [](auto& s) { return s.player.social().AnswerToFriendAddRequest(false, 2005, {}); },
     "answergamefriend target_nid=2005 answer=x", "", "", "error ERR, box ERR [Text_OK] 15000 left"},
    {"CancelAddRequest", [](auto& s) { return s.player.social().CancelAddRequest(2005); },
     "cancelRequestAddFriend target_nid=2005", "", "", "error ERR"},
    {"DeleteFriend", [](auto& s) { return s.player.social().DeleteFriend(2001, s.callback()); },
     "deletegamefriend target_nid=2001", R"("deletefriendresult":{"result":"done"})", "callback true",
     "box ERR [Text_OK] 10000, callback false"},
    {"SendFriendshipMailTo", [](auto& s) { return s.player.social().SendFriendshipMailTo(2001, s.callback()); },
     "sendFriendShipMail to=2001", R"("friendshipScore":60)",
     "userinfo.friendshipScore=60, friendInfos.2001.nextFriendshipSendableDate=05/02/2024 00:00:00, callback "
     "true",
     "box ERR [Text_OK] 10000, error ERR, callback false"},
    {"SendFriendshipMailsToAll", [](auto& s) { return s.player.social().SendFriendshipMailsToAll(s.callback()); },
     "sendFriendshipMailsToAll", R"("friendshipScore":60,"targets":[2001,2009])",
     "userinfo.friendshipScore=60, friendInfos.2001.nextFriendshipSendableDate=05/02/2024 00:00:00, "
     "callback [2001 2009]",
     "box ERR [Text_OK] 16000, error ERR, callback null"},
    {"UseFriendLeader", [](auto& s) { return s.player.social().UseFriendLeader(2001, s.callback()); },
     "useFriendLeader friend=2001", "", "friendInfos.2001.nextFriendUsableDate=05/02/2024 12:00:00, callback true",
     "error ERR, callback false"},
};

TEST(FriendRequests, SendFormsAndApplyAnswers) {
    check(friendRequests, [](GameServer& server) {
        auto known = make<FriendInformation>();
        known->pzguid = 2001;
        server.player.friendInfos = make<OrderedMap<int64_t, Shared<FriendInformation>>>();
        server.player.friendInfos->set(known->pzguid, known);
    });
}

TEST(FriendRequests, LeadFromStrangersToFriends) {
    GameServer server;
    server.answers["requestCurrentFriend"] = R"("friendList":[{"pzguid":2001},{"pzguid":2005}])";
    server.answers["requestRecommendedFriend"] = R"("recommendedFriendList":[{"pzguid":2003,"leaderInfo":{"vnum":5}}])";
    server.answers["requestAwaitingAnswerFriend"] = R"("friendList":[{"pzguid":2005}])";
    server.answers["sendFriendShipMail"] = R"("friendshipScore":20)";
    server.answers["sendFriendshipMailsToAll"] = R"("friendshipScore":25,"targets":[2001])";
    server.answers["getUserParty"] = R"("partyInfo":{"leader":1,"slot0":7},"heroInfo":[{"id":7}])";
    EXPECT_TRUE(server.run(makeFriends(server.player)));
    EXPECT_EQ(server.events(), "");
}

TEST(FriendRequests, WorkWithoutALoadedFriendList) {
    GameServer server;
    server.answers["requestCurrentFriend"] = R"("friendList":[{"pzguid":2001}])";
    server.answers["requestRecommendedFriend"] = R"("recommendedFriendList":[{"pzguid":5,"leaderInfo":{"vnum":5}}])";
    server.answers["sendFriendshipMailsToAll"] = R"("targets":[2001])";
    server.run(server.player.social().GetRecommendFriendList({}));
    server.run(server.player.social().SendFriendshipMailTo(2001, {}));
    server.run(server.player.social().SendFriendshipMailsToAll({}));
    server.run(server.player.social().UseFriendLeader(2001, server.callback()));
    server.run(server.player.social().GetGameFriendList());
    EXPECT_EQ(server.events(),
              "error The player owns nothing with the uid 2001, "
              "error The player owns nothing with the uid 2001, callback true");
    EXPECT_EQ(server.player.friendInfos->size(), 1u);
}

TEST(FriendRequests, EndWhenASceneLoadDestroysTheirBox) {
    GameServer server;
    server.boxes.keepsOpen = true;
    server.answers["deletegamefriend"] = R"("r":false,"e":"ERR")";
    auto request = server.player.start(server.player.social().DeleteFriend(2001, server.callback()));
    World::run(60, 1.0 / 60);
    EXPECT_TRUE(request.isRunning());
    findObject("MessagePopup")->destroy();
    World::run(2, 1.0 / 60);
    EXPECT_FALSE(request.isRunning());
    EXPECT_EQ(server.events(), "box ERR [Text_OK] 10000, callback false");
}

} // namespace game

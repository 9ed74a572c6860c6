#include <gtest/gtest.h>

#include "client/model/requests/SocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"
#include "tests/client/net/GameServer.h"

namespace game {

const std::vector<RequestRow> playerRequests = {
    {"GetUserInfo", [](auto& s) { return s.player.social().GetUserInfo(2001, s.callback()); },
     "getUserInfo target=2001",
     R"("userInfo":{"pzguid":2001,"leaderInfo":{"vnum":1}},"leader_info":{"vnum":5},"exp":70,"heroSlots":1,
        "itemSlots":2,"grinderSlots":3,"runeSlots":4,"charInfos":{"1":{"id":9,"runeSlot0":21}},
        "runeInfos":{"1":{"id":21}},"lastActiveParty":{"leader":2,"slot2":9})",
     "callback {pzguid=2001 exp=70 heroSlots=1 itemSlots=2 grinderSlots=3 runeSlots=4 leaderInfo={vnum=5}} "
     "{9={id=9 runeSlot0=21 RUNES={21={id=21}}}} {leader=2 slot2=9}",
     "callback null null null, error ERR, box ERR [] 10000"},
    {"GetUserInfo, without a party", [](auto& s) { return s.player.social().GetUserInfo(2001, s.callback()); },
     "getUserInfo target=2001", R"("leader_info":{"id":9},"charInfos":{"1":{"id":8},"2":{"id":9}})",
     "callback {pzguid=2001 leaderInfo={id=9}} {8={id=8} 9={id=9}} {leader=0 slot0=9}",
     "callback null null null, error ERR, box ERR [] 10000"},
    {"GetFriendLeaderInfo, lists", [](auto& s) { return s.player.social().GetFriendLeaderInfo(2001, s.callback()); },
     "getFriendLeaderInfo friend_pzguid=2001",
     R"("leader":{"id":8},"runes":{"1":{"id":20}},"heroInfo":[{"id":9}],"runeInfo":[{"id":21}])",
     "callback {id=9 RUNES={21={id=21}}} {} {21={id=21}}", "box ERR [] 10000, error ERR, callback null null null left"},
    {"GetFriendLeaderInfo, maps", [](auto& s) { return s.player.social().GetFriendLeaderInfo(2001, s.callback()); },
     "getFriendLeaderInfo friend_pzguid=2001",
     R"("leader":{"id":9},"runes":{"1":{"id":20}},"heroInfo":[],"runeInfo":[{"id":21}])",
     "callback {id=9 RUNES={1={id=20}}} {} {1={id=20}}", "box ERR [] 10000, error ERR, callback null null null left"},
    {"GetFriendPartyInformation",
     [](auto& s) { return s.player.social().GetFriendPartyInformation(2001, s.callback()); },
     "getFriendPartyInfo target=2001", R"("heroInfo":{"9":{"id":9},"x":{"id":8}},"partyInfo":{"leaderIndex":3})",
     "error Invalid uid \"x\", callback {9={id=9}} {} {} {leaderIndex=3}", "error ERR"},
};

TEST(PlayerRequests, SendFormsAndApplyAnswers) { check(playerRequests); }

} // namespace game

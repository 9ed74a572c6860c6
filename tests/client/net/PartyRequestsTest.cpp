#include <gtest/gtest.h>
#include "client/model/requests/PartyRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"

#include "tests/client/net/GameServer.h"

namespace game {

static Shared<Party> party() { return make<Party>(1, std::vector<int64_t>{11, 12, 0, 14, 15, 16, 17, 18}); }

TEST(PartyRequests, SendFormsAndApplyAnswers) {
    auto given = [](GameServer& server) {
        auto hero = make<CharacterInformation>();
        server.player.charInfo->set(11, hero);
        server.player.GetParty(PARTY_TYPE::DUNGEON, 3)->slot0 = 11;
        server.player.GetParty(PARTY_TYPE::GUILD_ARENA_DEFENCE)->slot0 = 11;
        server.answers["guildArena/getParty"] = R"("partyInfo":[{"type":"GUILD_ARENA_DEFENCE","slot0":11,"leader":1}])";
    };
    const std::string slots = " leader=1 slot0=11 slot1=12 slot2=0 slot3=14 slot4=15 slot5=16";
    const std::string saved = "{0={leader=1 slot0=11 slot1=12 slot3=14 slot4=15 slot5=16 slot6=17 slot7=18}}";
    check(
        {
            {"GetPartyInfo", [](GameServer& s) { return s.player.parties().GetPartyInfo(); },
             "getParty; guildArena/getParty type=GUILD_ARENA_DEFENCE is_copy=0",
             R"("partyInfo":[{"type":"DUNGEON","idx":1,"leader":2,"slot2":11,"slot7":99},
                             {"type":"DUNGEON","idx":1,"leader":3,"slot3":11},
                             {"type":"GUILD_ARENA_DEFENCE","slot5":11}])",
             "partyInfo.DUNGEON.1={leader=3 slot3=11}, partyInfo.DUNGEON.3 gone, "
             "partyInfo.GUILD_ARENA_DEFENCE.0.leader=1, "
             "error Duplicated party type: DUNGEON index: 1",
             "error ERR"},
            {"GetTargetPartyInfo",
             [](GameServer& s) {
                 return s.player.parties().GetTargetPartyInfo(PARTY_TYPE::WORLDBOSS_FIRE, 2000, 3, s.callback());
             },
             "party/getTargetPartyInfo type=WORLDBOSS_FIRE target=2000 max_idx=3",
             R"("partyInfos":[{"idx":5,"leader":2,"slot0":7}],"heroInfo":[{"id":7,"itemSlot0":8}],
                "itemInfo":[{"id":8}])",
             "callback [{leader=2 slot0=7}] {7={id=7 itemSlot0=8 ITEMS={8={id=8}}}}",
             "box ERR [] 10000, error ERR left"},
            {"SetParty", [](GameServer& s) { return s.player.parties().SetParty(PARTY_TYPE::PROP, 0, party()); },
             "setParty type=PROP idx=0" + slots + "; setParty type=LAST_ACTIVE_PARTY idx=0" + slots, "",
             "partyInfo.PROP=" + saved + ", partyInfo.LAST_ACTIVE_PARTY=" + saved, "error ERR"},
            {"GetUserParty",
             [](GameServer& s) {
                 return s.player.social().GetUserParty(2000, PARTY_TYPE::FRIEND_BATTLE, 0, s.callback());
             },
             "getUserParty target=2000 partyType=FRIEND_BATTLE partyIdx=0",
             R"("partyInfo":{"leader":1,"slot0":7},"heroInfo":[{"id":7}],"runeInfo":[{"id":9}])",
             "callback {leader=1 slot0=7} {7={id=7 RUNES={9={id=9}}}}",
             "callback null null, error ERR, box ERR [] 10000 left"},
            {"GetUserParty of a player who has none",
             [](GameServer& s) {
                 return s.player.social().GetUserParty(2000, PARTY_TYPE::FRIEND_BATTLE, 0, s.callback());
             },
             "getUserParty target=2000 partyType=FRIEND_BATTLE partyIdx=0", "", "callback {} {}",
             "callback null null, error ERR, box ERR [] 10000 left"},
        },
        given);
}

TEST(PartyRequests, RefusedGuildWarPartiesChangeNoParty) {
    GameServer server;
    server.player.GetParty(PARTY_TYPE::DUNGEON, 3);
    server.forgetChanges();
    server.answers["getParty"] = R"("partyInfo":[{"type":"DUNGEON","idx":1}])";
    server.answers["guildArena/getParty"] = R"("r":false,"e":"ERR")";
    server.run(server.player.parties().GetPartyInfo());
    EXPECT_EQ(server.events(), "error ERR, box ERR [] 100000");
    EXPECT_EQ(server.changes(), "");
}

} // namespace game

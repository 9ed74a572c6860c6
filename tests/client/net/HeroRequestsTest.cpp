#include <gtest/gtest.h>
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/PartyRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/shop/summon/Farewell.h"

#include "tests/client/net/Belongings.h"
#include "tests/client/net/HeroGrowth.h"

namespace game {

const std::vector<RequestRow> heroRequests = {
    {"GetCharacterInfo keeps new marks and clears missing equipment",
     [](auto& s) { return s.player.heroes().GetCharacterInfo(std::nullopt); }, "getCharInfo",
     R"("charInfos":{"2":{"id":2,"itemSlot1":13,"itemSlot5":99,"runeSlot0":98,"runeSlot1":22},"3":{"id":3,
        "runeSlot1":-1}})",
     "charInfo.2.itemSlot5=0, charInfo.1 gone", "error ERR, box Error_NetworkUnknown [Text_Quit] 200000, quits"},
    {"SellHero", [](auto& s) { return s.player.heroes().SellHero({1, 99}); }, "sellHero ids[]=1 ids[]=99",
     R"("gold":500)",
     "userinfo.gold=500, newItemInfo.11.equip_char_id=0, newItemInfo.12.equip_char_id=0, runeInfo.21.equip_char_id=0, "
     "charInfo.1 gone",
     "error ERR"},
    {"BuySlots", [](auto& s) { return s.player.shop().BuySlots(SLOT_TYPE::ITEM, s.callback()); },
     "buySlots slotType=ITEM",
     R"("gold":500,"heroSlotBuyCount":1,"itemSlotBuyCount":2,"storeSlotBuyCount":3,"grinderSlotBuyCount":4,
        "runeSlotBuyCount":5)",
     "userinfo.gold=500, userinfo.heroSlotBuyCount=1, userinfo.itemSlotBuyCount=2, "
     "userinfo.storeSlotBuyCount=3, "
     "userinfo.grinderSlotBuyCount=4, userinfo.runeSlotBuyCount=5, callback true",
     "error ERR, callback false"},
    {"LockHero", [](auto& s) { return s.player.heroes().LockHero(3, true); }, "lockHero target=3 lock=1", "",
     "charInfo.3.is_lock=true", "error ERR"},
    {"LockHero, unlocking", [](auto& s) { return s.player.heroes().LockHero(3, false); }, "lockHero target=3 lock=0",
     "", "", "error ERR"},
    {"FusionHero leaves the items to the player",
     [](auto& s) { return s.player.heroes().FusionHero(3, std::vector<int64_t>{1, 2}, s.callback()); },
     "fusionHero targetHero=3 materials[]=1 materials[]=2",
     R"("gold":500,"hugeSuccess":true,"updateHero":{"id":3,"level":5,"runeSlot1":-1})",
     "userinfo.gold=500, newItemInfo.11.equip_char_id=0, newItemInfo.12.equip_char_id=0, "
     "newItemInfo.13.equip_char_id=0, newItemInfo.14.equip_char_id=0, "
     "runeInfo.21.equip_char_id=0, runeInfo.22.equip_char_id=0, charInfo.3.level=5, charInfo.1 "
     "gone, charInfo.2 gone, callback true",
     "error ERR"},
    {"FusionHero without a result", [](auto& s) { return s.player.heroes().FusionHero(3, {1}, s.callback()); },
     "fusionHero targetHero=3 materials[]=1", R"("gold":500)", "userinfo.gold=500, callback false", "error ERR"},
    {"PromoteHero", [](auto& s) { return s.player.heroes().PromoteHero(3, {1}); },
     "promoteHero targetHeroId=3 materialIds[]=1", R"("gold":500,"updateHero":{"id":3,"star_rate":2,"runeSlot1":-1})",
     "userinfo.gold=500, newItemInfo.11.equip_char_id=0, newItemInfo.12.equip_char_id=0, runeInfo.21.equip_char_id=0, "
     "charInfo.3.star_rate=2, charInfo.1 gone",
     "error ERR"},
    {"AwakeHero", [](auto& s) { return s.player.heroes().AwakeHero(2, s.callback()); }, "heroAwaken baseHeroId=2",
     R"("gold":500,"resultHero":{"id":3,"level":5,"runeSlot1":-1},"gemInfo":{"RedGems":{"count":[1]}})",
     "userinfo.gold=500, userGemInfo.RedGems={count=[1]}, newItemInfo.13.equip_char_id=3, "
     "newItemInfo.14.equip_char_id=3, runeInfo.22.equip_char_id=3, charInfo.3.level=5, charInfo.2 gone, callback 3",
     "error ERR"},
    {"TranscendenceHero keeps the equipment",
     [](auto& s) { return s.player.heroes().TranscendenceHero(1, 2, s.callback()); },
     "heroTrans base=1 material=2; updateInfo", R"("new_trans_hero":{"id":3,"itemSlot1":99})",
     "newItemInfo.11.equip_char_id=3, newItemInfo.12.equip_char_id=3, newItemInfo.13.equip_char_id=0, "
     "newItemInfo.14.equip_char_id=0, runeInfo.21.equip_char_id=3, runeInfo.22.equip_char_id=0, "
     "charInfo.3.itemSlot0=11, charInfo.3.itemSlot4=12, charInfo.3.runeSlot0=21, charInfo.1 gone, charInfo.2 gone, "
     "prev_Level=1, callback true {id=3 itemSlot0=11 itemSlot4=12 runeSlot0=21}",
     "box ERR [Text_OK] 1000000, callback false null"},
    {"HeroMix leaves the items to the player",
     [](auto& s) { return s.player.heroes().HeroMix(70, std::vector<int64_t>{1, 2}, s.callback()); },
     "heroMix target=70 materials[]=1 materials[]=2", R"("gold":500,"hero":{"id":3,"runeSlot1":-1})",
     "userinfo.gold=500, newItemInfo.11.equip_char_id=0, newItemInfo.12.equip_char_id=0, "
     "newItemInfo.13.equip_char_id=0, newItemInfo.14.equip_char_id=0, "
     "runeInfo.21.equip_char_id=0, runeInfo.22.equip_char_id=0, charInfo.3.bNewItem=true, charInfo.1 gone, charInfo.2 "
     "gone, callback {id=3 bNewItem=true}",
     "box ERR [] 10000, callback null left"},
    {"ExtractSoulStone", [](auto& s) { return s.player.heroes().ExtractSoulStone({2}, s.callback()); },
     "hero/extract ids[]=2", R"("gold":500,"resourceInfo":{"rare_scroll":4,"soul_stones":[1,2]})",
     "userinfo.gold=500, userSummonResourceInformation.soul_stones=[1 2], newItemInfo.13.equip_char_id=0, "
     "newItemInfo.14.equip_char_id=0, runeInfo.22.equip_char_id=0, charInfo.2 gone, callback true",
     "callback false, error ERR, box ERR [] 100000"},
};

TEST(HeroRequests, SendFormsAndApplyAnswers) { check(heroRequests, givenBelongings); }

TEST(HeroRequests, FirstLoadMarksAllHeroesAsNew) {
    GameServer server;
    server.answers["getCharInfo"] = R"("charInfos":{"1":{"id":1},"2":{"id":2}})";
    server.player.bFirstConnection = true;
    server.run(server.player.heroes().GetCharacterInfo({}));
    EXPECT_TRUE(server.player.charInfo->at(1)->bNewItem && server.player.charInfo->at(2)->bNewItem);
    server.player.ClearHeroNew();
    server.run(server.player.heroes().GetCharacterInfo({}));
    EXPECT_FALSE(server.player.HasNewHeroEvent());
}

TEST(HeroRequests, GrowAHeroInEveryWay) {
    GameServer server;
    givenBelongings(server);
    server.player.userinfo->gold = 1000;
    const std::string wears = R"("itemSlot0":11,"itemSlot4":12,"runeSlot0":21,"runeSlot1":-1)";
    server.answers["fusionHero"] =
        R"("gold":500,"hugeSuccess":true,"updateHero":{"id":1,"level":9,"skill_level_1":1,)" + wears + "}";
    server.answers["promoteHero"] = R"("gold":400,"updateHero":{"id":1,"star_rate":2,)" + wears + "}";
    server.answers["heroAwaken"] = R"("gold":400,"resultHero":{"id":7,"vnum":101,)" + wears + "}";
    server.answers["heroTrans"] = R"("new_trans_hero":{"id":8,"vnum":103,"trans_level":1})";
    for (int64_t id : {4, 5}) {
        server.player.charInfo->set(id, make<CharacterInformation>());
        server.player.charInfo->at(id)->id = id;
    }
    EXPECT_TRUE(server.run(growHero(server.player, 1, {3, 4, 5})));
    EXPECT_EQ(server.events(), "");
}

TEST(HeroRequests, FusionAtTheHighestLevelShowsABox) {
    GameServer server;
    server.answers["fusionHero"] = R"("r":false,"e":"ERR_ALREADY_MAX_LEVEL")";
    EXPECT_TRUE(server.run(server.player.heroes().FusionHero(1, {2}, server.callback())));
    EXPECT_EQ(server.events(), "box Text_AlreadyMaxLevel [Text_OK] 10000");
}

// Before a request uses up heroes, they leave their parties and favourites. If the server refuses the request, they
// must return to the same places.
TEST(HeroRequests, HeroesReturnToTheirPartiesAfterARefusal) {
    const struct {
        const char* act;
        std::function<Task<>(HeroRequests&)> ask;
        bool isSecondUsed = false; // whether the request also uses up hero 2
    } cases[] = {{"sellHero", [](auto& heroes) { return heroes.SellHero({1, 2}); }, true},
                 {"fusionHero", [](auto& heroes) { return heroes.FusionHero(3, {1, 2}); }, true},
                 {"promoteHero", [](auto& heroes) { return heroes.PromoteHero(3, {1}); }},
                 {"heroTrans", [](auto& heroes) { return heroes.TranscendenceHero(3, 1); }},
                 {"heroMix", [](auto& heroes) { return heroes.HeroMix(70, {1, 2}); }, true},
                 {"hero/extract", [](auto& heroes) { return heroes.ExtractSoulStone({1}); }}};
    for (auto& [act, ask, isSecondUsed] : cases) {
        SCOPED_TRACE(act);
        GameServer server;
        givenBelongings(server);
        std::map<std::string, std::string> parties; // parties that the server has saved; the key is the party's type
        server.changeAnswer = [&](const GameServer::Request& request, std::string&) {
            if (request.act != "setParty") return;
            std::string fields, type;
            for (auto& field : request.fields) {
                if (field.name == "type") type = field.value;
                fields += (fields.empty() ? "\"" : ",\"") + field.name +
                          "\":" + (field.name == "type" ? "\"" + field.value + "\"" : field.value);
            }
            parties[type] = "{" + fields + "}";
            std::string all;
            for (auto& [name, party] : parties) all += (all.empty() ? "" : ",") + party;
            server.answers["getParty"] = "\"partyInfo\":[" + all + "]";
        };
        const auto save = [&](PARTY_TYPE type, int leader, std::vector<int64_t> heroes) {
            server.run(server.player.parties().SetParty(type, 0, make<Party>(leader, heroes)));
        };
        save(PARTY_TYPE::DUNGEON, 1, {3, 1, 2});
        save(PARTY_TYPE::PROP, 0, {3});
        server.player.heroFavorites = {{1, 2}, {3}};
        server.answers["party/getFavorite"] = R"("favoritePartyInfo":[["1","2","9"],["3"]])"; // 9: from another device
        const auto saved = parties;
        const std::string party = saved.at("DUNGEON");
        server.run(server.player.parties().GetPartyInfo());
        server.forgetChanges();
        server.sent.clear();

        server.answers[act] = R"("r":false,"e":"ERR")";
        std::string during;
        const auto keep = std::exchange(server.changeAnswer, nullptr);
        server.changeAnswer = [&](const GameServer::Request& request, std::string& answer) {
            keep(request, answer);
            if (request.act == act) during = parties.at("DUNGEON");
        };
        EXPECT_TRUE(server.run(ask(server.player.heroes()))) << server.events();
        EXPECT_NE(during.find("\"slot1\":0"), std::string::npos) << during;
        EXPECT_EQ(during.find("\"slot2\":0") != std::string::npos, isSecondUsed) << during;
        EXPECT_EQ(parties, saved);
        EXPECT_EQ(server.changes(), "heroFavorites=[[1 2 9] [3]]");
        const std::string sent = server.sentText();
        EXPECT_TRUE(sent.ends_with("party/setFavorite favoriteNum=1 party[]=1 party[]=2 party[]=9")) << sent;
    }
}

static Task<> sell(Shared<CharacterInformation> hero) { co_await carryOut(Farewell::Sale, {hero}); }

// The screen that presents a new hero closes as soon as the player sells him. If the server refuses the sale, a box
// must say so: otherwise the player would think that the hero was sold.
TEST(HeroRequests, ARefusedSaleOfANewHeroIsTold) {
    GameServer server;
    givenBelongings(server);
    server.answers["sellHero"] = R"("r":false,"e":"ERR")";
    EXPECT_TRUE(server.run(sell(server.player.charInfo->at(1))));
    EXPECT_TRUE(server.player.charInfo->contains(1));
    EXPECT_EQ(server.events(), "error ERR, box Error_Refused [] 10000");
}

// An answer without the hero counts as a refusal.
TEST(HeroRequests, AnswersWithoutTheHeroChangeNothing) {
    GameServer server;
    givenBelongings(server);
    server.forgetChanges();
    server.run(server.player.heroes().AwakeHero(1, server.callback()));
    server.run(server.player.heroes().TranscendenceHero(1, 2, server.callback()));
    server.run(server.player.heroes().HeroMix(70, {1}, server.callback()));
    EXPECT_EQ(server.changes(), "");
    EXPECT_EQ(server.events(),
              "error The answer to heroAwaken lacks \"resultHero\", error Error_BadAnswer, "
              "error The answer to heroTrans lacks \"new_trans_hero\", box Error_BadAnswer [Text_OK] 1000000, "
              "callback false null, error The answer to heroMix lacks \"hero\", box Error_BadAnswer [] 10000, "
              "callback null left");
}

} // namespace game

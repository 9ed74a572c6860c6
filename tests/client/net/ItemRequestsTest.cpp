#include <gtest/gtest.h>
#include "client/model/requests/ItemRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/UserInfo.h"

#include "tests/client/net/Belongings.h"
#include "tests/client/net/EquipmentChanges.h"
#include "tests/client/net/EquipmentGrowth.h"

namespace game {

const std::vector<RequestRow> itemRequests = {
    {"GetItems keeps new marks", [](auto& s) { return s.player.items().GetItems(); }, "getItemInfo",
     R"("itemInfo":{"15":{"id":15,"itemType":"SWORD","level":4},"16":{"id":16,"itemType":"ROBE"},"x":{"id":7}})",
     "newItemInfo.15.level=4, newItemInfo.11 gone, newItemInfo.12 gone, newItemInfo.13 gone, "
     "newItemInfo.14 gone, error Invalid uid \"x\"",
     "error ERR CHANGES newItemInfo.11 gone, newItemInfo.12 gone, newItemInfo.13 gone, newItemInfo.14 gone, "
     "newItemInfo.15 gone, newItemInfo.16 gone"},
    {"SellItem", [](auto& s) { return s.player.items().SellItem({15, 99, 16}); }, "sellItem ids[]=15 ids[]=99 ids[]=16",
     R"("gold":500)", "userinfo.gold=500, newItemInfo.15 gone, newItemInfo.16 gone", "error ERR"},
    {"EquipItemTo an occupied slot", [](auto& s) { return s.player.items().EquipItemTo(1, 15, 0); },
     "equipItem itemId=15 characterId=1 characterItemSlot=0", "",
     "newItemInfo.15.bNewItem=false, newItemInfo.15.equip_char_id=1, newItemInfo.11 gone, charInfo.1.itemSlot0=15, "
     "bTutorialEnd=true",
     "error ERR"},
    {"EquipItemTo a free slot", [](auto& s) { return s.player.items().EquipItemTo(3, 16, 2); },
     "equipItem itemId=16 characterId=3 characterItemSlot=2", "",
     "newItemInfo.16.equip_char_id=3, charInfo.3.itemSlot2=16, bTutorialEnd=true", "error ERR"},
    {"EquipItemTo an invalid slot", [](auto& s) { return s.player.items().EquipItemTo(1, 15, 6); },
     "equipItem itemId=15 characterId=1 characterItemSlot=6", "",
     "newItemInfo.15.bNewItem=false, newItemInfo.15.equip_char_id=1, bTutorialEnd=true", "error ERR"},
    {"EquipItemTo a missing hero", [](auto& s) { return s.player.items().EquipItemTo(9, 15, 0); },
     "equipItem itemId=15 characterId=9 characterItemSlot=0", "",
     "newItemInfo.15.bNewItem=false, newItemInfo.15.equip_char_id=9, bTutorialEnd=true, error The player owns nothing "
     "with the uid 9",
     "error ERR"},
    {"UnequipItem", [](auto& s) { return s.player.items().UnequipItem(12); }, "unEquipItem itemId=12", R"("gold":500)",
     "userinfo.gold=500, newItemInfo.12.equip_char_id=0, charInfo.1.itemSlot4=0", "error ERR"},
    {"FusionItem", [](auto& s) { return s.player.items().FusionItem(16, {15, 12}); },
     "fusionItem targetItem=16 materials[]=15 materials[]=12",
     R"("gold":500,"updateItem":{"id":16,"itemType":"ROBE","level":2})",
     "userinfo.gold=500, newItemInfo.16.level=2, newItemInfo.12 gone, newItemInfo.15 gone, charInfo.1.itemSlot4=0",
     "error ERR"},
    {"FusionItem without a result", [](auto& s) { return s.player.items().FusionItem(16, {15}); },
     "fusionItem targetItem=16 materials[]=15", R"("gold":500)", "userinfo.gold=500", "error ERR"},
    {"LockItem", [](auto& s) { return s.player.items().LockItem(15, true); }, "lockItem target=15 lock=1", "",
     "newItemInfo.15.is_lock=true", "error ERR"},
    {"ChangeItemOption", [](auto& s) { return s.player.items().ChangeItemOption(16, true, false, true, true); },
     "item/resetOption itemId=16 opt_lock[]=1 opt_lock[]=3 opt_lock[]=4",
     R"("cash":40,"updateItem":{"id":16,"itemType":"ROBE","opt1_value":9})",
     "userinfo.cash=40, newItemInfo.16.opt1_value=9", "error ERR, box ERR [] 100000"},
    {"ChangeItemOption with nothing locked",
     [](auto& s) { return s.player.items().ChangeItemOption(16, false, false, false, false); },
     "item/resetOption itemId=16 opt_lock[]=0", "", "", "error ERR, box ERR [] 100000"},
};

TEST(ItemRequests, SendFormsAndApplyAnswers) { check(itemRequests, givenBelongings); }

TEST(ItemRequests, ChangeTheEquipmentOfAHero) {
    GameServer server;
    givenBelongings(server);
    EXPECT_TRUE(server.run(changeEquipment(server.player, 3, 15, 16, 23)));
}

TEST(ItemRequests, ImproveTheEquipmentOfAHero) {
    GameServer server;
    givenBelongings(server);
    server.answers["fusionItem"] = R"("updateItem":{"id":15,"itemType":"SWORD","level":10})";
    server.answers["grinder/getInfo"] = R"("GrinderInfo":{"31":{"id":31},"32":{"id":32}})";
    server.answers["grinder/grinder"] =
        R"("updateItem":{"id":15,"itemType":"SWORD","level":10,"GrinderCount":1,"opt1_value":9})";
    server.answers["grinder/reset"] = R"("updateItem":{"id":15,"itemType":"SWORD","level":10})";
    server.answers["rune/fusion"] = R"("updateRune":{"id":21,"level":3,"equip_char_id":1})";
    server.answers["rune/promote"] = R"("rune":{"id":25,"equip_char_id":1})";
    server.answers["getGemInfo"] = R"("gemInfo":{"RedGems":{"count":[99,99]}})";
    server.answers["refineGem"] = R"("gems":{"RedGems":{"count":[89,100]}})";
    EXPECT_TRUE(server.run(improveEquipment(server.player, 1, 15, 16, 23, 24)));
    EXPECT_EQ(server.events(), "");
}

TEST(ItemRequests, FusionAtTheHighestLevelShowsABox) {
    GameServer server;
    server.answers["fusionItem"] = R"("r":false,"e":"ERR_ALREADY_MAX_LEVEL")";
    EXPECT_TRUE(server.run(server.player.items().FusionItem(1, {2})));
    EXPECT_EQ(server.events(), "box Text_AlreadyMaxLevel [Text_OK] 10000");
}

} // namespace game

#include <gtest/gtest.h>

#include "client/model/requests/ItemRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "tests/client/net/Belongings.h"

namespace game {

static const std::string box = "error ERR, box ERR [] 100000";

const std::vector<RequestRow> runeRequests = {
    {"GetRunes keeps new marks", [](auto& s) { return s.player.items().GetRunes(); }, "rune/getInfo",
     R"("RuneInfo":{"23":{"id":23,"level":2},"24":{"id":24}})",
     "runeInfo.23.level=2, runeInfo.21 gone, runeInfo.22 gone", box},
    {"SellRune", [](auto& s) { return s.player.items().SellRune({23, 99}); }, "rune/sell ids[]=23 ids[]=99",
     R"("gold":500)", "userinfo.gold=500, runeInfo.23 gone", box},
    {"OpenRuneSlot", [](auto& s) { return s.player.items().OpenRuneSlot(3, 1, s.callback()); },
     "rune/openHeroRuneSlot characterId=3", R"("hero":{"id":3,"level":7})",
     "charInfo.3.level=7, charInfo.3.runeSlot1=0, callback true", box},
    {"EquipRuneTo an occupied slot", [](auto& s) { return s.player.items().EquipRuneTo(2, 23, 1); },
     "rune/equip itemId=23 characterId=2 slot=1", "",
     "runeInfo.23.bNewItem=false, runeInfo.23.equip_char_id=2, runeInfo.22 gone, charInfo.2.runeSlot1=23", box},
    {"EquipRuneTo an invalid slot", [](auto& s) { return s.player.items().EquipRuneTo(2, 23, 2); },
     "rune/equip itemId=23 characterId=2 slot=2", "", "runeInfo.23.bNewItem=false, runeInfo.23.equip_char_id=2", box},
    {"UnequipRune", [](auto& s) { return s.player.items().UnequipRune(22); }, "rune/unequip itemId=22",
     R"("soulcoin":70)", "userinfo.soulcoin=70, runeInfo.22.equip_char_id=0, charInfo.2.runeSlot1=0", box},
    {"EnhanceRune", [](auto& s) { return s.player.items().EnhanceRune(24, {23}); },
     "rune/fusion targetItem=24 materials[]=23", R"("gold":500,"updateRune":{"id":24,"level":2})",
     "userinfo.gold=500, runeInfo.24.level=2, runeInfo.23 gone", box},
    {"RandomPromoteRune of a worn rune",
     [](auto& s) { return s.player.items().RandomPromoteRune(22, 23, s.callback()); },
     "rune/promote targetItemId=22 materialItemId=23 method=random", R"("gold":500,"rune":{"id":24,"equip_char_id":2})",
     "userinfo.gold=500, runeInfo.24.equip_char_id=2, runeInfo.22 gone, runeInfo.23 gone, "
     "charInfo.2.runeSlot1=24, "
     "callback {id=24 equip_char_id=2}",
     box},
    {"FixedPromoteRune without a result",
     [](auto& s) { return s.player.items().FixedPromoteRune(23, 24, s.callback()); },
     "rune/promote targetItemId=23 materialItemId=24 method=fixed", R"("soulcoin":70)",
     "userinfo.soulcoin=70, error The answer to rune/promote lacks \"rune\", box Erro_NetworkUnknown [] 100000, "
     "callback null left",
     box},
    {"RandomPromoteRune without a result",
     [](auto& s) { return s.player.items().RandomPromoteRune(23, 24, s.callback()); },
     "rune/promote targetItemId=23 materialItemId=24 method=random", R"("gold":300)",
     "userinfo.gold=300, error The answer to rune/promote lacks \"rune\", box Erro_NetworkUnknown [] 100000, "
     "callback null left",
     box},
    {"LockRune", [](auto& s) { return s.player.items().LockRune(23, false); }, "rune/lock target=23 lock=0", "", "",
     box},
};

TEST(RuneRequests, SendFormsAndApplyAnswers) { check(runeRequests, givenBelongings); }

TEST(RuneRequests, FusionAtTheHighestLevelShowsABox) {
    GameServer server;
    server.answers["rune/fusion"] = R"("r":false,"e":"ERR_ALREADY_MAX_LEVEL")";
    EXPECT_TRUE(server.run(server.player.items().EnhanceRune(1, {2})));
    EXPECT_EQ(server.events(), "error ERR_ALREADY_MAX_LEVEL, box Text_AlreadyMaxLevel [Text_OK] 10000");
}

} // namespace game

#include "tests/client/net/Belongings.h"

#include "client/records/CharacterInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"

namespace game {

void givenBelongings(GameServer& server) {
    auto& player = server.player;
    player.bTutorialEnd = false;
    fromJson(R"({"1":{"id":1,"itemSlot0":11,"itemSlot4":12,"runeSlot0":21,"runeSlot1":-1},
                 "2":{"id":2,"itemSlot1":13,"itemSlot5":14,"runeSlot1":22,"bNewItem":true},
                 "3":{"id":3,"runeSlot1":-1}})",
             *player.charInfo);
    fromJson(R"({"11":{"id":11,"itemType":"SWORD","equip_char_id":1},
                 "12":{"id":12,"itemType":"NECKLACE","equip_char_id":1},
                 "13":{"id":13,"itemType":"PLATE","equip_char_id":2},
                 "14":{"id":14,"itemType":"RING","equip_char_id":2},
                 "15":{"id":15,"itemType":"SWORD","bNewItem":true},"16":{"id":16,"itemType":"ROBE"}})",
             *player.newItemInfo);
    fromJson(R"({"21":{"id":21,"equip_char_id":1},"22":{"id":22,"equip_char_id":2},
                 "23":{"id":23,"bNewItem":true},"24":{"id":24}})",
             *player.runeInfo);
    fromJson(R"({"31":{"id":31,"bNewItem":true},"32":{"id":32,"bNewItem":true}})", *player.GrinderInfos);
}

} // namespace game

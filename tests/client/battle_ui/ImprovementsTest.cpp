#include "client/battle_ui/result/Improvements.h"

#include <gtest/gtest.h>

#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "tests/client/emulation/Emulation.h"
#include "tests/client/model/TestUserData.h"

using namespace game;

namespace {

struct Gear : testing::Test {
    Emulation device;
    TestUserData& data = TestUserData::make();
    Shared<CharacterInformation> bram = hero(1100), nell = hero(3100);

    Gear() { data.newItemInfo = make<OrderedMap<int64_t, Shared<NewItemInformation>>>(); }
    static Shared<CharacterInformation> hero(int vnum) {
        auto one = make<CharacterInformation>();
        one->id = one->vnum = vnum;
        return one;
    }
    int64_t add(ITEM_TYPE type, ITEM_SET set, int stars, const Shared<CharacterInformation>& wearer = nullptr) {
        auto item = make<NewItemInformation>();
        item->id = std::ssize(*data.newItemInfo) + 1;
        item->itemType = type;
        item->set_type = set;
        item->star_rate = stars;
        item->equip_char_id = wearer ? wearer->id : 0;
        if (wearer) *wearer->itemSlots()[static_cast<size_t>(item->SLOT_IDX())] = item->id;
        data.newItemInfo->set(item->id, item);
        return item->id;
    }
};

using enum ITEM_TYPE;

TEST_F(Gear, AFindIsForWhoeverWearsAPartOfItsSet) {
    add(SWORD, ITEM_SET::SetHP, 2, nell);
    add(SWORD, ITEM_SET::SetDEF, 2, bram);
    add(ROBE, ITEM_SET::SetHP, 2);
    EXPECT_EQ(waysToEquip({bram, nell}).hero, nell->id);
}

// SetHP gives its bonus for two worn parts, SetATK for four. `ringSet` decides whether the hero wears four parts of
// SetATK or only three.
TEST_F(Gear, AFinerItemIsNoReasonToLoseABonus) {
    add(SWORD, ITEM_SET::SetHP, 2, bram);
    add(PLATE, ITEM_SET::SetHP, 2, bram);
    for (auto type : {ROBE, EARRING, NECKLACE}) add(type, ITEM_SET::SetATK, 2, bram);
    const int64_t ring = add(RING, ITEM_SET::SetATK, 2, bram);
    const struct {
        ITEM_TYPE type;
        ITEM_SET set, ringSet;
        bool helps;
    } cases[] = {{SWORD, ITEM_SET::SetDEF, ITEM_SET::SetATK, false},
                 {SWORD, ITEM_SET::SetHP, ITEM_SET::SetATK, true},
                 {ROBE, ITEM_SET::SetDEF, ITEM_SET::SetATK, false},
                 {ROBE, ITEM_SET::SetDEF, ITEM_SET::SetCriDmg, true}};
    for (auto& [type, set, ringSet, helps] : cases) {
        data.newItemInfo->at(ring)->set_type = ringSet;
        const int64_t found = add(type, set, 3);
        EXPECT_EQ(static_cast<bool>(waysToEquip({bram})), helps) << enumText(type) << " " << enumText(set);
        data.newItemInfo->remove(found);
    }
}

} // namespace

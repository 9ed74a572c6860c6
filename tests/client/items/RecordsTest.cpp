// Tests the prices, names and values that the tables give to items, runes and grinding stones.
#include <gtest/gtest.h>

#include "client/data/GameDataTable.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"
#include "tests/client/items/TestEquipment.h"

using namespace game;

namespace {

struct EquipmentRecords : testing::Test {
    EquipmentRecords() {
        Localization::merge("KEY,English\nText_ItemName_SetHP,{0} {1} ({2})\nText_RuneName,{0} ({1})\n");
    }
    ~EquipmentRecords() override { Localization::clear(); }
    LogCapture log;
    TestEquipment tables;
};

std::string errorOf(const std::function<void()>& call) {
    try {
        call();
    } catch (const Error& error) {
        return error.what();
    }
    return "";
}

} // namespace

TEST_F(EquipmentRecords, ItemsTellPricesNamesAndValues) {
    NewItemInformation item;
    item.id = 7;
    EXPECT_EQ(item.ICON_PATH(), "ItemNew/01_00");
    EXPECT_EQ(errorOf([&] { item.SLOT_IDX(); }), "itemType is none(ID:7)");
    EXPECT_EQ(errorOf([&] { item.SELL_PRICE(); }),
              "[GetItemMaxExp]item level info not found(Level:1 Star:1 Grade:NONE");

    item.itemType = static_cast<ITEM_TYPE>(77); // a type that only newer versions know
    EXPECT_EQ(errorOf([&] { item.SLOT_IDX(); }), "itemType is unknown(ID:7, type:77)");

    item.itemType = ITEM_TYPE::EARRING;
    item.grade = ITEM_GRADE::HEROIC;
    item.star_rate = 5;
    item.set_type = ITEM_SET::SetHP;
    item.main_stat = ITEM_STAT::HpPercent;
    item.main_value = 12;
    item.opt2_stat = ITEM_STAT::HpPercent;
    item.opt2_value = 7;
    item.opt2_value_01 = 3;
    EXPECT_EQ(item.ICON_PATH(), "ItemNew/Orb05_04");
    EXPECT_EQ(item.SLOT_IDX(), 3);
    EXPECT_EQ(item.BUILD_PRICE(), 5);
    EXPECT_EQ(item.SELL_PRICE(), 50);
    EXPECT_EQ(item.UNEQUIP_PRICE(), 10);
    EXPECT_EQ(item.MAIN_VALUE_STR(), "12%");
    EXPECT_EQ(item.options()[0].VALUE_STR() + item.options()[0].VALUE_01_STR(), "");
    // In the tables of this test, HpPercent is a percentage as a main value, but a plain number as an option.
    EXPECT_EQ(item.options()[1].VALUE_STR() + item.options()[1].VALUE_01_STR(), "7(+3)");
    EXPECT_EQ(item.STR(),
              "grade:HEROIC,itemType:EARRING,main_stat:HpPercent,main_value:12,opt1_stat:NONE,opt1_value:0,"
              "opt2_stat:HpPercent,opt2_value:7,opt3_stat:NONE,opt3_value:0,opt4_stat:NONE,opt4_value:0");

    const std::string name = "Text_Item_ITEMSET_SetHP Text_Item_ITEMTYPE_EARRING (Text_Item_ITEMGRADE_HEROIC)";
    EXPECT_EQ(item.ITEM_NAME(), name);
    EXPECT_FALSE(item.IsPossibleGrinding());
    item.level = 10;
    item.GrinderCount = 2;
    EXPECT_EQ(item.ITEM_NAME(), name + " + 2");
    EXPECT_TRUE(item.IsPossibleGrinding());
    EXPECT_FALSE(item.IsMaxGrinding());
    item.GrinderCount = 3;
    EXPECT_TRUE(item.IsMaxGrinding());
}

TEST_F(EquipmentRecords, RunesTellPricesNamesAndValues) {
    RuneInformation rune;
    EXPECT_TRUE(rune.IS_SPECIAL_RUNE());
    EXPECT_EQ(rune.ICON_PATH(), "RUNE/TYPICAL_RUNE");
    rune.itemType = RUNE_TYPE::Rune3;
    rune.grade = RUNE_GRADE::RARE;
    EXPECT_FALSE(rune.IS_SPECIAL_RUNE());
    EXPECT_EQ(rune.ICON_PATH(), "Rune/Rune3_RARE");
    EXPECT_EQ(rune.TYPE_ICON_PATH(), "hero_rune_img3");
    EXPECT_EQ(rune.RUNE_NAME(), "Text_Rune_Rune3 (Text_Rune_RUNEGRADE_RARE)");
    const int prices[] = {rune.BUILD_PRICE(), rune.RANDOM_PROMOTE_PRICE(), rune.FIXED_PROMOTE_PRICE(),
                          rune.SELL_PRICE(), rune.UNEQUIP_PRICE()};
    EXPECT_TRUE(std::equal(std::begin(prices), std::end(prices), std::begin({1, 2, 3, 5, 6})));
    rune.opt1_stat = RUNE_STAT::CASHDropRate;
    rune.opt1_value = 4;
    EXPECT_EQ(rune.MAIN_VALUE_STR(), "");
    EXPECT_EQ(rune.options()[0].VALUE_STR(), "4%");
    rune.itemType = RUNE_TYPE::Rune4;
    EXPECT_TRUE(rune.IS_SPECIAL_RUNE());
}

TEST_F(EquipmentRecords, StonesAreFoundBySetAndGrade) {
    GrinderInformation stone;
    stone.id = 9;
    EXPECT_EQ(errorOf([&] { stone.SetType(); }), "GrinderId is None(ID:9)");
    stone.grade = ITEM_GRADE::RARE;
    stone.grinderId = 33;
    EXPECT_EQ(stone.Grade(), ITEM_GRADE::RARE);
    EXPECT_EQ(stone.grinderId, 0);
    EXPECT_EQ(errorOf([&] { stone.SellGold(); }), "GrinderId is None(ID:9)");

    stone.set_type = ITEM_SET::SetHP;
    stone.grade = ITEM_GRADE::HEROIC;
    EXPECT_EQ(stone.grinder_id(), 12);
    EXPECT_EQ(stone.GrinderGold(), 100);
    EXPECT_EQ(stone.BuyGold(), 200);
    EXPECT_EQ(stone.SellGold(), 30);
    EXPECT_EQ(stone.IconPath(), "Grinder/stone_hero_02");
    EXPECT_EQ(stone.GRINDER_NAME(), "Text_Item_ITEMSET_SetHP Text_Grinder (Text_Item_ITEMGRADE_HEROIC)");
}

/*
 * Tests the lookup of items, runes, grinders and costumes, and the icons and amounts of rewards
 * made from them. The shared texts below are copied into a TestTables store, loaded into the
 * single GameDataTable and queried through its getters. Further cases add one bad row to a good
 * table and expect the load to stop with an exact message. A store has to be filled before the
 * Initialize functions run.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/data/Costumes.h"
#include "client/data/Grinders.h"
#include "client/data/Items.h"
#include "client/data/RewardKind.h"
#include "client/data/Runes.h"
#include "client/records/RewardInfo.h"
#include "engine/base/Error.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"
#include "tests/client/data/TestHeroes.h"

using namespace game;
using testing::ElementsAre;

namespace {

// The rows mix spellings such as "rare" and "RARE" and leave cells empty on purpose. In
// heroitemset, SetATK appears twice without being a duplicate, because its first row is switched
// off by UseType. SetSTUN has a SetForm of 0 and SetDEF is switched off, so neither can ever give
// a bonus.
const std::pair<const std::string, std::string> items[] = {
    {"heroitembuild", "Grade,Level,Main,Option1\nrare,3,MainAdd,OptionRandom\n"},
    {"heroitemlevel",
     "Level,StarRate,Grade,NextEXP,FusionEXP,BuildGold,SellGold,LiftGold\n1,3,RARE,100,20,5,50,10\n1,4,RARE,200,,,,\n"},
    {"heroitemstat",
     "StatType,OptionType,Expression,SWORD,RING,1StarMin,6StarMax\n"
     "HpPercent,OPTION,PERCENT,true,true,1.5,9\nAtkPoint,Main,INTEGER,true,,10,60\nCriRate,option,,,true,,\n"},
    {"heroitemset",
     "SetType,UseType,SetForm,Value1,Value2\nSetATK,false,2,1,\nSetATK,true,2,15,\nSetHP,true,4,20,\nSetSTUN,true,0,5,"
     "\nSetDEF,false,2,,\n"},
    {"itemperdata", "id,1StarPerValue,2StarPerValue,4StarPerValue,RAREPerValue,HEROICPerValue\n7,0,5,3,1,1\n8,,,,,\n"},
    {"heroitemexchange", "Star,ExchangePay,ExchangeLock\n5,30,10\n"}};

// The second row of herorunelevel has no grade and is found under RUNE_GRADE::NONE. In
// runeperdata, the third box has no values at all.
const std::pair<const std::string, std::string> runes[] = {
    {"herorunebuild", "Grade,Level,Main\nRARE,2,MainAdd\n"},
    {"herorunelevel", "Level,Grade,NextEXP,LiftSoulCoin\n2,RARE,300,4\n1,,5,\n"},
    {"herorunestat",
     "StatType,OptionType,Expression,Rune4,Rune7,NORMALMin,LEGENDMax\nReflectionRate,MAIN,PERCENT,true,true,3,"
     "15\nCASHDropRate,option,INTEGER,,true,,\n"},
    {"runeperdata", "id,MAGICPerValue,LEGENDPerValue,Rune1Value,Rune5Value\n1,10,5,0,100\n2,10,5,3,\n3,,,,\n"}};

// Taking the array by reference lets the compiler deduce its length N. A table that is already in
// the store keeps its text, because insert does not overwrite.
template <size_t N>
void fill(TestTables& store, const std::pair<const std::string, std::string> (&tables)[N]) {
    for (auto& table : tables) store.texts.insert(table);
}

// Starts with Reset, so that rows loaded by an earlier test do not count as duplicates. The loader
// for runes resets as well, so a test that needs both kinds at once calls the Initialize functions
// itself.
void loadItems() {
    GameDataTable::Reset();
    GameDataTable::Instance().Initialize_ItemDatas();
    GameDataTable::Instance().Initialize_ItemPerData();
    GameDataTable::Instance().Initialize_HeroItemExchange();
}
void loadRunes() {
    GameDataTable::Reset();
    GameDataTable::Instance().Initialize_RuneDatas();
    GameDataTable::Instance().Initialize_RunePerData();
}

} // namespace

TEST(Items, AreFoundByLevelStatAndBox) {
    TestTables store;
    fill(store, items);
    loadItems();
    auto& tables = GameDataTable::Instance();
    EXPECT_EQ(tables.GetItemBuildData(ITEM_GRADE::RARE, 3)->Option1, ITEM_ENHANCEMENT_TYPE::OptionRandom);
    // The table has a row for RARE at level 3 only. A missing combination throws instead of
    // returning null.
    EXPECT_THROW(tables.GetItemBuildData(ITEM_GRADE::RARE, 4), Error);
    EXPECT_EQ(tables.GetItemLevelInfo(1, 3, ITEM_GRADE::RARE)->LiftGold, 10);
    EXPECT_EQ(tables.GetItemMaxExp(1, 4, ITEM_GRADE::RARE), 200);
    EXPECT_THROW(tables.GetItemMaxExp(1, 3, ITEM_GRADE::MAGIC), Error);

    auto stat = tables.GetItemStatInfo(ITEM_STAT::HpPercent, true);
    // The arrays are indexed by star minus one: the column 1StarMin is element 0, and 6StarMax is
    // element 5.
    EXPECT_EQ(stat->minValuesForStar[0], 1.5f);
    EXPECT_EQ(stat->maxValuesForStar[5], 9);
    EXPECT_THROW(tables.GetItemStatInfo(ITEM_STAT::HpPercent, false), Error);
    // The flag true asks for options and false for main stats. AtkPoint is the one main stat here
    // and its RING cell is empty, so rings have no main stat.
    EXPECT_THAT(tables.GetAvailableItemStatInfo(ITEM_TYPE::RING, true),
                ElementsAre(ITEM_STAT::HpPercent, ITEM_STAT::CriRate));
    EXPECT_THAT(tables.GetAvailableItemStatInfo(ITEM_TYPE::RING, false), ElementsAre());
    EXPECT_EQ(tables.GetItemValueString2(ITEM_STAT::HpPercent, 7, true), "7%");
    // The arguments are star and level. Level 1 gives the minimum of the star, and each further
    // level adds its maximum column: at star 6 and level 3 that is the minimum plus 2 * 9. Star 7
    // is out of range and throws.
    EXPECT_EQ(tables.GetItemValueString(ITEM_STAT::HpPercent, 1, 1, true), "1.5%");
    EXPECT_EQ(tables.GetItemValue(ITEM_STAT::HpPercent, 6, 3, true), stat->minValuesForStar[5] + 2 * 9);
    EXPECT_THROW(tables.GetItemValue(ITEM_STAT::HpPercent, 7, 1, true), Error);
    EXPECT_EQ(tables.GetItemValueString2(ITEM_STAT::AtkPoint, 7, false), "7");
    // CriRate has an empty Expression, so its value has no text form.
    EXPECT_EQ(tables.GetItemValueString2(ITEM_STAT::CriRate, 7, true), "");

    // Box 7 has chances above zero for 2 and 4 stars and for RARE and HEROIC, which gives the
    // ranges 2 to 4 and 03 to 04. Box 8 has none: the number is then 0, but the strings fall back
    // to 01 and 06 for stars and to 05 for both grades.
    auto box = tables.GetItemPerData(7), empty = tables.GetItemPerData(8);
    EXPECT_EQ(box->GetMinStar(), 2);
    EXPECT_EQ(box->GetItemMaxStar(), "04");
    EXPECT_EQ(box->GetItemMinGrade(), "03");
    EXPECT_EQ(box->GetMaxGrade(), 4);
    EXPECT_EQ(empty->GetMinStar(), 0);
    EXPECT_EQ(empty->GetItemMinStar() + empty->GetItemMaxStar() + empty->GetItemMinGrade() + empty->GetItemMaxGrade(),
              "01060505");
    EXPECT_EQ(tables.GetItemExchangePay(5), 30);
    // A star without a row costs 0, unlike the lookups above that throw.
    EXPECT_EQ(tables.GetItemExchangeLockPay(6), 0);
}

TEST(Items, GiveABonusPerCompleteSet) {
    TestTables store;
    fill(store, items);
    // The capture must exist before the load, since the invalid set is reported while the table is
    // read.
    LogCapture log;
    loadItems();
    EXPECT_TRUE(log.contains("SetSTUN")); // invalid: the set would need 0 items
    using enum ITEM_SET;
    // SetATK needs 2 items and SetHP 4. Four SetATK pieces complete the set twice and earn its
    // bonus twice, while a single SetHP piece earns nothing. In the second case SetATK comes first
    // although SetHP is worn first, so the order follows the table.
    const struct {
        std::vector<ITEM_SET> worn;
        std::vector<ITEM_SET> earned;
    } cases[] = {
        {{SetATK, SetATK, SetATK, SetATK, SetHP, NONE}, {SetATK, SetATK}},
        {{SetHP, SetHP, SetATK, SetHP, SetATK, SetHP}, {SetATK, SetHP}},
        {{SetSTUN, SetSTUN, SetDEF, SetDEF, SetATK, NONE}, {}}, // SetSTUN is invalid, and SetDEF is switched off
        {{}, {}},
    };
    for (auto& given : cases) {
        std::vector<ITEM_SET> earned;
        for (auto& set : GameDataTable::Instance().GetItemSetCompletes(given.worn)) earned.push_back(set->SetType);
        EXPECT_EQ(earned, given.earned);
    }
    EXPECT_THROW(GameDataTable::Instance().GetItemSetInfo(SetDEF), Error);
}

TEST(Runes, AreFoundByGradeStatAndBox) {
    TestTables store;
    fill(store, runes);
    loadRunes();
    auto& tables = GameDataTable::Instance();
    EXPECT_EQ(tables.GetRuneBuildData(RUNE_GRADE::RARE, 2)->Main, RUNE_ENHANCEMENT_TYPE::MainAdd);
    EXPECT_EQ(tables.GetRuneLevelInfo(RUNE_GRADE::RARE, 2)->LiftSoulCoin, 4);
    EXPECT_EQ(tables.GetRuneMaxExp(RUNE_GRADE::NONE, 1), 5);
    EXPECT_THROW(tables.GetRuneMaxExp(RUNE_GRADE::LEGEND, 1), Error);
    // Values are indexed by grade, and LEGENDMax ends up in element 4.
    EXPECT_EQ(tables.GetRuneStatInfo(RUNE_STAT::ReflectionRate, false)->maxValuesForGrade[4], 15);
    // For runes the flag true again means options. The only stat allowed for Rune4 is a main stat,
    // so its list of options is empty.
    EXPECT_THAT(tables.GetAvailableRuneStatInfo(RUNE_TYPE::Rune4, false), ElementsAre(RUNE_STAT::ReflectionRate));
    EXPECT_THAT(tables.GetAvailableRuneStatInfo(RUNE_TYPE::Rune4, true), ElementsAre());
    EXPECT_EQ(tables.GetRuneValueString(RUNE_STAT::ReflectionRate, 15, false), "15%");
    EXPECT_THROW(tables.GetRuneValueString(RUNE_STAT::ReflectionRate, 15, true), Error);
    EXPECT_EQ(tables.GetRunePerData(1)->GetMinGrade(), RUNE_GRADE::MAGIC);
    EXPECT_EQ(tables.GetRunePerData(1)->GetMaxGrade(), RUNE_GRADE::LEGEND);
    EXPECT_EQ(tables.GetRunePerData(3)->GetMaxGrade(), RUNE_GRADE::NONE);
    // Box 1 can give Rune5 but has a chance of 0 for Rune1, so it holds special runes only. Box 2
    // has a chance of 3 for Rune1 and is therefore mixed.
    EXPECT_TRUE(tables.GetRunePerData(1)->IsOnlySpecialRune());
    EXPECT_FALSE(tables.GetRunePerData(2)->IsOnlySpecialRune());
}

TEST(Equipment, StopsTheLoadAtBadRows) {
    // Each case appends one row to a table that loads without error. Row numbers in the messages
    // count from 0 below the header: heroitembuild has one good row, so the added one is row 1. An
    // unknown grade such as "fine" is read as NONE and then rejected. The messages are compared in
    // full, so the unclosed brackets belong to them.
    const struct {
        const char *table, *row, *error;
    } cases[] = {
        {"heroitembuild", "Rare,3,,\n", "[GetItemBuildDatas] Duplicates data (row:1 grade:RARE level:3"},
        {"heroitembuild", "fine,3,,\n", "[GetItemBuildDatas] Wrong grade type (row:1 grade:NONE level:3"},
        {"heroitemlevel", "1,4,RARE,,,,,\n",
         "[GetItemInfoDatas] Duplicates data (row:2 grade:RARE level:1 star rate:4"},
        {"heroitemstat", "AtkPoint,side,,,,,\n", "[GetItemStatInfo] Wrong OptionType (row:3)"},
        {"heroitemstat", "AtkPoint,main,,,,,\n", "[GetItemStatInfo] Duplicates StatType (row:3)"},
        {"heroitemset", "SetHP,true,2,,\n", "[GetItemSetInfo] Duplicates SetType (row:5)"},
        {"herorunebuild", ",1,\n", "[GetRuneBuildDatas] Wrong grade type (row:1 grade:NONE level:1"},
        {"herorunelevel", "2,RARE,,\n", "[GetRuneInfoDatas] Duplicates data (row:2 grade:RARE level:2"},
        {"herorunestat", "CASHDropRate,,,,,,\n", "[GetRuneStatInfo] Wrong OptionType (row:2)"},
    };
    for (auto& given : cases) {
        TestTables store;
        fill(store, items);
        fill(store, runes);
        // Loading the unchanged tables first shows that an error further down comes from the added
        // row.
        loadItems();
        loadRunes();
        store.texts[given.table] += given.row;
        try {
            // Both loaders run because the changed table may belong to either. Reaching the line
            // after them means that the bad row was accepted.
            loadItems();
            loadRunes();
            ADD_FAILURE() << given.error;
        } catch (const Error& error) {
            EXPECT_STREQ(error.what(), given.error);
        }
    }
}

TEST(Grinders, AreFoundBySetGradeAndBox) {
    // The rows are in descending order of ID, and SetSTUN with HEROIC occurs twice, as 4 and 3.
    // Lookups by set and grade return 4, the row that comes first.
    TestTables store{{"grinder_data",
                      "ID,SetType,Grade,GrinderGold\n5,SetDEF,LEGEND,100\n4,SetSTUN,HEROIC,\n3,SetSTUN,HEROIC,\n2,"
                      "SetHP,MAGIC,\n1,SetATK,RARE,\n"},
                     {"grinder_stat",
                      "StatType,Expression,RAREMin,RAREMax,LEGENDMin,LEGENDMax\nAtkPoint,integer,3,6,4,4\n"},
                     {"GrinderPerData",
                      "Id,RAREPerValue,HEROICPerValue,LEGENDPerValue,ATKPerValue,DEFPerValue,STUNPerValue\n1,0,10,0,0,"
                      "0,10\n2,1,1,1,1,1,1\n3,0,0,0,1,1,1\n5,90,10,0,10,0,10\n"}};
    auto& tables = GameDataTable::Instance();
    EXPECT_EQ(tables.GetGrinderIconPath(0), std::nullopt); // the table is not loaded yet
    tables.Initialize_GrinderDatataTable();
    tables.Initialize_GrinderStatusTaTable();
    tables.Initialize_GrinderPerData();

    EXPECT_EQ(tables.GetGrinderInfo_Typer(ITEM_SET::SetSTUN, ITEM_GRADE::HEROIC)->id, 4);
    EXPECT_EQ(tables.GetGrinderInfo_Typer(ITEM_SET::SetSTUN, ITEM_GRADE::RARE), nullptr);
    EXPECT_EQ(tables.GetGrinderInfo_Id(9), nullptr);
    // ID 0 stands for a random grinder and has an icon of its own, while an ID without a row has
    // no path.
    for (auto [id, path] : {std::pair(0, "Grinder/Stone_random"),
                            {5, "Grinder/stone_legend_06"},
                            {2, "Grinder/stone_02"},
                            {4, "Grinder/stone_hero_04"}})
        EXPECT_EQ(tables.GetGrinderIconPath(id), path);
    EXPECT_EQ(tables.GetGrinderIconPath(9), std::nullopt);

    // The table has "integer" in small letters, and only "INTEGER" counts.
    EXPECT_FALSE(tables.GetGrinderStatInfo_type(ITEM_STAT::AtkPoint)->IsInterger);
    // One counter for each value from 0 to 6; at() throws for anything outside. The range 3 to 6
    // yields 3, 4 and 5, so the maximum itself is never drawn. When both ends are equal, as for
    // LEGEND, that value is returned. A grade without columns or a stat without a row gives 0.
    std::vector<int> drawn(7);
    for (int i = 0; i < 200; i++)
        drawn.at(static_cast<size_t>(tables.GetGrindingValue(ITEM_STAT::AtkPoint, ITEM_GRADE::RARE)))++;
    EXPECT_TRUE(drawn[3] && drawn[4] && drawn[5]);
    EXPECT_EQ(drawn[3] + drawn[4] + drawn[5], 200);
    EXPECT_EQ(tables.GetGrindingValue(ITEM_STAT::AtkPoint, ITEM_GRADE::LEGEND), 4);
    EXPECT_EQ(tables.GetGrindingValue(ITEM_STAT::AtkPoint, ITEM_GRADE::NORMAL), 0);
    EXPECT_EQ(tables.GetGrindingValue(ITEM_STAT::DefPoint, ITEM_GRADE::RARE), 0);

    // A box can give the grinders whose grade and set both have a chance above zero. Box 1 allows
    // HEROIC and SetSTUN, which is 4 and not its duplicate 3. Box 2 leaves out 2, because neither
    // MAGIC nor SetHP has a column. Box 3 allows sets but no grade, so it is empty.
    EXPECT_THAT(tables.GetGrinderPerData(1)->GetGrinderIDs(), ElementsAre(4));
    EXPECT_THAT(tables.GetGrinderPerData(2)->GetGrinderIDs(), ElementsAre(1, 4, 5));
    EXPECT_THAT(tables.GetGrinderPerData(3)->GetGrinderIDs(), ElementsAre());
    EXPECT_THROW(tables.GetGrinderPerData(4), Error);
    // Box 5 can give RARE with SetATK (ID 1) or HEROIC with SetSTUN (ID 4), with grade weights of
    // 90 to 10. About 2000 * 0.1 = 200 draws are heroic. The standard deviation is about 13, so a
    // margin of 60 practically never fails by chance.
    int heroic = 0;
    for (int i = 0; i < 2000; i++)
        heroic += RewardKind::of(REWARD_TYPE::GRINDER).open({REWARD_TYPE::GRINDER, "0", "5"}).value0 == "4";
    EXPECT_NEAR(heroic, 200, 60);

    // The name is built from the pattern for the set: {0} is the set, {1} the word for a grinder
    // and {2} the grade.
    Localization::merge(
        "KEY,English\nText_Item_ITEMSET_SetDEF,Guard\nText_Grinder,Stone\nText_Item_ITEMGRADE_LEGEND,Legend\n"
        "Text_ItemName_SetDEF,{0} {1} ({2})\n");
    EXPECT_EQ(tables.GrinderName_Id(5), "Guard Stone (Legend)");
    Localization::clear();
}

TEST(Costumes, AreFoundByElementAndHeroName) {
    // The second row with Id 12 is logged and dropped, so HP stays 100. Elements ignore case
    // ("fire"), but names do not: costume 13 is called "x" and is not found under "X". The unknown
    // element "ice" becomes None, and its row is kept.
    TestTables store{
        {"HeroCostumeData", "Id,Prop,Name,HP,CriRate\n12,fire,X,100,0.5\n12,Dark,X,5,\n13,Fire,x,,\n14,ice,X,,\n"}};
    auto& tables = GameDataTable::Instance();
    LogCapture log;
    tables.Initialize_HeroCostumeDataTable();
    EXPECT_TRUE(log.contains("Vnum:12)"));
    auto costumes = tables.GetHeroCostumeDatas(PROPERTY_TYPE::Fire, "X");
    ASSERT_EQ(costumes.size(), 1);
    EXPECT_EQ(costumes[0]->HP, 100);
    // The number is padded with zeros to six digits.
    EXPECT_EQ(costumes[0]->FACE(), "C000012_X");
    EXPECT_EQ(tables.GetHeroCostumeData(14)->prop, PROPERTY_TYPE::None);
    EXPECT_EQ(tables.GetHeroCostumeData(15), nullptr);
    EXPECT_EQ(tables.GetHeroCostumeAllData().size(), 3);
}

// ---- Rewards ----

TEST(RewardIcons, ReturnIconPaths) {
    // TestHeroes supplies the heroes, such as 1200 with the name Mira. The other tables have to be
    // added to its texts before they are loaded.
    TestHeroes store;
    fill(store, items);
    fill(store, runes);
    store.texts["HeroCostumeData"] = "Id,Name\n12,X\n";
    store.texts["grinder_data"] = "ID,SetType,Grade\n5,SetDEF,LEGEND\n";
    store.load();
    auto& tables = GameDataTable::Instance();
    tables.Initialize_ItemDatas();
    tables.Initialize_ItemPerData();
    tables.Initialize_RuneDatas();
    tables.Initialize_RunePerData();
    tables.Initialize_HeroCostumeDataTable();
    tables.Initialize_GrinderDatataTable();
    using enum REWARD_TYPE;
    // For items and runes that come from a box, value1 is the number of the box. The normal icon
    // shows the best it can give and the icon in the mail the lowest: box 7 gives SWORD04_04 and
    // SWORD02_03. A rune may be named "Rune3" or "3", but "rune3" is not recognised and gets the
    // general icon. Unknown grinders and costumes and a type outside the enum give an empty path.
    const struct {
        REWARD_TYPE type;
        const char *value0, *value1, *path, *inMail;
    } cases[] = {
        {HERO, "1200", "", "H001200_Mira", "H001200_Mira"},
        {ITEM, "SWORD", "7", "ItemNew/SWORD04_04", "ItemNew/SWORD02_03"},
        {ITEM, "earring", "8", "ItemNew/Orb06_05", "ItemNew/Orb01_05"},
        {ITEM, "NONE", "7", "ItemNew/None", "ItemNew/None"},
        {RUNE, "Rune2", "2", "Rune/Rune2_LEGEND", "Rune/Rune2_MAGIC"},
        {RUNE, "3", "2", "Rune/Rune3_LEGEND", "Rune/Rune3_MAGIC"},
        {RUNE, "rune3", "2", "RUNE/TYPICAL_RUNE", "RUNE/TYPICAL_RUNE"},
        {RUNE, "Rune5", "1", "RUNE/SPECIAL_RUNE", "RUNE/SPECIAL_RUNE"},
        {GRINDER, "5", "", "Grinder/stone_legend_06", "Grinder/stone_legend_06"},
        {GRINDER, "6", "", "", ""},
        {GEM_GRAY, "3", "", "etc/Gem_D03", "etc/Gem_D03"},
        {SOULSTONE_YELLOW, "", "", "etc/soulstone_light", "etc/soulstone_light"},
        {EVENT_SCROLL, "7", "", "etc/job_scroll", "etc/job_scroll"},
        {SELECT_SCROLL, "5", "", "etc/select_unique_scroll", "etc/select_unique_scroll"},
        {SELECT_ITEM_EARRING, "6", "LEGEND", "ItemNew/Orb06_05", "ItemNew/Orb06_05"},
        {SELECT_ITEM_RING, "6", "legend", "ItemNew/RING06_05", "ItemNew/RING06_05"},
        {SELECT_ITEM_RING, "6", "5", "ItemNew/RING06_05", "ItemNew/RING06_05"},
        {COSTUME, "12", "", "C000012_X", "C000012_X"},
        {COSTUME, "13", "", "", ""},
        {REWARD_TYPE::NONE, "", "", "", ""},
        {static_cast<REWARD_TYPE>(99), "", "", "", ""},
    };
    for (auto& given : cases) {
        EXPECT_EQ(tables.GetRewardIconPath(given.type, given.value0, given.value1, false), given.path);
        EXPECT_EQ(tables.GetRewardIconPath(given.type, given.value0, given.value1, true), given.inMail);
    }
    // An unknown hero throws, unlike an unknown costume. A box or grade that cannot be read as a
    // number or name is a FormatError.
    EXPECT_THROW(tables.GetRewardIconPath(HERO, "1", "", false), Error);
    EXPECT_THROW(tables.GetRewardIconPath(ITEM, "SWORD", "", false), FormatError);
    EXPECT_THROW(tables.GetRewardIconPath(SELECT_ITEM_RING, "6", "shiny", false), FormatError);
}

TEST(RewardIcons, ReturnAmounts) {
    using enum REWARD_TYPE;
    // The amount comes from value0 for GOLD but from value1 for gems, and a hero always counts as
    // one. EXP2X is divided by 60 and rounded down: 1440 gives 24 and 90 gives 1. A grinder has no
    // amount, so the result is 0 even with a value1 of 7.
    const struct {
        REWARD_TYPE type;
        const char *value0, *value1;
        int amount;
    } cases[] = {{HERO, "1200", "", 1},   {GOLD, "500", "", 500}, {GEM_RED, "3", "10", 10},
                 {EXP2X, "1440", "", 24}, {EXP2X, "90", "", 1},   {GRINDER, "5", "7", 0}};
    for (auto& given : cases)
        EXPECT_EQ(GameDataTable::Instance().GetRewardAmount(given.type, given.value0, given.value1), given.amount);
    EXPECT_THROW(GameDataTable::Instance().GetRewardAmount(GOLD, "much", ""), FormatError);
}

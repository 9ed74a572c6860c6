#include <gtest/gtest.h>

#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/GemInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/ScenarioHeroInformation.h"
#include "engine/base/Log.h"
#include "tests/client/data/TestHeroes.h"
#include "tests/client/model/TestUserData.h"

using namespace game;

namespace {

struct CharacterStats : testing::Test {
    CharacterStats() {
        tables.texts["hero_table"] =
            "vnum,Grade,Name,TYPE,Prop,APPEARANCE,AWAKEN,AwakeDest,trans_to,Atk,Def,Hp,AtkSpeed,CriRate\n"
            "1200,A,Mira,Healer,Fire,TRUE,0,1201,0,100,50,1000,1,0.15\n"
            "1201,A,Mira,Healer,Fire,TRUE,1,0,1203,5,7,1100,1,0.15\n"
            "1203,A,Mira,Healer,Fire,TRUE,2,0,0,200,90,2000,0.5,0.2\n"
            "1300,A,Unreleased,Healer,Fire,FALSE,0,0,0,200,90,2000,0.5,0.2\n";
        tables.texts["HeroTranscendenceData"] =
            "Vnum,Transcendence,ATK,DEF,HP,AccuracyRate\n"
            "1200,1,10,5,100,5\n"
            "1200,2,20,10,200,5\n"
            "1200,3,1000,1000,1000,5\n";
        tables.texts["HeroCostumeData"] = "Id,Prop,Name,ATK,DEF,HP,AtkCount\n77,Fire,Mira_Red,10,20,100,1\n";
        tables.texts["heroitembuild"] = "Grade,Level\n";
        tables.texts["heroitemlevel"] = "Level,StarRate,Grade\n";
        tables.texts["heroitemstat"] = "StatType,OptionType\n";
        tables.texts["heroitemset"] =
            "SetType,UseType,SetForm,Value1,Value2\n"
            "SetATK,TRUE,4,0.25,0\n"
            "SetSTUN,TRUE,2,0.1,1.5\n";
        tables.texts["hero_exp_table"] =
            "level,star_rate_1,star_rate_2,star_rate_3,star_rate_4,star_rate_5,star_rate_6\n"
            "1,25,100,1,1,1,1\n2,25,200,1,1,1,1\n3,25,300,1,1,1,1\n";
        tables.load();
        auto& store = GameDataTable::Instance();
        store.Initialize_HeroTranscendenceDataTable();
        store.Initialize_HeroCostumeDataTable();
        store.Initialize_ItemDatas();
        store.Initialize_HeroExpTable();
        log.entries.clear();

        player.newItemInfo = make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
        player.runeInfo = make<OrderedMap<int64_t, Shared<RuneInformation>>>();
        hero.id = 9;
        hero.vnum = 1203;
        hero.star_rate = 2;
    }
    ~CharacterStats() override { World::reset(); }

    NewItemInformation& item(int64_t id, ITEM_STAT stat, int value, ITEM_SET set = ITEM_SET::NONE) {
        auto& item = *player.newItemInfo->add(id, make<NewItemInformation>());
        item.main_stat = stat;
        item.main_value = value;
        item.set_type = set;
        return item;
    }
    RuneInformation& rune(int64_t id, RUNE_STAT stat, int value) {
        auto& rune = *player.runeInfo->add(id, make<RuneInformation>());
        rune.main_stat = stat;
        rune.main_value = value;
        return rune;
    }

    TestHeroes tables;
    LogCapture log;
    TestUserData& player = TestUserData::make();
    CharacterInformation hero;
};

} // namespace

TEST_F(CharacterStats, AddUpAllThatAHeroWears) {
    hero.trans_level = 2; // attack is now 230, defence 105, health 2300, accuracy 10
    hero.cnum = 77;       // a costume: attack is now 240, defence 125, health 2400

    auto& sword = item(1, ITEM_STAT::AtkPoint, 30, ITEM_SET::SetATK);
    sword.opt1_stat = ITEM_STAT::AtkPercent;
    sword.opt1_value = 10;
    sword.opt1_value_01 = 5;
    sword.opt4_stat = ITEM_STAT::CriRate;
    sword.opt4_value = 5;
    item(2, ITEM_STAT::DefPoint, 60, ITEM_SET::SetATK);
    item(3, ITEM_STAT::HpPoint, 180, ITEM_SET::SetATK);
    item(4, ITEM_STAT::AtkPercent, 20, ITEM_SET::SetATK);
    auto& necklace = item(5, ITEM_STAT::AccuracyRate, 15, ITEM_SET::SetSTUN);
    necklace.opt1_stat = ITEM_STAT::AtkSpeed;
    necklace.opt1_value = 25;
    item(6, ITEM_STAT::CriDmg, 30, ITEM_SET::SetSTUN);
    for (int64_t id = 1; id <= 6; id++) *hero.itemSlots()[static_cast<size_t>(id - 1)] = id;
    auto& first = rune(1, RUNE_STAT::AtkPoint, 10);
    first.opt1_stat = RUNE_STAT::CoolTimeDownRate;
    first.opt1_value = 8;
    auto& second = rune(2, RUNE_STAT::SkillLevelUp, 2);
    second.opt1_stat = RUNE_STAT::HpPercent;
    second.opt1_value = 5;
    hero.runeSlot0 = 1;
    hero.runeSlot1 = 2;

    auto stats = hero.STAT();
    EXPECT_EQ(stats->ATK, 448);        // 280 (240 + 30 + 10) plus 60 % (10 + 5 + 20 + 25)
    EXPECT_EQ(stats->DEF, 185);        // 125 + 60
    EXPECT_EQ(stats->HPMaximum, 2709); // 2580 (2400 + 180) plus 5 %
    EXPECT_EQ(stats->HP, 2709);
    EXPECT_FLOAT_EQ(stats->AtkSpeed, 0.62f); // 0.5 plus 25 %, which is 0.125, rounded to 0.12
    EXPECT_FLOAT_EQ(stats->CriRate, 0.25f);
    EXPECT_FLOAT_EQ(stats->CriDmgRate, 0.3f);
    EXPECT_FLOAT_EQ(stats->AccuracyRate, 25);
    EXPECT_FLOAT_EQ(stats->stunRate, 0.1f);
    EXPECT_FLOAT_EQ(stats->stunSeconds, 1.5f);
    EXPECT_FLOAT_EQ(stats->firstSkillCoolTimeDownRate, 0.08f);
    EXPECT_EQ(stats->AtkCount, 1);
    EXPECT_EQ(stats->Id, 9);
    EXPECT_EQ(hero.SPECIAL_RUNE_STAT().SkillLevelUp, 2);
    EXPECT_FLOAT_EQ(hero.SPECIAL_RUNE_STAT().CoolTimeDownRate1, 0); // only the main stats of runes count here
    EXPECT_EQ(hero.PureSTAT()->ATK, 200);

    // GetStat() computes the values with other equipment, and leaves the hero as he is.
    std::array<int64_t, 6> nothing{};
    std::array<int64_t, 2> noRunes{};
    EXPECT_EQ(hero.GetStat(nothing, noRunes)->ATK, 240);
    EXPECT_EQ(hero.STAT()->ATK, 448);
    hero.trans_level = 1;
    EXPECT_EQ(hero.STAT()->ATK, 416); // 32 less: the second transcendence brings 20, plus 60 %
    EXPECT_EQ(log.entries.size(), 0);
}

TEST_F(CharacterStats, RoundHalvesToTheEvenNumber) {
    hero.vnum = 1201; // attack 5 and defence 7, so the bonuses are 2.5 and 3.5
    item(1, ITEM_STAT::AtkPercent, 50);
    item(2, ITEM_STAT::DefPercent, 50);
    hero.itemSlot0 = 1;
    hero.itemSlot3 = 2;
    EXPECT_EQ(hero.STAT()->ATK, 7);
    EXPECT_EQ(hero.STAT()->DEF, 11);
}

TEST_F(CharacterStats, ForgetThingsThatAreGone) {
    hero.itemSlot2 = 5;
    hero.runeSlot0 = 6;
    hero.runeSlot1 = -1; // locked
    EXPECT_EQ(hero.STAT()->ATK, 200);
    EXPECT_EQ(hero.itemSlot2, 0);
    EXPECT_EQ(hero.runeSlot0, 0);
    EXPECT_EQ(hero.runeSlot1, -1);
    for (const char* text :
         {"[StatInfo] Invalid item id 5", "[StatInfo] Invalid itemSlot2", "[StatInfo] Invalid rune id 6"})
        EXPECT_TRUE(log.contains(text)) << text;
    EXPECT_FALSE(log.contains("runeSlot1"));

    // While the player's items are not loaded yet, a hero must keep an item that can't be found.
    hero.itemSlot2 = 5;
    player.newItemInfo = nullptr;
    hero.STAT();
    EXPECT_EQ(hero.itemSlot2, 5);
}

TEST_F(CharacterStats, OfAnotherPlayersHeroUseItsOwnThings) {
    item(1, ITEM_STAT::AtkPoint, 1000);
    hero.ITEMS = make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
    auto& sword = *hero.ITEMS->add(1, make<NewItemInformation>());
    sword.main_stat = ITEM_STAT::AtkPoint;
    sword.main_value = 30;
    hero.itemSlot0 = 1;
    EXPECT_EQ(hero.STAT()->ATK, 230);
}

// ---- Other functions of CharacterInformation ----

TEST_F(CharacterStats, HeroesGrow) {
    hero.star_rate = 6; // real levels 60 to 80, or up to 90 after a transcendence
    hero.level = 3;
    EXPECT_EQ(hero.REAL_LEVEL(), 62);
    EXPECT_EQ(hero.MAX_LEVEL(), 21);
    hero.trans_level = 1;
    EXPECT_EQ(hero.MAX_LEVEL(), 31);
    EXPECT_EQ(hero.REAL_MAX_LEVEL(), 90);

    hero = {};
    hero.star_rate = 2; // 10 levels, which need 100, 200, and then 300 experience each
    struct {
        int level, exp, gained, newLevel, newExp;
    } cases[] = {{1, 50, 49, 1, 99}, {1, 50, 50, 2, 0}, {1, 50, 260, 3, 10}, {9, 0, 5000, 10, 0}, {10, 0, 50, 10, 0}};
    for (auto& given : cases) {
        hero.level = given.level;
        hero.exp = given.exp;
        hero.PushExp(given.gained);
        EXPECT_EQ(hero.level, given.newLevel) << given.level << " + " << given.gained;
        EXPECT_EQ(hero.exp, given.newExp) << given.level << " + " << given.gained;
    }
}

TEST_F(CharacterStats, HeroesShowOneOfTheirLooks) {
    hero.cnum = 77;
    struct {
        CostumeState style;
        const char* face;
    } cases[] = {{CostumeState::COSTUME, "C000077_Mira_Red"},
                 {CostumeState::NONE, "H001203_Mira"},
                 {CostumeState::AWAKEN_0, "H001200_Mira"},
                 {CostumeState::AWAKEN_1, "H001201_Mira"}};
    for (auto& given : cases) {
        hero.show_style = given.style;
        EXPECT_EQ(hero.FACE(), given.face);
    }
    hero.show_style = CostumeState::COSTUME;
    hero.cnum = 0;
    EXPECT_EQ(hero.FACE(), "H001203_Mira");
}

TEST_F(CharacterStats, HeroesAwakeWithEnoughGemsAndTranscendTwice) {
    player.userGemInfo = make<UserGemInformation>();
    player.userGemInfo->RedGems = make<GemInformation>(GemInformation{{0, 9, 0}});
    player.userGemInfo->GrayGems = make<GemInformation>(GemInformation{{0, 0, 5}});
    hero.vnum = 1200; // needs 10 red gems of grade 2 and 5 gray ones of grade 3
    EXPECT_FALSE(hero.CAN_AWAKE());
    player.userGemInfo->RedGems->count[1] = 10;
    EXPECT_TRUE(hero.CAN_AWAKE());
    EXPECT_TRUE(hero.CAN_TRANSCENDENCE());

    hero.vnum = 1203;
    EXPECT_FALSE(hero.CAN_AWAKE());
    hero.trans_level = 1;
    EXPECT_TRUE(hero.CAN_TRANSCENDENCE());
    hero.trans_level = 2;
    EXPECT_FALSE(hero.CAN_TRANSCENDENCE());
    hero.vnum = 1300;
    EXPECT_FALSE(hero.CAN_TRANSCENDENCE());
}

TEST_F(CharacterStats, LentHeroesRestAfterTheirUse) {
    tables.texts["scenarioherodata"] = "id,ScenarioHeroCoolTime\n4,30\n";
    GameDataTable::Instance().Initialize_UsableNPCData();
    CharacterInformationScenario guest;
    guest.info = make<ScenarioHeroInformation>();
    guest.info->proto_id = 4;
    guest.lastUseTime = {2024, 5, 1, 12};
    DateTime::setClock(DateTime(2024, 5, 1, 12, 30));
    EXPECT_FALSE(guest.CAN_USE());
    DateTime::setClock(DateTime(2024, 5, 1, 12, 30, 1));
    EXPECT_TRUE(guest.CAN_USE());
    DateTime::setClock({});
}

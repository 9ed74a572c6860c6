/*
 * Checks how heroes are put together from several tables and how their battle stats follow from
 * their level. TestHeroes supplies a consistent set of texts, and load() makes them available
 * through GameDataTable::Instance(). Tests that need bad data edit store.texts and load again,
 * since rows already read do not follow the texts. Heroes are built when they are asked for, so a
 * bad row shows up at GetHeroInfo, while an absent table already fails in
 * Initialize_HeroDataTable. CSUtil builds the same heroes directly from the texts.
 */
#include "client/data/Heroes.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/data/Constants.h"
#include "client/data/HeroStats.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/base/Log.h"
#include "tests/client/data/TestHeroes.h"

using namespace game;
using testing::ElementsAre;

namespace {

// Keeps the order of the rows, so that ElementsAre can check the order of a family as well as its
// members.
std::vector<int> numbersOf(const Rows<CHeroData>& heroes) {
    std::vector<int> numbers;
    for (auto& hero : heroes) numbers.push_back(hero->vnum);
    return numbers;
}

} // namespace

TEST(Heroes, IncludeSkillsAndAwakeningCosts) {
    TestHeroes store;
    store.load();
    auto& tables = GameDataTable::Instance();
    auto hero = tables.GetHeroInfo(1200);
    EXPECT_EQ(hero->Grade, GRADE::A);
    EXPECT_EQ(hero->Job, JOB_TYPE::Healer);
    EXPECT_EQ(hero->BaseHP, 1000);
    EXPECT_EQ(hero->NAME(), "Text_CharacterName_H001200");
    EXPECT_EQ(hero->MODEL(), "H001200_Mira");

    ASSERT_EQ(hero->awakeDatas.size(), 2);
    EXPECT_EQ(hero->awakeDatas[1].GemType, REWARD_TYPE::GEM_GRAY);
    EXPECT_EQ(hero->awakeDatas[1].Amount, 5);
    // A hero without awakening costs gets an empty list, not an error.
    EXPECT_TRUE(tables.GetAwakeFormular(1201).empty());

    ASSERT_EQ(hero->skillLevelData.size(), 3);
    EXPECT_EQ(hero->skillLevelData[1].Level, 2);
    // Parameters stay text, even numbers such as "170"; whoever uses them has to convert them.
    EXPECT_EQ(hero->skillLevelData[1].Params["Power"], "170");
    EXPECT_EQ(hero->skillLevelData[2].Slot, 102);
    EXPECT_EQ(hero->skillLevelData[2].Params["Type"], "Attack");
    // The ID ties the row to its hero and is not passed on as a parameter.
    EXPECT_FALSE(hero->skillLevelData[2].Params.has("ID"));

    // The hero stores just the key of its pattern, and GetAI turns that into the sequence of
    // steps.
    auto pattern = tables.GetAI(tables.GetHeroInfo(1500)->AIPattern);
    ASSERT_EQ(pattern->Sequence.size(), 2);
    EXPECT_EQ(pattern->Sequence[1].No, 2);
    EXPECT_EQ(pattern->Sequence[1].Params["Skill"], "3");
    EXPECT_EQ(tables.GetHeroImmune(1500), 6);
    // A hero without an immunity row gets 0.
    EXPECT_EQ(tables.GetHeroImmune(1200), 0);
}

TEST(Heroes, AreFoundByFamilyAndKind) {
    TestHeroes store;
    store.load();
    auto& tables = GameDataTable::Instance();
    // Any form can be the starting point. The family always comes back from its first form to its
    // last, and GetFindTransHero gives the last one, 1203.
    for (int form : {1200, 1201, 1202, 1203}) {
        EXPECT_THAT(numbersOf(tables.GetSelectHeroAwakeInfos(form)), ElementsAre(1200, 1201, 1202, 1203));
        EXPECT_EQ(tables.GetFindTransHero(form)->vnum, 1203);
    }
    EXPECT_EQ(tables.GetFindTransHero(1500), nullptr);
    EXPECT_EQ(tables.GetHeroKindInfo(12)->vnum, 1203);
    // An unknown kind gives an empty hero with vnum 0, whereas an unknown hero number gives null
    // and a log entry.
    EXPECT_EQ(tables.GetHeroKindInfo(99)->vnum, 0);
    EXPECT_EQ(tables.GetHeroInfos().size(), 5);

    LogCapture log;
    EXPECT_EQ(tables.GetHeroInfo(1), nullptr);
    EXPECT_TRUE(log.contains("Not found hero data vnum : 1"));
    EXPECT_EQ(tables.GetOriginalHero(1), nullptr);
    EXPECT_TRUE(tables.GetSelectHeroAwakeInfos(1).empty());

    // Following AwakeDest from 1200 leads to 1201 and back again. The search has to stop at a hero
    // it has already seen, or it would never end; each hero is listed once.
    store.texts["hero_table"] =
        "vnum,Grade,TYPE,Prop,AwakeDest\n1200,A,Healer,Fire,1201\n1201,A,Healer,Fire,1200\n"; // a cycle
    store.load();
    EXPECT_THAT(numbersOf(GameDataTable::Instance().GetSelectHeroAwakeInfos(1201)), ElementsAre(1200, 1201));
}

TEST(Heroes, WithBadRowsDoNotAffectOthers) {
    TestHeroes store;
    store.load();
    store.texts["hero_table"] =
        "vnum,Grade,TYPE,Prop\n1200,A,Healer,Fire\n1201,a,Healer,Fire\n1202,4,5,5\n1203,A,Healer,Fire\n1500,A,Tanker,"
        "Dark\n";
    store.texts["HeroSkillData"] = "ID,Slot,Level\nH001200_00,0,1\n,0,2\n";
    store.texts["HeroSkillData_LeaderPassive"] = "ID,Slot,Level\nH001500_PS,first,1\nH001200_LS,102,1\n";
    GameDataTable::Reset();
    auto& tables = GameDataTable::Instance();
    // This call succeeds despite the bad rows, because they are not converted until their hero is
    // requested.
    tables.Initialize_HeroDataTable();

    LogCapture log;
    // The hero is still returned, but without skills. Capturing began after the tables were
    // initialized, so the message is written while this hero is being built.
    EXPECT_TRUE(tables.GetHeroInfo(1200)->skillLevelData.empty());
    EXPECT_TRUE(log.contains("Error! 1"));
    EXPECT_THROW(tables.GetHeroInfo(1201), FormatError); // its grade "a" is unknown: letter case counts
    // Row 1202 gives its grade, type and property as numbers, which are accepted in place of
    // names: 4 is GRADE::C.
    EXPECT_EQ(tables.GetHeroInfo(1202)->Grade, GRADE::C);
    // The hero's own row is fine. The error comes from its leader passive, whose slot "first" is
    // not a number.
    EXPECT_THROW(tables.GetHeroInfo(1500), FormatError);
}

TEST(Heroes, NeedAllTables) {
    TestHeroes store;
    store.load();
    const std::pair<const char*, const char*> errors[] = {{"hero_data_dict", "hero_data_dict is not found."},
                                                          {"hero_skill_dict", "hero_skill_dict is not found."},
                                                          {"hero_table", "hero_table is not found."},
                                                          {"HeroSkillData", "HeroSkillData is not found."},
                                                          {"HeroSkillData_LeaderPassive",
                                                           "HeroSkillData_LeaderPassive is not found."},
                                                          {"hero_awake_table", "hero_awake_table is not found."},
                                                          {"heroStateData", "Hero State table error!"},
                                                          {"heroLevelStateData", "Hero Level State table error!"},
                                                          {"BossPatternData", "AI table error!"},
                                                          {"ExportImmuneData", "Immune table error!"}};
    for (auto [table, message] : errors) {
        // Empties one table and keeps its text, which is put back at the end of the round.
        // Otherwise the next round would have two tables missing and could report the wrong one.
        std::string text = std::exchange(store.texts[table], "");
        // Without a reset, data from the previous round could hide the missing table.
        GameDataTable::Reset();
        try {
            GameDataTable::Instance().Initialize_HeroDataTable();
            ADD_FAILURE() << table;
        } catch (const Error& error) {
            // The messages are compared in full, so rewording one in the loader breaks this test.
            EXPECT_STREQ(error.what(), message);
        }
        store.texts[table] = text;
    }
    // The added row repeats a key of the dictionary. This throws instead of keeping the first row,
    // as some other tables do.
    store.texts["hero_data_dict"] += "1200,12,0\n";
    GameDataTable::Reset();
    EXPECT_THROW(GameDataTable::Instance().Initialize_HeroDataTable(), DuplicateKeyError);
}

// The heroes are built from the plain texts before load() is called, and then compared with those
// of the loaded tables. The two ways must agree, so a change to one has to be made in the other.
// They differ on empty input: here it gives no heroes, while Initialize_HeroDataTable throws.
TEST(CSUtil, BuildsAllHeroesFromTheirTables) {
    TestHeroes texts;
    auto heroes =
        CSUtil::GetHeroDataFromGameTables(texts.texts["hero_table"], texts.texts["hero_awake_table"],
                                          texts.texts["HeroSkillData"], texts.texts["HeroSkillData_LeaderPassive"]);
    ASSERT_EQ(heroes.size(), 5u);
    texts.load();
    for (auto& [vnum, hero] : heroes) {
        auto same = GameDataTable::Instance().GetHeroInfo(vnum);
        EXPECT_EQ(hero->MODEL(), same->MODEL());
        EXPECT_EQ(hero->skillLevelData.size(), same->skillLevelData.size());
        EXPECT_EQ(hero->awakeDatas.size(), same->awakeDatas.size());
    }
    EXPECT_TRUE(CSUtil::GetHeroDataFromGameTables("", "", "", "").empty());
}

// ---- Battle stats ----

TEST(HeroStats, GrowWithEachLevel) {
    TestHeroes store;
    store.load();
    // Level 31 has the base values. Higher levels multiply them up and lower ones multiply them
    // down, starting from the unrounded result of the level before: 102.6 * 1.03 = 105.678 for
    // level 33 and 97.4 * 0.97 = 94.478 for level 29. Rounding comes last. The critical rate is 0
    // below level 31.
    const struct {
        int level, atk, hp;
        float criRate;
    } cases[] = {
        {31, 100, 1000, 0.15f}, {32, 103, 1020, 0.15f}, // attack 102.6, rounded
        {33, 106, 1040, 0.15f}, // 105.678 and 1040.4, rounded
        {34, 106, 1040, 0.15f}, // above the last level of the table
        {30, 97, 980, 0},       // 97.4, rounded
        {29, 94, 960, 0},       // 94.478 and 960.4, rounded
    };
    for (auto& expected : cases) {
        auto stats = GameDataTable::Instance().GetHeroLevelData(1200, expected.level);
        EXPECT_EQ(stats.ATK, expected.atk) << expected.level;
        EXPECT_EQ(stats.HP, expected.hp) << expected.level;
        EXPECT_EQ(stats.CriRate, expected.criRate) << expected.level;
    }
    // Unlike GetHeroInfo, which returns null, this throws for an unknown hero.
    EXPECT_THROW(GameDataTable::Instance().GetHeroLevelData(1, 31), Error);
    // Both rounding steps matter. Rounding 103.46 once would give 103, and rounding halves up
    // would turn 102.5 into 103.
    EXPECT_EQ(GameDataTable::CalcStat(103.46f, 0, 0), 104); // rounded to 103.5, and then to the even 104
    EXPECT_EQ(GameDataTable::CalcStat(102.46f, 0, 0), 102); // rounded to 102.5, and then to the even 102
}

// Monsters above level 80, the maximum for six stars, were once shown with one star.
TEST(HeroStats, StrongerMonstersNeverLookWeaker) {
    TestHeroes store;
    // Extends the growth table up to level 90. Without these rows the stats would stay at those of
    // level 33. The texts must be changed before load().
    for (int level = 34; level <= 90; level++) store.texts["heroLevelStateData"] += std::to_string(level) + ",2,1,1\n";
    store.load();
    auto& tables = GameDataTable::Instance();
    // Pairs compare the star first and then the level, so a new star outweighs any level. The
    // comparison below is strict: two neighbouring levels must not look the same.
    std::pair weaker(0, 0);
    for (int level = 60; level <= 90; level++) {
        const auto monster = tables.GetCharacterInfo(0, 1500, level, false);
        const std::pair look(monster->STAR_RATE, monster->LEVEL);
        EXPECT_GT(look, weaker) << level;
        EXPECT_LE(look.first, Constants::MAX_STARS) << level;
        EXPECT_EQ(monster->HPMaximum, tables.GetHeroLevelData(1500, level).HP) << level;
        weaker = look;
    }
}

TEST(HeroStats, AcceptRealLevelsForMonsters) {
    TestHeroes store;
    store.load();
    auto& tables = GameDataTable::Instance();
    // Star 0 means that the level is a real level: 33 becomes star 2 and level 3. With a star
    // given, as in the later calls, the level counts within that star, so (2, 3) has the same
    // health as (0, 33).
    auto boss = tables.GetCharacterInfo(0, 1500, 33, true);
    EXPECT_EQ(boss->STAR_RATE, 2);
    EXPECT_EQ(boss->LEVEL, 3);
    // The last argument turns the job into Boss; without it the monster keeps the hero's own job,
    // Tanker.
    EXPECT_EQ(boss->Job, JOB_TYPE::Boss);
    EXPECT_EQ(boss->AIPattern, 7);
    EXPECT_EQ(boss->HPMaximum, tables.GetHeroLevelData(1500, 33).HP);
    EXPECT_GT(boss->HP, 800);
    EXPECT_EQ(tables.GetCharacterInfo(2, 1500, 3, false)->HP, boss->HP);
    EXPECT_EQ(tables.GetCharacterInfo(2, 1500, 3, false)->Job, JOB_TYPE::Tanker);
    EXPECT_EQ(tables.GetCharacterInfo(1, 1, 1, false), nullptr);
}

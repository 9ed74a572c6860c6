/*
 * Checks the battle report, which books damage and healing per unit, and the rules for leader
 * buffs, defence and elements. Most tests share a fixture that holds an emulated device and the
 * report table: units are entered first, then hits are booked on them, and the results are read
 * back singly, as two sorted lists or through JSON. The device also collects complaints, so a test
 * can tell a tolerated input from a reported one. Tests that depend on the stage or world first
 * make an EnterBattleInfo object under its fixed name.
 */
#include <gtest/gtest.h>

#include "client/battle/EnterBattleInfo.h"
#include "client/battle/units/BattleConstants.h"
#include "client/battle/units/BattleReportTableScript.h"
#include "client/data/Heroes.h"
#include "client/data/Monsters.h"
#include "client/data/Waves.h"
#include "client/records/CharacterStatInfo.h"
#include "tests/client/emulation/Emulation.h"

namespace game {
namespace {

class Statistics : public testing::Test {
protected:
    using Kind = BattleReportTableScript::DAMAGETYPE;

    // The stats live only until this call returns, so their address is valid only during AddData.
    void enter(const ReportIDInfo& unit, bool isPlayer) {
        CharacterStatInfo stats;
        stats.LEVEL = 5;
        stats.STAR_RATE = 3;
        table.AddData(unit, &stats, isPlayer);
    }
    // The value stays 0 because Input() gets the amount as its own argument.
    static HITReportInfo by(const ReportIDInfo& unit) {
        return {0, EffectType::None, unit.id, unit.vnum, unit.Friend, unit.Scenario};
    }

    // Members are built in the order of their declaration, so the device exists before the table
    // is requested, and it is destroyed after the other members.
    Emulation device;
    BattleReportTableScript& table = *BattleReportTableScript::Instance();
    const ReportIDInfo hero{7, 1100}, friendsHero{7, 1200, true}, monster{-2, 900100};
};

TEST_F(Statistics, CountWhatUnitsDoAndReceive) {
    enter(hero, true);
    enter(friendsHero, true); // has the same ID as `hero`, but guests have a table of their own
    enter(monster, false);
    enter(monster, true); // ignored: the monster is in the table already
    table.Input(Kind::DAMAGE, 250, monster, by(hero));
    table.Input(Kind::DAMAGE_DOT, 30, monster, by(friendsHero));
    table.Input(Kind::HEAL, 12, hero, {});
    EXPECT_EQ(device.complaints(), "");
    table.Input(Kind::DAMAGE, 9, monster, by({99}));
    EXPECT_EQ(device.complaints(), "ReportDataTable Key Not Find");

    auto enemy = table.GetBattleInfo(-2, false);
    // 250 + 30 + 9: the hit by the unknown unit 99 causes a complaint, but still counts for its
    // target.
    EXPECT_EQ(enemy->RecDamage, 289);
    EXPECT_FALSE(enemy->bPlayer);
    EXPECT_EQ(table.GetBattleInfo(7, true)->DamageDot, 30);
    EXPECT_EQ(table.GetBattleInfo(7, false)->RecRecovery, 12);
    // Under one second this query gives 0, unlike DataReporting() below. At 59.9 seconds, 250 /
    // 59.9 is about 4.17, which is reported as 4.
    EXPECT_EQ(table.GetBattleInfo(7, false, true, 0.9f)->Dps, 0);
    EXPECT_EQ(table.GetBattleInfo(7, false, true, 59.9f)->Dps, 4);
    EXPECT_EQ(table.GetBattleInfo(8, false, true, 5), nullptr);

    std::vector<BattleReportTableScript::Row> mine, enemies;
    table.playTime = 0.5f;
    table.DataReporting(mine, enemies);
    ASSERT_EQ(mine.size(), 2u);
    ASSERT_EQ(enemies.size(), 1u);
    EXPECT_EQ(mine[0]->Dps, 250); // a fight of less than a second counts as one second
    EXPECT_EQ(mine[1]->DpsDot, 30);
}

TEST_F(Statistics, AreStoredWithoutGuests) {
    enter(hero, true);
    enter(friendsHero, true);
    enter(monster, false);
    table.Input(Kind::DAMAGE, 250, monster, by(hero));
    table.playTime = 60;
    const std::string stored = table.ToJson();
    EXPECT_TRUE(stored.starts_with("{\"playTime\":60.0,\"reportDataTable\":[{\"id\":7,\"bPlayer\":true,")) << stored;

    // Empties the table so that the values checked next can come only from the stored text.
    table.BattleReportClear();
    table.ToObject(stored);
    EXPECT_EQ(table.playTime, 60);
    EXPECT_EQ(table.ReportDataTable.size(), 2u);
    EXPECT_TRUE(table.ReportDataTable_FS.empty());
    // A number in place of the list is refused, and the two rows loaded before are gone
    // afterwards.
    EXPECT_THROW(table.ToObject("{\"reportDataTable\":7}"), FormatError);
    EXPECT_TRUE(table.ReportDataTable.empty());
}

TEST_F(Statistics, ShowMonstersAsTheStageHasThem) {
    auto& battle = World::make(EnterBattleInfo::objectName).add<EnterBattleInfo>();
    battle.Act = battle.Stage = 1;
    auto& tables = GameDataTable::Instance();
    Shared<SMonsterInfo> strong;
    // The inner loops run on after a match, so the last boss of the stage is taken.
    for (; !strong && battle.Stage < 20; battle.Stage++)
        for (auto& wave : tables.GetStageData(battle.world, 1, battle.Stage, battle.difficult))
            for (auto& one : tables.GetMonsterInfos(wave->waveNo))
                if (one->monsterType == MonsterType::Boss) strong = one;
    // The loop raises Stage once more before it sees that a boss was found: a boss in stage 3
    // leaves Stage at 4. The report needs the boss's own stage.
    battle.Stage--;
    ASSERT_TRUE(strong) << "no boss in act 1";
    enter({-2, strong->No}, false);

    std::vector<BattleReportTableScript::Row> mine, enemies;
    table.DataReporting(mine, enemies);
    EXPECT_TRUE(enemies[0]->isMonster);
    // enter() gives each unit a STAR_RATE of 3, so a value above 12 can't be the entered one.
    EXPECT_GT(enemies[0]->Star, 12);
    battle.world = WORLD_TYPE::ARENA_OFFENSE;
    // A mark that the next report would overwrite if it also took the stars from the stage in this
    // world.
    enemies[0]->Star = 1;
    table.DataReporting(mine, enemies);
    EXPECT_EQ(enemies[0]->Star, 1);
}

// ---- Leader skills ----

TEST_F(Statistics, EveryLeaderSkillOfTheTablesIsABuff) {
    auto& battle = World::make(EnterBattleInfo::objectName).add<EnterBattleInfo>();
    int read = 0;
    for (auto& hero : GameDataTable::Instance().GetHeroInfos())
        for (auto& row : hero->skillLevelData) {
            if (row.Slot != 102) continue;
            // Each leader skill gets a fresh key in `read`, so no buff of an earlier round can be
            // found here.
            battle.ApplyPassiveBuff(*hero, read);
            EXPECT_FALSE(battle.partyBuffInfo.contains(read)); // no buff without a leader skill
            battle.ApplyLeaderBuff(row, read);
            // Applied twice on purpose: the count for the hero's job must then be 2.
            battle.ApplyPassiveBuff(*hero, read);
            battle.ApplyPassiveBuff(*hero, read);
            auto& buff = battle.partyBuffInfo.at(read++);
            EXPECT_NE(buff.Type, LeaderType::None) << hero->vnum;
            EXPECT_GT(buff.Amount, 0) << hero->vnum;
            EXPECT_EQ(buff.passiveInfo->dicJob.at(hero->Job), 2);
        }
    // Without this, tables with no matching rows would pass, as the loop would check nothing.
    EXPECT_GT(read, 10);
    EXPECT_EQ(device.complaints(), "");
}

TEST_F(Statistics, UnreadableFlagsAffectEverybody) {
    auto& battle = World::make(EnterBattleInfo::objectName).add<EnterBattleInfo>();
    // This local table hides the fixture's member of the same name.
    auto table = make<const CSVReader>("JobFlags,PropertyFlags,Amount,Type\n1:0:0:0:1:1,1:1,0.5,HitRateUp\n");
    battle.ApplyLeaderBuff({.Params = CSVRow(table, 0)}, 1);
    auto& buff = battle.partyBuffInfo.at(1);
    // The first flag is the lowest bit: 1 + 16 = 17. The sixth flag would add 32, but is ignored.
    EXPECT_EQ(buff.JobFlags, 17);
    // Two flags instead of five can't be read, so all bits are set and the buff excludes no
    // element.
    EXPECT_EQ(buff.PropertyFlags, -1);
    EXPECT_EQ(buff.Type, LeaderType::HitRateUp);
    EXPECT_EQ(device.complaints(), "enterBattleInfo: PropertyFlags = '1:1' Casting error. Five flags are needed");
}

// ---- Constants ----

TEST(BattleConstants, ADefenceLetsAShareThrough) {
    // Shares of the damage that remain: of 100 damage, a defence of 2000 lets 57 through to a
    // monster and 61 to a hero. The first 1000 points take 0.29 from a monster's share, the next
    // 1000 only 0.14. At high defence the share stops at 0 and doesn't turn negative.
    const struct {
        int defence;
        float monster, hero;
    } rows[] = {{0, 1, 1},        {1000, 0.71f, 0.74f}, {2000, 0.57f, 0.61f}, {5000, 0.29f, 0.36f},
                {10000, 0, 0.1f}, {20000, 0, 0}};
    for (auto& row : rows) {
        EXPECT_FLOAT_EQ(BattleConstants::GetDEF(row.defence, true), row.monster) << row.defence;
        EXPECT_FLOAT_EQ(BattleConstants::GetDEF(row.defence, false), row.hero) << row.defence;
    }
}

TEST_F(Statistics, ElementsBeatEachOther) {
    using enum PROPERTY_TYPE;
    EnterBattleInfo* battle = nullptr;
    // `more` raises an advantage and `less` lowers a disadvantage: Forest against Water ignores
    // `less` and gets 1.2 + 0.1 = 1.3. Light against Dark is subject to both, hence 1.2 + 0.1 -
    // 0.1 = 1.2.
    const struct {
        int soulAct; // act of the soul dungeon (-3 and 9 don't exist); -1: another battle
        PROPERTY_TYPE attacker, target;
        float more, less, factor;
    } rows[] = {{-1, Forest, Water, 0, 0, 1.2f},  {-1, Fire, Water, 0, 0, 0.8f},
                {-1, None, Water, 0, 0, 0},       {-1, Forest, Water, 0.1f, 0.1f, 1.3f},
                {-1, Fire, Water, 0, 0.1f, 0.7f}, {-1, Light, Dark, 0.1f, 0, 1.3f},
                {-1, Light, Dark, 0, 0.1f, 1.1f}, {-1, Light, Dark, 0.1f, 0.1f, 1.2f},
                {2, Water, Forest, 0, 0, 0.5f},   {2, Forest, Water, 0, 0, 2},
                {2, Water, Water, 0, 0, 1},       {-3, Forest, Water, 0, 0, 1.2f},
                {9, Light, Dark, 0, 0, 2}};
    for (auto& row : rows) {
        // The battle object is made at the first soul row and stays, so all rows with -1 must come
        // before it.
        if (row.soulAct != -1 && !battle) {
            battle = &World::make(EnterBattleInfo::objectName).add<EnterBattleInfo>();
            battle->world = WORLD_TYPE::SOUL;
        }
        // Act -3 falls back to the ordinary 1.2, while act 9 still uses the dungeon's factor 2.
        if (battle) battle->Act = row.soulAct;
        EXPECT_FLOAT_EQ(BattleConstants::GetATKBuff(row.attacker, row.target, row.more, row.less), row.factor)
            << enumText(row.attacker) << " against " << enumText(row.target) << " in act " << row.soulAct;
    }
}

} // namespace
} // namespace game

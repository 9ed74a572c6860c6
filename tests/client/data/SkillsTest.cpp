/*
 * Checks how skills are found by hero number and how their descriptions are put together. The
 * fixture fills the text tables, loads them into the shared GameDataTable and adds the texts with
 * placeholders to Localization. A description then takes its text by skill name, and the values
 * for the placeholders from the row of the skill's level. The order in the constructor matters:
 * the tables must be in the store before they are loaded.
 */
#include "client/data/Skills.h"

#include <gtest/gtest.h>

#include "client/data/Heroes.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"
#include "tests/client/data/TestHeroes.h"

using namespace game;

namespace {

class Skills : public testing::Test {
protected:
    Skills() {
        // Each level of the first skill changes other columns, so that the tests can tell the
        // changes apart: level 2 only raises Status2_Rate, and level 3 changes Cost, Power and
        // Amount. The last row has all flags set and no status.
        store.texts["HeroSkillData"] =
            "ID,Slot,Level,Cost,Power,AttackType,Amount,Status2_Type,Status2_Rate,JobFlags,PropertyFlags\n"
            "H001200_01,1,1,12,150,Magic,5,Stun,10,1:0:0:1:0,0:1\n"
            "H001200_01,1,2,12,150,Magic,5,Stun,15,1:0:0:1:0,0:1\n"
            "H001200_01,1,3,10,170,Magic,7,Stun,15,1:0:0:1:0,0:1\n"
            "H001200_02,2,1,1,90,,,,,1:1:1:1:1,1:1:1:1:1\n";
        store.texts["HeroSkillData_LeaderPassive"] =
            "ID,Slot,Level,Type,Rate\nH001200_PS,101,1,Shield,5\nH001200_LS,102,1,Attack,10\n";
        // A name is "Skill_" followed by the ID of the level rows, which is how a skill finds its
        // values. The last two rows are edge cases: a name too short to hold such an ID, and a
        // skill for hero 0.
        store.texts["skill_data"] =
            "id,SkillType,SkillName,IconPath\n"
            "1200,Active,Skill_H001200_01,fire\n"
            "1200,Active,Skill_H001200_02,\n"
            "1200,Passive,Skill_H001200_PS,\n"
            "1200,Leader,Skill_H001200_LS,\n"
            "1203,Active,Skill_H00,\n"
            "0,Leader,Skill_none,\n";
        // The second row for hero 1200 must be ignored, so its values differ from the first.
        store.texts["skill_slots"] = "vnum,active0,active0_maxlevel,leader_maxlevel\n1200,1,5,3\n1200,9,9,9\n";
        store.load();
        tables = &GameDataTable::Instance();
        tables->Initialize_SkillData();
        tables->Initialize_HeroSkillSlotTable();
        Localization::merge(
            "KEY,English\n"
            "Text_SkillDesc_Skill_H001200_01,Firestorm\n"
            "Text_SkillDesc_Skill_H001200_01_Desc,{Power} to {JobFlags} of {PropertyFlags}\n"
            "Text_SkillDesc_Skill_H001200_01_03_Desc,The third: {Power}\n"
            "Text_SkillDesc_Skill_H001200_02_Desc,For {JobFlags} and {PropertyFlags}\n"
            "Text_SkillDesc_Skill_H001200_PS_Desc,{Type} {Rate}%\n"
            "Text_SkillDesc_Skill_H001200_LS_Desc,{Type} {Rate}%\n"
            "Text_SkillDesc_Skill_H00_Desc,No {Power}\n"
            "Text_SkillDesc_StopsBlows, and stops blows\nText_SkillDesc_CoolTime, ({Cost} "
            "s)\nText_SkillDesc_Changes,\"{0}, {1}\"\n"
            "Text_Passive_Shield,Shield of\nText_Leader_Attack,Attack of\n"
            "TextCommonCharacter_Job_Healer,healers\nTextCommonCharacter_Job_Melee,fighters\nTextCommonCharacter_Job_"
            "All,all jobs\n"
            "Text_Common_Prop_Water,water\nText_Common_Prop_All,all elements\n"
            "Text_Inc_Stun_Rate,stuns {0} more\nText_Inc_Power,+{0} power\nText_Dec_Cost,{0} s "
            "sooner\nText_Inc_Magic_Amount,+{0} magic\n");
    }
    // The texts are global, so they would otherwise reach the tests that run later.
    ~Skills() { Localization::clear(); }

    // at() throws if the hero has fewer active skills, so a wrong number fails the test instead of
    // reading past the end.
    Row<CSkillDesc> active(int number) { return tables->GetActiveSkill(1200).at(static_cast<size_t>(number)); }

    TestHeroes store;
    GameDataTable* tables;
};

} // namespace

TEST_F(Skills, AreFoundByHero) {
    EXPECT_EQ(tables->GetActiveSkill(1200).size(), 2);
    EXPECT_EQ(tables->GetLeaderSkill(1200)->SkillName, "Skill_H001200_LS");
    EXPECT_EQ(tables->GetPassiveSkill(1203), nullptr);
    // The table has a leader skill for hero 0, but 0 does not count as a hero.
    EXPECT_EQ(tables->GetLeaderSkill(0), nullptr);
    EXPECT_EQ(tables->GetSkills(1500), nullptr);
    EXPECT_EQ(tables->GetSkillSlotInfo(1200)->active_max_0, 5);
    EXPECT_EQ(tables->GetSkillSlotInfo(1201), nullptr);

    CHeroSkillLevelData level;
    // The row is copied into the argument, and the result tells whether it was found. Values stay
    // text, so Power is "170".
    EXPECT_TRUE(tables->GetSkillLevelData(level, 1200, 1, 3));
    EXPECT_EQ(level.Params["Power"], "170");
    EXPECT_FALSE(tables->GetSkillLevelData(level, 1200, 1, 4));
    EXPECT_FALSE(tables->GetSkillLevelData(level, 1, 1, 1));
    EXPECT_EQ(tables->GetSkillLevelMax(1200, 1), 3);
    // A slot without rows has the highest level 0.
    EXPECT_EQ(tables->GetSkillLevelMax(1200, 5), 0);

    // The loader reads the store again at each call, so replacing the text is enough to try a bad
    // table. It must throw here.
    store.texts["skill_data"] = "id,SkillType\n1200,active\n";
    EXPECT_THROW(tables->Initialize_SkillData(), Error);
}

TEST_F(Skills, HaveDescriptions) {
    EXPECT_EQ(active(0)->GetSkillName(), "Firestorm");
    // Flags choose words by position: 1:0:0:1:0 picks the first and fourth job, 0:1 the second
    // element. When all are set, one common word replaces the list.
    EXPECT_EQ(active(0)->GetSkillDesc(1, false), "150 to healers/fighters of water and stops blows");
    // Level 3 has a text of its own, which goes before the general one. The second argument adds
    // the cooldown.
    EXPECT_EQ(active(0)->GetSkillDesc(3, true), "The third: 170 and stops blows (10 s)");
    // Level 12 takes its values from level 3 but not its text, because texts are looked up by the
    // level that was asked for.
    EXPECT_EQ(active(0)->GetSkillDesc(12, true),
              "170 to healers/fighters of water and stops blows (10 s)"); // the table ends at level 3
    EXPECT_EQ(active(1)->GetSkillDesc(1, true), "For all jobs and all elements"); // a cooldown of 1 s is not shown
    // {Type} becomes a text whose key depends on the kind of skill: Text_Passive_Shield here,
    // Text_Leader_Attack for the leader skill.
    EXPECT_EQ(tables->GetPassiveSkill(1200)->GetSkillDesc(4, true), "Shield of 5%");
    EXPECT_EQ(tables->GetLeaderSkill(1200)->GetSkillDesc(1, true), "Attack of 10%");
    EXPECT_EQ(active(0)->GetSkillCoolTime(3), "10");
    EXPECT_EQ(active(0)->GetSkillCoolTime(4), "10");
    EXPECT_EQ(tables->GetLeaderSkill(1200)->GetSkillCoolTime(1), std::nullopt);

    LogCapture log;
    // Level 0 is described as level 1, and the log mentions it.
    EXPECT_EQ(active(0)->GetSkillDesc(0, false), active(0)->GetSkillDesc(1, false));
    EXPECT_TRUE(log.contains("Skill Level : 0 ??"));
    // The name of this skill, "Skill_H00", contains no hero's number. So no value is found for {Power}.
    EXPECT_EQ(tables->GetActiveSkill(1203)[0]->GetSkillDesc(1, true), "No {Power}");
    EXPECT_EQ(log.count(LogKind::Error), 1);
}

TEST_F(Skills, DescribeTheChangesOfALevel) {
    EXPECT_EQ(active(0)->GetSkillLevelDesc(2), "stuns 5 more");
    // Each change is the difference to level 2: the cost falls from 12 to 10, power rises from 150
    // to 170 and the amount from 5 to 7. AttackType selects the text for the amount.
    // Text_SkillDesc_Changes joins two parts at a time, so three changes use it twice.
    EXPECT_EQ(active(0)->GetSkillLevelDesc(3), "2 s sooner, +20 power, +2 magic");
    EXPECT_EQ(active(0)->GetSkillLevelDesc(4), ""); // the table ends at level 3
    // Level 1 has no level before it to compare with, so the key of the missing text comes back.
    EXPECT_EQ(active(0)->GetSkillLevelDesc(1), "Text_SkillDesc_Skill_H001200_01_01_LevelDesc");
    EXPECT_EQ(tables->GetPassiveSkill(1200)->GetSkillLevelDesc(2), std::nullopt);
    // A text written for the level replaces the computed one. merge adds it and keeps the texts
    // loaded earlier.
    Localization::merge("KEY,English\nText_SkillDesc_Skill_H001200_01_02_LevelDesc,By hand\n");
    EXPECT_EQ(active(0)->GetSkillLevelDesc(2), "By hand");
}

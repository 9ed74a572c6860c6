#include "client/data/Waves.h"

#include <gtest/gtest.h>

#include "client/data/Monsters.h"
#include "client/data/WaveConditionChecker.h"
#include "client/records/CharacterStatInfo.h"
#include "tests/client/data/TestHeroes.h"

using namespace game;

static constexpr auto EASY = DUNGEON_DIFFICULTY::EASY;
static GameDataTable& tables() { return GameDataTable::Instance(); }

static void load(TestTables& texts, const std::string& rows, const std::string& waves) {
    texts.texts["wave_table_dict"] = "id,rows\n" + rows;
    texts.texts["wave_table"] =
        "World,Act,Stage,Zone,WaveRound,Difficult,WaveNo,Condition,RelatedWaveNo,ConditionArgument,ConditionValue,"
        "Direction,"
        "LevelName,SceneName,WaveDelay,CheckerType\n" +
        waves;
    tables().Initialize_WaveDataTable();
}

// The last row names no zone and no round, so it adds a second condition to the wave of the row above.
TEST(Waves, AreSortedAndHaveConditions) {
    TestTables texts;
    load(texts, "DUNGEON_1_3_EASY,2:3:0:1:\n",
         "dungeon,1,3,1,1,easy,11,first,,,,90/270/,,,,\n"
         ",,,1,2,,12,DIE,,,,RANDOM,Level3,Forest,0.5,\n"
         "DUNGEON,1,3,2,3,EASY,23,DIE,ALL,,,,,,,\n"
         ",,,,,,24,HP,1,,40,180,Level3b,Cave,2,ECheckGroupType_And\n");
    auto waves = tables().GetStageData(WORLD_TYPE::DUNGEON, 1, 3, EASY);
    ASSERT_EQ(waves.size(), 3u);
    EXPECT_EQ(waves[0]->waveNo, 11);
    EXPECT_EQ(waves[0]->Direction, (std::vector<float>{90, 270}));
    EXPECT_EQ(waves[0]->checkers[0]->checkType(), WaveConditionChecker::CHECKER_TYPE::FIRST);
    EXPECT_EQ(waves[1]->checkers[0]->relatedWaveNo, std::vector<int>{1});
    EXPECT_TRUE(waves[1]->Direction.empty());

    auto& last = *waves[2];
    EXPECT_EQ(last.waveNo, 23);
    ASSERT_EQ(last.checkers.size(), 2u);
    EXPECT_EQ(last.checkers[0]->relatedWaveNo, (std::vector<int>{1, 2}));
    EXPECT_EQ(last.checkers[0]->relation_type, WaveConditionChecker::RELATION_TYPE::AND);
    EXPECT_EQ(last.LevelName, "Level3b");
    EXPECT_EQ(last.waveDelayTime, 2);
    EXPECT_EQ(last.checkerGroupType, SWaveInfo::ECheckerGroupType::ECheckGroupType_And);

    EXPECT_EQ(tables().GetZoneCount(WORLD_TYPE::DUNGEON, 1, 3, EASY), 3); // an empty cell counts as a change of zone
    EXPECT_EQ(tables().GetWaveData(WORLD_TYPE::DUNGEON, 1, 3, 1, EASY).size(), 2u);
    EXPECT_TRUE(tables().GetWaveData(WORLD_TYPE::DUNGEON, 1, 3, 3, EASY).empty());
    EXPECT_EQ(tables().GetStageName(WORLD_TYPE::DUNGEON, 1, 3, EASY), "Level3b"); // the index lists the last rows first
    EXPECT_EQ(tables().GetSceneName(WORLD_TYPE::DUNGEON, 1, 3, EASY), "Cave");
    EXPECT_EQ(GameDataTable::GetStageID(WORLD_TYPE::DUNGEON, 1, 3, 2, EASY), "DUNGEON_1_3_2_EASY");
}

TEST(Waves, AreEmptyForUnknownStages) {
    TestTables texts;
    load(texts, "", "");
    EXPECT_TRUE(tables().GetStageData(WORLD_TYPE::DUNGEON, 1, 1, EASY).empty());
    EXPECT_EQ(tables().GetZoneCount(WORLD_TYPE::DUNGEON, 1, 1, EASY), 0);
    EXPECT_EQ(tables().GetZoneCount(WORLD_TYPE::ARENATWO, 1, 1, EASY), 1);
    EXPECT_EQ(tables().GetStageName(WORLD_TYPE::DUNGEON, 1, 1, EASY), "");
    EXPECT_EQ(tables().GetSceneName(WORLD_TYPE::DUNGEON, 1, 1, EASY), std::nullopt);
}

TEST(Waves, ReportUnreadableTexts) {
    TestTables texts;
    load(texts, "ADVENT_900000_1_EASY,0:1\nDUNGEON_1_1_EASY,2\nDUNGEON_1_2_EASY,3\n",
         "ADVENT,900000,1,1,1,EASY,11,FIRST,,,,,,,,\n"
         "ADVENT,899999,1,1,1,EASY,12,FIRST,,,,,,,,\n"
         "DUNGEON,1,1,1,2,EASY,11,HP,1,,much,,,,,\n"
         "DUNGEON,1,2,1,1,SIMPLE,11,FIRST,,,,,,,,\n");
    // The index names two rows. One of them is left out, since its act is above 899999.
    EXPECT_EQ(tables().ParseStageWaves("ADVENT_900000_1_EASY").size(), 1u);
    EXPECT_THROW(tables().ParseStageWaves("DUNGEON_1_2_EASY"), FormatError);
    try {
        tables().ParseStageWaves("DUNGEON_1_1_EASY");
        FAIL();
    } catch (const Error& error) {
        EXPECT_NE(std::string(error.what()).find("), Key(DUNGEON_1_1_EASY), Wave(2)"), std::string::npos)
            << error.what();
    }
}

// ---- Monsters ----

static Shared<SMonsterInfo> monster(const std::string& skills, const std::string& abilities = "") {
    return GameDataTable::GetStringToMonsterInfo(1500, 31, MonsterType::Boss, skills, abilities, 0, false, 1, 0, 1);
}

TEST(Monsters, ParseSkillsAndStats) {
    auto golem = monster(" 1:5.5/101:0:2:[Type=A|Rate=0.5]/ ");
    ASSERT_TRUE(golem);
    EXPECT_EQ(golem->usedSkills, (std::vector<int>{1, 101}));
    EXPECT_EQ(golem->usedSkillCooltime[0], 5.5f);
    EXPECT_EQ(golem->usedSkillLevel, (std::vector<int>{1, 2}));
    EXPECT_EQ(golem->usedSkillPropValues[1], (SMonsterInfo::Properties{{"Type", "A"}, {"Rate", "0.5"}}));
    EXPECT_TRUE(golem->HasPassive());
    EXPECT_FALSE(golem->HasLeader());
    for (const char* mistake : {"1", "1:fast", "1:5:1:[Type]"}) EXPECT_FALSE(monster(mistake)) << mistake;
    EXPECT_FALSE(monster("", "AtkPercent:strong"));
}

TEST(Monsters, MultiplyTheirStats) {
    auto golem = monster("", "hppercent:1.5/AtkPercent:0.5/Speed:2");
    golem->ModifyStat(); // does nothing without stats
    golem->statInfo = make<CharacterStatInfo>();
    golem->statInfo->HP = 1001;
    golem->statInfo->ATK = 5;
    golem->ModifyStat();
    EXPECT_EQ(golem->statInfo->HP, 1502);
    EXPECT_EQ(golem->statInfo->HPMaximum, 1502);
    EXPECT_EQ(golem->statInfo->ATK, 2);
}

TEST(Monsters, AreFoundByGroup) {
    TestHeroes texts;
    texts.load();
    texts.texts["mob_data_dict"] = "no,row\n7,0\n7,1\n8,1\n9,2\n";
    texts.texts["mob_table"] =
        "No,Monster_1_No,Monster_1_Skills,Monster_4_No,Monster_4_Level,Monster_4_MobType,Monster_5_No,Monster_5_Level,"
        "Monster_5_Place\n"
        "7,1500,broken,1500,31,Boss,1500,31,2\n"
        "8,,,,,,,,\n"
        "x,1500,,,,,,,\n";
    tables().Initialize_MobDataTable();
    auto group = tables().GetMonsterInfos(7);
    ASSERT_EQ(group.size(), 2u);
    EXPECT_EQ(group[0]->PLACE, 4);
    EXPECT_EQ(group[1]->PLACE, 2);
    tables().LoadPrefabs(group);
    ASSERT_TRUE(group[0]->statInfo && group[1]->statInfo);
    EXPECT_NE(group[0]->statInfo, group[1]->statInfo);
    EXPECT_TRUE(tables().GetMonsterInfos(8).empty());
    EXPECT_TRUE(tables().GetMonsterInfos(9).empty());
    EXPECT_THROW(tables().GetMonsterInfos(10), Error);

    load(texts, "DUNGEON_1_3_EASY,0:1:\n", "DUNGEON,1,3,1,1,EASY,7,FIRST\nDUNGEON,1,3,2,1,EASY,7,FIRST\n");
    EXPECT_EQ(tables().GetMonsterInfosForStage(WORLD_TYPE::DUNGEON, EASY, 1, 3).size(), 4u);
}

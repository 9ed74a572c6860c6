#include "client/data/WaveConditionChecker.h"

#include <gtest/gtest.h>

#include "client/data/Waves.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/core/World.h"
#include "tests/client/data/TestTables.h"

using namespace game;

static Shared<CharacterStatInfo> monsterAt(int place, int hp = 1000) {
    auto monster = make<CharacterStatInfo>();
    monster->PLACE_INDEX = place;
    monster->HP = monster->HPMaximum = hp;
    return monster;
}

// Wave 1 has monsters at the positions 3 and 4, wave 2 at 5 and 6. Tests which deaths meet the condition for wave 3.
TEST(WaveConditionChecker, WaitsForDeaths) {
    struct {
        const char* related;
        const char* places;
        std::vector<int> dead;
        bool comes;
    } cases[] = {
        {"1", "", {3}, true},
        {"1", "", {5, 6}, false},
        {"1", "*3/4", {3}, false},
        {"1", "*3/4", {3, 4}, true},
        {"1", "3/4", {4}, true},
        {"1", "3", {4}, false},
        {"1/2", "", {3, 5}, false},
        {"1/2", "", {5, 6}, true},
        {"*1/2", "", {3, 4, 5}, false},
        {"*1/2", "", {3, 4, 5, 6}, true},
        {"*", "", {}, true},
    };
    for (auto& [related, places, dead, comes] : cases) {
        WaveDieChecker checker;
        std::string problem;
        ASSERT_TRUE(checker.Initialize(3, related, places, "", problem)) << problem;
        std::vector<Shared<CharacterStatInfo>> monsters;
        for (int place : {3, 4, 5, 6}) checker.InMonster(place < 5 ? 1 : 2, monsters.emplace_back(monsterAt(place)));
        for (int place : dead) monsters[static_cast<size_t>(place) - 3]->HP = 0;
        EXPECT_EQ(checker.Check(), comes) << related << " at " << places << " with " << dead.size() << " dead";
        checker.Clear();
        EXPECT_FALSE(checker.Check());
    }
}

TEST(WaveConditionChecker, TakesARoundWithoutMonstersForDead) {
    TestTables texts{{"mob_data_dict", "no,row\n5,0\n"}, {"mob_table", "No,Monster_1_No\n5,0\n"}};
    GameDataTable::Instance().Initialize_MobDataTable();
    for (const char* places : {"", "*3/4"}) {
        WaveDieChecker checker;
        std::string problem;
        ASSERT_TRUE(checker.Initialize(3, "1", places, "", problem));
        const auto empty = make<SWaveInfo>();
        empty->waveRound = 1;
        empty->waveNo = 5;
        checker.PostInitialize({empty});
        checker.InNobody(2);
        EXPECT_FALSE(checker.Check());
        checker.InNobody(1);
        EXPECT_TRUE(checker.Check());
    }
}

TEST(WaveConditionChecker, WaitsForLowHealth) {
    WaveHPChecker checker;
    std::string problem;
    ASSERT_TRUE(checker.Initialize(2, "1", "", "33.3", problem));
    auto monster = monsterAt(1, 1001);
    checker.InMonster(1, monster);
    monster->HP = 334;
    EXPECT_FALSE(checker.Check());
    monster->HP = 333;
    EXPECT_TRUE(checker.Check());
}

TEST(WaveConditionChecker, MeasuresTimeFromTheFirstCheck) {
    WaveTimeChecker checker;
    std::string problem;
    ASSERT_TRUE(checker.Initialize(2, "1", "", "1", problem));
    EXPECT_FALSE(checker.Check());
    checker.InMonster(1, monsterAt(1));
    World::run(40, 0.05);
    EXPECT_FALSE(checker.Check());
    World::run(19, 0.05);
    EXPECT_FALSE(checker.Check());
    World::run(2, 0.05);
    EXPECT_TRUE(checker.Check());
    World::reset();
}

TEST(WaveConditionChecker, ReportsUnreadableTexts) {
    std::string problem;
    EXPECT_FALSE(WaveFirstChecker().Initialize(1, "1/x", "", "", problem));
    EXPECT_EQ(problem, "PARSE_ERROR_WAVE: RELATED_WVAE_NO");
    EXPECT_FALSE(WaveFirstChecker().Initialize(1, "1", "a", "", problem));
    EXPECT_EQ(problem, "PARSE_ERROR_WAVE: ARGUMETS");
    EXPECT_FALSE(WaveFirstChecker().Initialize(1, "1", "", "1/2", problem));
    EXPECT_EQ(problem, "PARSE_ERROR_WAVE:VALUES");
    EXPECT_TRUE(WaveFirstChecker().Initialize(1, " ", " ", " ", problem));
}

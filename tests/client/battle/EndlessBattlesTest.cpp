// A battle must begin and end, whatever is wrong with the tables, the records or the heroes.
#include <limits>

#include <gtest/gtest.h>

#include "client/battle/entry/EnterStageScript.h"
#include "client/records/NewItemInformation.h"
#include "client/ui/MessageBox.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

// The game's tables, with other rows for the first stage.
class OtherWaves {
public:
    explicit OtherWaves(const std::string& rows) : before(GameDataTable::LoadGameData) {
        GameDataTable::LoadGameData = [=, this](const std::string& name) {
            if (name == "wave_table_dict") return std::optional<std::string>("id,rows\nDUNGEON_1_1_EASY,0:1:2:\n");
            if (name != "wave_table") return before(name);
            return std::optional<std::string>(
                "World,Act,Stage,Difficult,Zone,WaveRound,WaveNo,Condition,RelatedWaveNo,"
                "ConditionArgument\nDUNGEON,1,1,EASY,1,1,1010111,FIRST,,\n" +
                rows);
        };
    }
    ~OtherWaves() { GameDataTable::LoadGameData = before; }
    OtherWaves(const OtherWaves&) = delete;

private:
    decltype(GameDataTable::LoadGameData) before;
};

TEST(EndlessBattles, EndThoughAWaveNeverComes) {
    const std::string row = "DUNGEON,1,1,EASY,1,";
    for (const std::string& rows : {
             row + "2,1010112,,,\n" + row + "3,1010112,DIE,2,\n", // wave 2 has no condition, and wave 3 waits for it
             // Wave 2 waits for a missing wave, and wave 3 for itself.
             row + "2,1010112,DIE,7,\n" + row + "3,1010112,DIE,3,\n",
             row + "2,1010112,DIE,1,*77\n" + row + "3,1010112,TIME,2,\n", // wave 2 waits for a missing monster
         }) {
        SCOPED_TRACE(rows);
        const OtherWaves tables(rows);
        BattleGround ground;
        for (int place = 0; place < 4; place++) ground.realHero(1100, 6, 60, place);
        ground.run(ground.begin(), 200);
        EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::WIN});
    }
}

TEST(EndlessBattles, LeadBackWhenTheyFail) {
    BattleGround ground(1, WORLD_TYPE::ARENA_OFFENSE);
    ground.realHero(1100, 3, 1, 0);
    ground.entry.arenaOpponentHeroes.push_back(BattleGround::recordOf(7, 1, 1)); // there is no such hero
    const BoxScript boxes;
    const Battle& battle = ground.begin();
    ground.run(battle, 10);
    EXPECT_TRUE(battle.LEVEL_ENDED());
    EXPECT_TRUE(ground.screen->results.empty());
}

// The records of other players may contain any numbers.
TEST(EndlessBattles, BeginWithDamagedRecords) {
    BattleGround ground(1, WORLD_TYPE::ARENA_OFFENSE);
    ground.realHero(1100, 3, 1, 0);
    auto item = make<NewItemInformation>();
    item->id = 5;
    item->main_stat = ITEM_STAT::HpPoint;
    item->opt1_stat = static_cast<ITEM_STAT>(99);
    item->opt2_stat = ITEM_STAT::HpPoint;
    item->main_value = item->opt1_value = item->opt2_value = item->opt2_value_01 = std::numeric_limits<int>::max();
    auto opponent = BattleGround::recordOf(1100, 99, std::numeric_limits<int>::max());
    opponent->itemSlot0 = 5;
    opponent->ITEMS = make<OrderedMap<int64_t, Shared<NewItemInformation>>>();
    opponent->ITEMS->set(5, item);
    ground.oppose(opponent);
    ground.run(ground.begin(), 100);
    EXPECT_EQ(opponent->STAT()->HP, std::numeric_limits<int>::max());
    EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::LOSE});
}

TEST(EndlessBattles, WaitForNobodyWhoEntersAsleep) {
    BattleGround ground(1, WORLD_TYPE::DUNGEON, 1, 2);
    PlayerController& hero = ground.realHero(1100, 6, 60, 0);
    ground.realHero(3100, 6, 60, 1);
    ground.entry.object().keep();
    ground.screen->object().keep();
    ground.enterZone(1);
    for (int frame = 0; frame < 200 && !hero.bStartWalking; frame++) World::frame(0.02);
    hero.Status.ActiveStatus(EffectType::Stun, 1, 4, nullptr);
    EXPECT_TRUE(hero.bStartWalking);
    World::run(2);
    EXPECT_FALSE(Battle::Current()->IsPlaying());
    for (int frame = 0; frame < 1000 && !Battle::Current()->IsPlaying(); frame++) World::frame(0.02);
    EXPECT_TRUE(Battle::Current()->IsPlaying());
}

} // namespace
} // namespace game

#include <gtest/gtest.h>

#include "client/data/GameDataTable.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "tests/client/data/TestHeroes.h"
#include "tests/client/model/TestUserData.h"

namespace game {
namespace {

TEST(PlayerTables, UseThePlayersState) {
    TestHeroes texts;
    texts.load();
    auto& tables = GameDataTable::Instance();
    std::string text = "old";
    EXPECT_FALSE(tables.GetDataTableFromServer("hero_table", text));
    EXPECT_EQ(text, "");
    EXPECT_EQ(tables.GetCharacterInfoFromSlotID(7), nullptr);

    TestUserData& data = TestUserData::make();
    data.csv_tables->add("hero_table", "vnum\n");
    EXPECT_TRUE(tables.GetDataTableFromServer("hero_table", text));
    EXPECT_EQ(text, "vnum\n");

    auto hero = make<CharacterInformation>();
    hero->vnum = 1200;
    hero->star_rate = 2;
    hero->level = 2;
    data.charInfo->add(7, hero);
    EXPECT_EQ(tables.GetCharacterInfoFromSlotID(7)->LEVEL, 2);
    EXPECT_EQ(tables.GetCharacterInfoFromSlotID(8), nullptr);
    World::reset();
}

TEST(PlayerTables, FindTheEndOfAnOpening) {
    TestTables texts{{"world_dungeon_proto",
                      "id,world_type,act,stage,open_time01,open_time02,open_min,open_day,open_date,close_date\n"
                      "1,GUERILLA,1,1,12:00,23:00,120,1,,\n" // on Mondays
                      "2,CULVERT,1,1,,,,,2024-01-01,2024-01-09 06:00\n"
                      "3,ADVENT,1,1,,,,1/2,,\n"}};
    auto& tables = GameDataTable::Instance();
    tables.Initialize_WorldDungeonInfoTable();
    const DateTime monday(2024, 1, 8), never = DateTime::min();
    struct {
        WORLD_TYPE world;
        DateTime now, end;
    } cases[] = {
        {WORLD_TYPE::DUNGEON, monday, DateTime::max()},
        {WORLD_TYPE::GUERILLA, monday.addHours(13), monday.addHours(14)},
        {WORLD_TYPE::GUERILLA, monday.addHours(14), never},
        {WORLD_TYPE::GUERILLA, monday.addHours(24.5), monday.addHours(25)}, // the opening of 23:00 lasts past midnight
        {WORLD_TYPE::GUERILLA, monday.addHours(36.5), never},
        {WORLD_TYPE::CULVERT, monday, monday.addHours(30)},
        {WORLD_TYPE::CULVERT, monday.addDays(2), never},
        {WORLD_TYPE::ADVENT, monday.addHours(1), monday.addDays(1)},
        {WORLD_TYPE::ADVENT, monday.addDays(2), never},
        {WORLD_TYPE::WORLDBOSS, monday, never},
    };
    for (auto& [world, now, end] : cases) {
        DateTime::setClock(now);
        EXPECT_EQ(tables.GetDungeonCloseDate(world), end) << enumText(world) << " at " << now.text();
    }
    DateTime::setClock({});
    World::reset();
}

} // namespace
} // namespace game

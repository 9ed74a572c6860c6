/*
 * Checks how the hall of the arena names a week, places its blocks and steps to the next page. The
 * tests use the script directly and compare its public fields. The last one also sets the server's
 * answers through TestUserData and runs the world, because a step ends only after some frames.
 */
#include "client/arena/HallOfArenaScript.h"

#include <gtest/gtest.h>

#include "client/records/ArenaRecords.h"
#include "engine/core/World.h"
#include "engine/widgets/Localization.h"
#include "tests/client/model/TestUserData.h"

namespace game {
namespace {

TEST(HallOfArena, NamesTheWeekOfTheDayBefore) {
    struct {
        DateTime date;
        int year, week;
    } cases[] = {{DateTime(2023, 1, 9), 2023, 2}, // January 8 was the first day of the second week
                 {DateTime(2023, 1, 2), 2023, 1},
                 {DateTime(2024, 1, 1), 2023, 53},
                 {DateTime(2024, 1, 2), 2024, 1}};
    // The year follows the day before as well: January 1, 2024 leads to December 31, 2023, a
    // Sunday that opens week 53 of 2023.
    for (auto& [date, year, week] : cases)
        EXPECT_EQ(HallOfArenaScript::MakeDateString(date), localized("Text_HallOfArena_DateFormat", year, week))
            << date.text();
}

// The hall seems endless: beside the block with the chosen entry, there is always another block on both sides.
TEST(HallOfArena, LaysItsBlocksAroundTheChosenEntry) {
    auto& hall = World::make("Hall").add<HallOfArenaScript>();
    hall.BlockOffset = 10;
    for (int i = 0; i < 4; i++) hall.BlockBase.emplace_back(hall.object().addChild("Block"));
    for (int entry : {0, 1, 2, 3, 7, 30, 3, 0}) {
        hall.CurSpotIdx = entry;
        hall.RepositionBlocks();
        // Three entries share a block, and the four objects take turns. Entry 30 lies in block 10,
        // shown by object 10 % 4 = 2 at x = -100, between object 1 at -90 and object 3 at -110.
        const auto block = static_cast<size_t>(entry / 3);
        EXPECT_EQ(hall.BlockBase[block % 4]->transform().localPosition().x, -10.0f * static_cast<float>(block));
        EXPECT_EQ(hall.BlockBase[(block + 3) % 4]->transform().localPosition().x,
                  -10 * (static_cast<float>(block) - 1));
        EXPECT_EQ(hall.BlockBase[(block + 1) % 4]->transform().localPosition().x,
                  -10 * (static_cast<float>(block) + 1));
    }
    World::reset();
}

TEST(HallOfArena, StaysWhereItIsIfTheNextPageIsRefused) {
    TestUserData& data = TestUserData::make();
    auto page = make<std::vector<Shared<HallOfHonorInformation>>>();
    for (int i = 0; i < 3; i++) page->push_back(make<HallOfHonorInformation>());
    auto& hall = World::make("Hall").add<HallOfArenaScript>();
    hall.PrevButton = hall.object().addChild("Prev");
    auto answer = [&](ListOf<HallOfHonorInformation> entries) {
        data.answers("GetHallOfHonor", std::move(entries), 2);
    };
    auto step = [&] {
        hall.OnPrev();
        hall.OnPrev(); // ignored: the first step has not ended yet
        World::run(20);
        return std::pair(hall.CurSpotIdx, hall.Page);
    };
    answer(page);
    World::run(20);
    // The last of the three entries of page 0, so the next step needs page 1.
    hall.CurSpotIdx = 2;
    answer(nullptr);
    // The following step must succeed, so a refusal may not leave the script waiting for the first
    // step to end.
    EXPECT_EQ(step(), std::pair(2, 0));
    answer(page);
    EXPECT_EQ(step(), std::pair(3, 1));
    World::reset();
}

} // namespace
} // namespace game

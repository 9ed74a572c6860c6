#include <gtest/gtest.h>

#include "client/records/Party.h"
#include "engine/base/Error.h"

using namespace game;

TEST(Party, HasEightPlaces) {
    Party party(2, {7, 8, 0, 9, 0, 0, 11, 12, 13, 14});
    EXPECT_EQ(party.leader, 2);
    EXPECT_EQ(party.Count(), 5);
    EXPECT_EQ(party.Get(7), 12);
    EXPECT_THROW(party.Get(8), ArgumentError);
    EXPECT_THROW(party.Get(-1), IndexError);
    EXPECT_THROW(party.Set(-1, 5), ArgumentError);
    EXPECT_EQ(party.GetPartySlot(9), 4);
    EXPECT_EQ(party.GetPartySlot(11), 0); // 11 is in the seventh slot; only six are searched
    Party other = party;
    other.slot7 = 1;
    EXPECT_NE(party, other);
}

TEST(Party, ReplacesALeaderThatHasLeft) {
    struct {
        int leader;
        std::vector<int64_t> ids;
        int expected;
    } cases[] = {{1, {7, 8}, 1}, {1, {7, 0, 9}, 0}, {3, {0, 0, 0, 0, 0, 5, 6}, 5}, {2, {}, -1}, {-1, {0, -4}, 1}};
    for (auto& given : cases) {
        Party party(given.leader, given.ids);
        party.RefreshLeader();
        EXPECT_EQ(party.leader, given.expected);
    }
}

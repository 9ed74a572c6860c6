#include "engine/base/Random.h"

#include <gtest/gtest.h>

#include <climits>
#include <cmath>
#include <functional>
#include <map>
#include <numeric>

namespace engine {

TEST(Random, RepeatsWithTheSameSeed) {
    Random a(7), b(7), other(8);
    int same = 0;
    for (int i = 0; i < 100; i++) {
        uint32_t drawn = a.bits();
        EXPECT_EQ(drawn, b.bits());
        same += drawn == other.bits();
    }
    EXPECT_LT(same, 3);
    // Seeds that were stored by an older version must give the same numbers.
    a.seed(0);
    EXPECT_EQ(a.bits(), 0x509946a4u);
}

TEST(Random, DrawsIntegersEvenly) {
    struct {
        int from, below, lowest, highest;
    } cases[] = {
        {0, 5, 0, 4}, {-2, 3, -2, 2}, {5, 0, 1, 5}, {4, 4, 4, 4}, {INT_MAX - 1, INT_MAX, INT_MAX - 1, INT_MAX - 1}};
    Random random(1);
    for (auto& c : cases) {
        std::map<int, int> counts;
        const int draws = 10000;
        for (int i = 0; i < draws; i++) counts[random.range(c.from, c.below)]++;
        int expected = c.highest - c.lowest + 1;
        EXPECT_EQ(counts.begin()->first, c.lowest);
        EXPECT_EQ(counts.rbegin()->first, c.highest);
        for (auto& [number, count] : counts) EXPECT_NEAR(count, draws / expected, 250) << number;
    }
    bool low = false, high = false;
    for (int i = 0; i < 100; i++) (random.range(INT_MIN, INT_MAX) < 0 ? low : high) = true;
    EXPECT_TRUE(low && high);
}

TEST(Random, DrawsRealNumbersWithinBounds) {
    Random random(2);
    double sum = 0;
    for (int i = 0; i < 10000; i++) {
        float drawn = random.range(-2.0f, 4.0f);
        ASSERT_TRUE(drawn >= -2 && drawn <= 4);
        sum += drawn;
    }
    EXPECT_NEAR(sum / 10000, 1, 0.1);
    EXPECT_EQ(random.range(0.1f, 0.1f), 0.1f);
    // `next` is the first float after 1, so only 1 and `next` can be drawn.
    float next = std::nextafter(1.0f, 2.0f);
    int ends[2] = {};
    for (int i = 0; i < 100; i++) ends[random.range(1.0f, next) == next]++;
    EXPECT_GT(ends[0], 20);
    EXPECT_GT(ends[1], 20);
    for (int i = 0; i < 1000; i++) {
        ASSERT_TRUE(random.chance(1));
        ASSERT_FALSE(random.chance(0));
    }
}

TEST(Random, ShufflesAndPicks) {
    Random random(3);
    std::map<std::vector<int>, int> orders;
    for (int i = 0; i < 6000; i++) {
        std::vector<int> list{1, 2, 3};
        random.shuffle(list);
        orders[list]++;
    }
    EXPECT_EQ(orders.size(), 6u);
    for (auto& [order, count] : orders) EXPECT_NEAR(count, 1000, 150);
    EXPECT_EQ(random.pick(std::vector<int>{}), nullptr);
}

TEST(Random, PicksByWeight) {
    Random random(4);
    const std::vector<int> weights{0, 1, -5, 3, 0};
    std::map<int, int> counts;
    for (int i = 0; i < 4000; i++) counts[*random.pick(weights, std::identity())]++;
    EXPECT_EQ(counts.size(), 2u);
    EXPECT_NEAR(counts[1], 1000, 150);
    EXPECT_EQ(random.pick(std::vector<int>{0, 0}, std::identity()), nullptr);
}

} // namespace engine

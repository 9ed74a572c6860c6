#include "engine/base/Number.h"

#include <gtest/gtest.h>

#include <limits>

namespace engine {

constexpr double Infinite = std::numeric_limits<double>::infinity();

TEST(Number, RoundsToIntegers) {
    struct {
        double value;
        int rounded;
        int cut;
    } cases[] = {
        {0.5, 0, 0},
        {1.5, 2, 1},
        {2.5, 2, 2},
        {-0.5, 0, 0},
        {-1.5, -2, -1},
        {-2.5, -2, -2},
        {2.51, 3, 2},
        {2e9, 2000000000, 2000000000},
        {2147483647.5, INT_MAX, INT_MAX},
        {3e9, INT_MAX, INT_MAX},
        {-2147483648.5, INT_MIN, INT_MIN},
        {-Infinite, INT_MIN, INT_MIN},
        {Infinite, INT_MAX, INT_MAX},
        {std::nan(""), 0, 0},
    };
    for (auto& c : cases) {
        EXPECT_EQ(roundToInt(c.value), c.rounded) << c.value;
        EXPECT_EQ(cutToInt(c.value), c.cut) << c.value;
    }
    EXPECT_EQ(roundToInt(2147483648.0f), INT_MAX);
    EXPECT_EQ(roundToInt(0.49999997f), 0);
    EXPECT_EQ(roundToInt64(9223372036854775807.0), INT64_MAX);
    EXPECT_EQ(roundToInt64(-9.3e18), INT64_MIN);
    EXPECT_EQ(roundToInt64(4503599627370497.0), 4503599627370497);
}

TEST(Number, RoundsToDecimals) {
    struct {
        double value;
        int decimals;
        double expected;
    } cases[] = {
        {0.25, 1, 0.2},       {0.35, 1, 0.4},
        {-0.25, 1, -0.2},     {0.12345, 4, 0.1234},
        {1.23456, 4, 1.2346}, {2.5, 0, 2},
        {1e300, 4, 1e300},    {4503599627370497.0, 1, 4503599627370497.0},
        {std::nan(""), 1, 0}, {Infinite, 1, std::numeric_limits<double>::max()},
    };
    for (auto& c : cases) EXPECT_EQ(roundTo(c.value, c.decimals), c.expected) << c.value;
}

TEST(Number, ClampsShares) {
    EXPECT_EQ(clamp01(std::nanf("")), 0);
    EXPECT_EQ(mix(2.0f, 4.0f, 7.0f), 4);
    EXPECT_EQ(mix(2.0f, 4.0f, 0.25f), 2.5f);
}

} // namespace engine

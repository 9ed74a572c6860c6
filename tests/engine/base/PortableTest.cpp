#include "engine/base/Portable.h"

#include <bit>
#include <cmath>
#include <limits>

#include <gtest/gtest.h>

#include "engine/base/Random.h"

namespace engine {

TEST(Portable, GivesTheSameNumbersOnEveryMachine) {
    Random dice(1);
    uint64_t digest = 0;
    double farthest = 0;
    auto take = [&](double value, double usual) {
        digest = (digest ^ std::bit_cast<uint64_t>(value)) * 1099511628211u;
        farthest = std::max(farthest, std::abs(value - usual) / std::max(1.0, std::abs(usual)));
    };
    for (int i = 0; i < 20000; i++) {
        const double x = dice.range(-20.0f, 20.0f), y = dice.range(-20.0f, 20.0f), base = std::abs(x);
        take(sine(x), std::sin(x));
        take(cosine(x), std::cos(x));
        take(arcTangent(y, x), std::atan2(y, x));
        take(power(base, y), std::pow(base, y));
    }
    EXPECT_LT(farthest, 1e-13);
    EXPECT_EQ(digest, 4079518711901128513u);
}

TEST(Portable, KnowsTheLimits) {
    constexpr double pi = 3.14159265358979, endless = std::numeric_limits<double>::infinity();
    struct {
        const char* what;
        double value, expected;
    } cases[] = {
        {"no direction", arcTangent(0, 0), 0},
        {"back", arcTangent(0, -1), pi},
        {"back from below", arcTangent(-0.0, -1), -pi},
        {"down", arcTangent(-2, 0), -pi / 2},
        {"to 0", power(3, 0), 1},
        {"0 to 0", power(0, 0), 1},
        {"0", power(0, 0.7), 0},
        {"1", power(1, 64000), 1},
        {"too large", power(1.99, 64000), endless},
        {"too small", power(0.5, 64000), 0},
    };
    for (auto& [what, value, expected] : cases)
        if (expected == endless) EXPECT_EQ(value, expected) << what;
        else EXPECT_NEAR(value, expected, 1e-14) << what;
}

} // namespace engine

#include "engine/base/Random.h"

#include <bit>
#include <chrono>

namespace engine {

Random::Random() { seed(static_cast<uint64_t>(std::chrono::system_clock::now().time_since_epoch().count())); }
Random::Random(uint64_t start) { seed(start); }

// The algorithm splitmix64: similar seeds give unrelated numbers.
void Random::seed(uint64_t start) {
    for (uint64_t& part : state) {
        start += 0x9e3779b97f4a7c15;
        uint64_t mixed = start;
        mixed = (mixed ^ (mixed >> 30)) * 0xbf58476d1ce4e5b9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94d049bb133111eb;
        part = mixed ^ (mixed >> 31);
    }
}

// The algorithm xoroshiro128+.
uint64_t Random::next() {
    uint64_t a = state[0], b = state[1];
    uint64_t result = a + b;
    b ^= a;
    state[0] = std::rotl(a, 24) ^ b ^ (b << 16);
    state[1] = std::rotl(b, 37);
    return result;
}

uint32_t Random::bits() { return static_cast<uint32_t>(next() >> 32); }

int Random::range(int from, int below) {
    int64_t width = static_cast<int64_t>(below) - from;
    uint64_t count = static_cast<uint64_t>(width < 0 ? -width : width);
    // The upper 64 bits of the product are evenly distributed from 0 to count - 1, without a division.
    auto drawn = static_cast<int64_t>((static_cast<unsigned __int128>(next()) * count) >> 64);
    return static_cast<int>(width < 0 ? from - drawn : from + drawn);
}

float Random::range(float from, float to) {
    constexpr double steps = (1 << 24) - 1;
    double share = static_cast<double>(next() >> 40) / steps;
    return static_cast<float>(from * (1 - share) + to * share);
}

Random& gameRandom() {
    static Random stream;
    return stream;
}

} // namespace engine

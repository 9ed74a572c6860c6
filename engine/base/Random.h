#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <utility>
#include <vector>

namespace engine {

// A fast random number generator. The same seed gives the same numbers on every machine.
class Random {
public:
    Random(); // seeded with the time
    explicit Random(uint64_t seed);

    void seed(uint64_t seed);
    uint32_t bits();
    int range(int from, int below); // includes `from`, but not `below`; equal bounds return `from`
    float range(float from, float to); // includes both bounds
    float unit() { return range(0.0f, 1.0f); }
    bool chance(float share) { return static_cast<float>(bits() >> 8) * 0x1p-24f < share; } // share 0: never, 1: always

    template <class T>
    const T* pick(const std::vector<T>& list) {
        return list.empty() ? nullptr : &list[static_cast<size_t>(range(0, static_cast<int>(list.size())))];
    }
    template <class T, class F>
    const T* pick(const std::vector<T>& list, F weightOf) { // chances are proportional to weights; null if all are 0
        int64_t total = 0;
        for (const T& entry : list) total += std::max(0, weightOf(entry));
        int64_t left = total == 0 ? 0 : range(0, static_cast<int>(total));
        for (const T& entry : list)
            if ((left -= std::max(0, weightOf(entry))) < 0) return &entry;
        return nullptr;
    }
    template <class T>
    void shuffle(std::vector<T>& list) {
        for (int i = static_cast<int>(list.size()) - 1; i > 0; i--)
            std::swap(list[static_cast<size_t>(i)], list[static_cast<size_t>(range(0, i + 1))]);
    }

private:
    uint64_t next();

    uint64_t state[2];
};

// Random numbers for the rules of the game, for example in battles. Visual effects use a Random of their own, so that a
// battle ends the same with and without them.
Random& gameRandom();

} // namespace engine

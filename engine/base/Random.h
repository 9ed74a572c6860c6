#pragma once

#include <cstddef>
#include <cstdint>
#include <utility>
#include <vector>

namespace engine {

// A small fast stream of random numbers that repeats after the same seed on every machine.
class Random {
public:
    Random();                        // seeded by time
    explicit Random(uint64_t seed);

    void seed(uint64_t seed);
    uint32_t bits();
    int range(int from, int below); // upper end never drawn; equal ends give that number; turned round: below+1 to from
    float range(float from, float to); // both ends possible
    float unit() { return range(0.0f, 1.0f); }
    bool chance(float share) { return static_cast<float>(bits() >> 8) * 0x1p-24f < share; } // 0 never, 1 always

    template <class T>
    const T* pick(const std::vector<T>& list) { // none of an empty list
        return list.empty() ? nullptr : &list[static_cast<size_t>(range(0, static_cast<int>(list.size())))];
    }
    template <class T>
    void shuffle(std::vector<T>& list) { // from the last place down
        for (int i = static_cast<int>(list.size()) - 1; i > 0; i--)
            std::swap(list[static_cast<size_t>(i)], list[static_cast<size_t>(range(0, i + 1))]);
    }

private:
    uint64_t next();

    uint64_t state[2];
};

// The one stream of the game. Who needs draws that repeat by themselves makes a Random of their own.
Random& gameRandom();

} // namespace engine

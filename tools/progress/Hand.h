#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "client/Game.h"

namespace game {

class PlayerController;

// How a player uses his hand in a fight. Hand.cpp tells what each of them does.
enum class Way { Watches, Auto, Keeps, Slowly, Acts, Hurries, Ties, count };
constexpr std::array<std::string_view, static_cast<size_t>(Way::count)> wayNames{"watches", "auto", "keeps",
                                                                                 "slowly",  "acts", "hurries",
                                                                                 "ties"};

// Call it in each step of a fight.
class Hand {
public:
    explicit Hand(Way way) : way(way) {}

    void operator()();

private:
    struct Seen {
        const PlayerController* reason = nullptr;
        float since = 0;
    };

    const Way way;
    std::vector<Seen> seen; // by each answer
    float lastTouch = 0;
};

} // namespace game

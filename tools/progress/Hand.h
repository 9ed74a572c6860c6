#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "client/Game.h"

namespace game {

class PlayerController;

// How a simulated player touches the screen in a fight. The rules are in Hand.cpp.
enum class Way {
    Watches, // touches nothing
    Auto, // leaves all skills to Auto
    Keeps, // saves only the skill that cures all heroes, and needs four seconds between two touches
    Slowly, // does most of what Acts does, but two seconds late
    Acts, // answers each danger as the icons of the game advise
    Hurries, // casts each skill at once
    Ties, // ties the enemies together, then strikes them
    count
};
constexpr std::array<std::string_view, static_cast<size_t>(Way::count)> wayNames{"watches", "auto", "keeps",
                                                                                 "slowly",  "acts", "hurries",
                                                                                 "ties"};

// Touches the screen as a player with the given Way would. Call it in each step of a fight.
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
    std::vector<Seen> seen; // for each rule: the unit that needs a touch, and since which battle time
    float lastTouch = 0;
};

} // namespace game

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
    Auto, // the game's automatic mode casts all skills
    Keeps, // casts skills as soon as they are ready, but saves the cure for all heroes until several are weak
    Slowly, // does most of what Acts does, but needs two seconds to react
    Acts, // does what the icons over the units advise
    Hurries, // casts all skills as soon as they are ready
    Ties, // links all enemies, so that their boss takes the damage of every hit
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
        const PlayerController* reason = nullptr; // the unit because of which a rule proposes a touch, or null
        float since = 0; // battle time at which `reason` was set
    };

    const Way way;
    std::vector<Seen> seen; // one entry for each rule in Hand.cpp
    float lastTouch = 0;
};

} // namespace game

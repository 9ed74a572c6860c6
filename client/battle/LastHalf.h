#pragma once

#include "client/Game.h"

namespace game {

class PlayerController;

// What a blow takes from a hero of the story. However many strike him at once, they take a quarter of his health, and what is
// more only little by little. The last half of it lasts for four seconds and three blows, and he does not fall before his gauge
// has blinked for a while, also when a heal has come between: the player can see it and help. In return, such blows are a little
// stronger.
int blowInStory(PlayerController& hero, int damage, bool isDamageOverTime);

// While it lives, blows fall that could be seen for seconds: a circle on the ground, a bomb. They take all that they can. Only
// who had more than half of his health keeps a little.
class SeenBlow {
public:
    explicit SeenBlow(bool wasSeen = true) : before(isFalling) { isFalling |= wasSeen; }
    ~SeenBlow() { isFalling = before; }
    SeenBlow(const SeenBlow&) = delete;

    static inline bool isFalling = false;

private:
    const bool before;
};

} // namespace game

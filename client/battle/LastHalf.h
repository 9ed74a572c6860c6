#pragma once

#include <vector>

#include "client/Game.h"

namespace game {

class PlayerController;

// What a blow takes from a hero of the story: a tenth of his health, unless it was announced. However many strike him at
// once, they take a fifth, and what is more only little by little. The last half of it lasts for four seconds and three
// blows, and he does not fall before his gauge has blinked for a while, also when a heal has come between: the player can
// see it and help. A heal in need also halves the blows of the next four seconds. In return, they are a little stronger
// otherwise, and more so on hard and hell.
int blowInStory(PlayerController& hero, int damage, bool isDamageOverTime);

// He has little health left, or loses the second half of it so quickly that he needs help now.
bool isInTrouble(const PlayerController& hero);

// Who needs help most, for the words on the screen, for healers and for Auto: whoever is in trouble, then the one with the
// least health. A healer passes over whom no heal reaches, and comes last himself. Null: nobody stands there.
PlayerController* worstOff(std::vector<PlayerController*> units, const PlayerController* healer = nullptr);

// Who stands there and strikes him.
std::vector<PlayerController*> assailantsOf(const PlayerController& hero);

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

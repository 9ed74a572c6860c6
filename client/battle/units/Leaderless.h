#pragma once

#include <string>
#include <utility>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/core/Routine.h"

namespace game {

class PlayerController;

// Added to a monster when the last key monster has fallen, or hardly anybody is left: it runs off the ground, and is gone a
// moment later. What cannot run falls.
class Leaderless : public Component {
public:
    void Follow(PlayerController& leader, float seconds);
    void Wait(float seconds) { runsAt += seconds, fallsAt += seconds; } // first: the player looks at something else
    void Say(std::string text) { words = std::move(text); } // when it begins to run
    Routine GoHome(); // the state in which it runs
    void onPhysicsStep() override;

private:
    Ref<PlayerController> leader;
    float runsAt = 0, fallsAt = 0; // battle time
    std::string words;
    float size = 0; // its own scale, once it gets smaller
    bool runs = false;
};

bool runsHome(const PlayerController& monster); // no hero follows it
bool isLeftAlone(const PlayerController& monster); // it may stay when the others have fallen

// One after the other runs away from whoever has fallen, and is gone after so many seconds and more.
void letRun(std::vector<PlayerController*> others, PlayerController& fallen, bool isFilmed, float seconds,
            float between, std::string words);

} // namespace game

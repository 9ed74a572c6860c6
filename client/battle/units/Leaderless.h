#pragma once

#include <string>
#include <utility>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/core/Routine.h"

namespace game {

class PlayerController;

// Makes a monster run away for good: it leaves the ground and disappears after a moment. Added to the remaining
// monsters when the last key monster has died, or when hardly anybody is left. A monster that cannot run dies where it
// stands.
class Leaderless : public Component {
public:
    void Follow(PlayerController& leader, float seconds);
    // Delays the run, for example while the player watches a close-up.
    void Wait(float seconds) { runsAt += seconds, goneAt += seconds; }
    void Say(std::string text) { words = std::move(text); } // shown over its head when it begins to run
    Routine GoHome(); // the state of the unit while it runs away
    void onPhysicsStep() override;

private:
    Ref<PlayerController> leader;
    float runsAt = 0, goneAt = 0; // battle time
    std::string words;
    float size = 0; // scale of the unit before it began to shrink; 0: not yet
    bool runs = false;
};

bool runsHome(const PlayerController& monster); // it runs away, and heroes do not follow it
bool isLeftAlone(const PlayerController& monster); // the zone can be won without its death

// Makes the others run away from the unit that has died. The farthest one says `words` and disappears after `seconds`,
// each further one `interval` seconds after the one before. `isFilmed`: the player watches the death in close-up.
void letRun(std::vector<PlayerController*> others, PlayerController& fallen, bool isFilmed, float seconds,
            float interval, std::string words);

} // namespace game

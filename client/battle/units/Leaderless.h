#pragma once

#include <string>
#include <utility>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/core/Routine.h"

namespace game {

class PlayerController;

// Makes a monster run away for good: it leaves the battlefield and disappears after a moment. Added to the remaining
// monsters when the last key monster (KeyMob) has died, or when only a few monsters are left. A monster that cannot run
// dies where it stands.
class Leaderless : public Component {
public:
    void Follow(PlayerController& leader, float seconds);
    // Delays the run, for example while the player watches a close-up.
    void Wait(float seconds) { runsAt += seconds, goneAt += seconds; }
    void Say(std::string text) { words = std::move(text); } // shown in a speech bubble when the monster begins to run
    Routine GoHome(); // the state of the unit while it runs away
    void onPhysicsStep() override;

private:
    Ref<PlayerController> leader;
    float runsAt = 0, goneAt = 0; // battle time
    std::string words;
    float size = 0; // scale of the unit before it shrinks; 0: it has not begun to shrink
    bool runs = false;
};

bool runsHome(const PlayerController& monster); // the monster runs away, and heroes do not follow it
bool isLeftAlone(const PlayerController& monster); // the zone can be won without its death

// Makes `others` run away after the death of `fallen`. The farthest monster says `words` and disappears after
// `seconds`. The rest disappear one by one, with `interval` seconds in between. `isFilmed`: the player watches the
// death in close-up.
void letRun(std::vector<PlayerController*> others, PlayerController& fallen, bool isFilmed, float seconds,
            float interval, std::string words);

} // namespace game

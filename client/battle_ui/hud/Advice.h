#pragma once

#include "client/Game.h"

namespace game {

// Lets the player read one piece of advice at a time. Whoever wants to show a text that explains something, or tells
// what to do, calls Begin first. False means that the player is still reading something at least as useful: the new
// text is left out, since it would come too late afterwards.
class Advice {
public:
    enum Kind { // from the least to the most useful
        Mentions, // nice to know: it can come at any later time
        Explains, // for example what an enemy's skill does, or why a heal has failed
        Helps, // how to help a hero who has little health left
        Guides // the tutorial, which pauses the fight while it speaks
    };

    bool HasRoom(Kind kind) const;
    bool Begin(Kind kind); // false: there is no room for the text now

private:
    Kind last = Mentions;
    double since = 0; // game time at which the last text began; 0: there was none yet
};

} // namespace game

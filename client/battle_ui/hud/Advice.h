#pragma once

#include "client/Game.h"

namespace game {

// Lets the player read one piece of advice at a time. Call Begin before showing a text that explains something, or says
// what to do. If Begin returns false, the player is still reading something at least as useful. Then leave out the new
// text, since it would come too late afterwards.
class Advice {
public:
    enum Kind { // from the least to the most useful
        Mentions, // nice to know: the text can just as well come later
        Explains, // for example what an enemy's skill does, or why a heal has failed
        Helps, // how to help a hero who has little health left
        Guides // the tutorial, which pauses the fight while it speaks
    };

    bool HasRoom(Kind kind) const;
    bool Begin(Kind kind); // false: the player is still reading another text

private:
    Kind last = Mentions;
    double since = 0; // game time at which the last text began; 0: no text yet
};

} // namespace game

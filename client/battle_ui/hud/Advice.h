#pragma once

#include "client/Game.h"

namespace game {

// One piece of advice at a time. Whoever wants to tell the player what happens, or what to do, asks here first. While he
// still has something more useful to think about, the words are dropped: later they would be late.
class Advice {
public:
    enum Kind { // the later, the more useful
        Mentions, // what he may as well learn later
        Explains, // what a foe does: a note below a name, or "Stopped!"
        Helps, // a hero who is nearly down
        Guides // the guide, who holds the fight for it
    };

    bool HasRoom(Kind kind) const;
    bool Begin(Kind kind); // false: there is no room

private:
    Kind last = Mentions;
    double since = 0; // game time; 0: nobody has said anything
};

} // namespace game

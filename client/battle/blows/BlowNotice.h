#pragma once

#include "client/Game.h"

namespace game {

class PlayerController;
class Skill;

// When a foe may begin a blow that a skill of the heroes could stop. It is announced when one of them can do so in time, and
// begins when the player has had time to. Nothing is announced behind a banner or a lesson. Outside of the story everybody
// strikes as soon as he can.
class BlowNotice {
public:
    static float Longest(); // battle time for which a sign warns of it
    static float Shortest(); // that it leaves in any case

    void Begin() { *this = {}; } // to wait for another blow
    void Wait(const PlayerController& foe, const Skill& blow); // in each frame, until it begins
    bool IsGiven(const Skill& blow) const; // of the cast that comes next
    float Left(const Skill& blow) const; // battle time until it begins at the earliest
    void LeaveTime(float seconds); // at least, from now on, if it is given

private:
    bool MayAnnounce(const PlayerController& foe, const Skill& blow);

    float dueAt = -1, givenAt = -1; // battle time
    float least = 0; // seconds from then on
};

} // namespace game

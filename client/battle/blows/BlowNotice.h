#pragma once

#include "client/Game.h"

namespace game {

class PlayerController;
class Skill;

// Decides when a sign announces a monster's next skill, and when the skill may begin. In story mode, a skill that
// heroes can stop waits for some seconds until one of them can do that in time. After its sign, the player has time to
// react. No sign comes while a banner or the tutorial needs his attention. In other battles, everybody casts as soon as
// he can.
class BlowNotice {
public:
    static float Longest(); // usual time between a sign and its skill, in seconds of battle time
    static float Shortest(); // shortest time between them, if heroes can stop the skill

    void Reset() { *this = {}; } // forgets the last announcement
    void Wait(const PlayerController& foe, const Skill& blow); // in each frame: gives the sign as soon as it may come
    bool IsGiven(const Skill& blow) const; // the next cast of this skill is announced
    float TimeLeft(const Skill& blow) const; // seconds until the announced skill can begin
    void LeaveTime(float seconds); // the announced skill can't begin before this time has passed

private:
    bool MayAnnounce(const PlayerController& foe, const Skill& blow);

    float dueAt = -1, givenAt = -1; // battle time at which the sign could come, and at which it came; -1: not yet
    float minimum = 0; // seconds between givenAt and the start of the skill, at least
};

} // namespace game

#pragma once

#include "client/Game.h"

namespace game {

class PlayerController;
class Skill;

// Decides when a sign, an icon over the monster, announces its next skill, and when that skill may begin. In story
// mode, the sign appears when a hero can stop the monster in time, or after some seconds. The player then has time to
// react. In other battles, all units cast as soon as they can.
class BlowNotice {
public:
    static float Longest(); // a sign appears at most this many seconds (battle time) before its skill is charged
    static float Shortest(); // minimum seconds between a sign and its skill, so that the player can react

    void Reset() { *this = {}; } // forgets the last announcement
    // Call this in each frame. It shows the sign as soon as that is allowed, and removes it if the monster can't cast.
    void Update(const PlayerController& foe, const Skill& blow);
    bool IsGiven(const Skill& blow) const; // the next cast of this skill is announced
    float TimeLeft(const Skill& blow) const; // seconds until the announced skill can begin
    void LeaveTime(float seconds); // delays the announced skill: it begins in `seconds` at the earliest

private:
    bool MayAnnounce(const PlayerController& foe, const Skill& blow);

    // Battle times at which the sign was first allowed (dueAt) and at which it appeared (givenAt). -1: not yet.
    float dueAt = -1, givenAt = -1;
    float minimum = 0; // minimum seconds between givenAt and the start of the skill
};

} // namespace game

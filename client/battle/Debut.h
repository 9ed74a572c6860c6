#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class Modifier;
class PlayerController;
class Skill;

// Beside the unit of a monster whose trick players meet in this wave for the first time, and beside each leader, whose fall
// ends the fight. It acts soon after it has come.
// Until everybody has seen the trick, blows hurt it less and less: it falls only afterwards, or when somebody has stopped
// it.
class Debut final : public Component {
public:
    enum class State { Waits, Shown, Stopped };

    bool isKnown = false; // the trick of a leader, from an earlier group

    State Now() const { return state; }
    bool CanBeStopped() const; // at first only by the player, not by chance
    void onStarted() override;
    void onPhysicsStep() override;
    void OnSkillCancel(); // something has stopped the unit

private:
    void Hurry();
    void ShakeOff();
    bool HasActed() const;
    void End(State how);

    State state = State::Waits;
    Shared<Modifier> toughness;
    float since = 0, actedAt = 0, heldSince = 0; // battle time; 0: not yet
    bool isAnnounced = false, isBrewing = false, hasHurried = false;
};

// Everybody is to see once what it does.
bool showsNewTrick(const PlayerController& foe);
// A touch ends what it does, or a hero who is sent there: nobody needs a skill for that.
bool endsByHand(const Skill& trick);
// Such a trick does little harm. So players see it once before they can prevent it: it comes without a sign, and nothing
// stops it. A chief always does it so.
bool isSurprise(const Skill& trick);

} // namespace game

#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;
class Skill;

// Added to a monster whose special skill the player sees in this wave for the first time. It makes the monster cast
// this skill soon after its arrival.
class Debut final : public Component {
public:
    enum class State { Waits, Shown, Stopped };

    State Now() const { return state; }
    void onPhysicsStep() override;
    void OnSkillCancel(); // called when a hit or a status interrupts the unit

private:
    void Hurry();
    bool HasActed() const;

    State state = State::Waits;
    float since = 0; // battle time at which the monster arrived; 0: not yet
    bool isAnnounced = false, hasHurried = false;
};

bool showsNewTrick(const PlayerController& foe); // the player hasn't seen its special skill yet
// Whether the player can end the skill's effect without using a skill himself: by a touch, or by sending a hero.
bool endsByHand(const Skill& trick);
// Whether the monster casts the skill unannounced. The player can always end the effect of such a skill by hand.
bool isSurprise(const Skill& trick);

} // namespace game

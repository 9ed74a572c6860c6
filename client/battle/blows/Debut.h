#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

class PlayerController;
class Skill;

// Beside the unit of a monster whose trick players meet in this wave for the first time. It acts soon after it has come.
class Debut final : public Component {
public:
    enum class State { Waits, Shown, Stopped };

    State Now() const { return state; }
    void onPhysicsStep() override;
    void OnSkillCancel(); // something has stopped the unit

private:
    void Hurry();
    bool HasActed() const;

    State state = State::Waits;
    float since = 0; // battle time; 0: it has not come yet
    bool isAnnounced = false, hasHurried = false;
};

bool showsNewTrick(const PlayerController& foe); // and has not done so yet
// A touch ends what it does, or a hero who is sent there: nobody needs a skill for that.
bool endsByHand(const Skill& trick);
// Such a trick does little harm. So players see it once before they can prevent it: it comes without a sign, and nothing
// stops it. A chief always does it so.
bool isSurprise(const Skill& trick);

} // namespace game

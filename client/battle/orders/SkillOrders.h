#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Reference.h"

namespace game {

class PlayerController;
class Skill;

// The skills that the player has ordered a hero to cast: from the touch on a skill's button until its cast begins.
//
// A free hero takes the order at once. If the skill is only nearly charged, Skill::SkillMove waits for the charge.
//
// A skill is queued if the hero can't take the order yet: he is busy, or the next enemies are still on their way. A
// queued skill has no target. SkillButton::CastQueued tries in each frame to cast it. SkillButton::QueueAt and
// UIBattleHUD::LetGestureGoFirst queue a skill even if the hero is free.
//
// A skill is aimed once it has its target. (While the player still chooses it, UIBattleHUD::IsAiming is true.) The hero
// then casts the skill as soon as he can, and begins again if something interrupts his walk to the target. A hero has
// one aimed skill at a time.
//
// A skill that the player only saves for later isn't ordered: see Skill::Waiting.
class SkillOrders {
public:
    struct Queued {
        Ref<Skill> skill;
        float since = 0; // battle time of the touch
        double touchedAt = 0; // real time of the touch: battle time nearly stands still during a choice of targets
    };
    std::vector<Queued> queued; // the oldest order first

    void RememberAimed(Skill& skill);
    void DropAimed() { aimed = nullptr; }
    Skill* Aimed() const; // the skill that the hero still has to begin; null: none
    void CastAimed(); // casts the aimed skill if its cast hasn't begun yet; called by DoNextAI

private:
    Ref<Skill> aimed;
    Ref<PlayerController> target;
    float aimedAt = 0; // battle time
};

SkillOrders* skillOrdersOf(const PlayerController& hero); // null: the player has not ordered him anything yet
Skill* aimedSkillOf(const PlayerController& hero); // the ordered skill that already has its target; null: none
bool isOrdered(const Skill& skill); // the player has touched the skill, and its cast hasn't begun yet

void queueSkill(Skill& skill); // orders a skill that its owner casts later
// Remembers an ordered skill and its target, so that the hero casts it when he is free, or begins anew after an
// interruption. This doesn't begin the cast.
void rememberAimed(Skill& skill);

} // namespace game

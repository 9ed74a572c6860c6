#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Reference.h"

namespace game {

class PlayerController;
class Skill;

// The skills that the player has ordered a hero to cast: from the touch on a skill's button until its cast begins.
//
// An order is early if the hero can't obey it yet: he is busy, or the next enemies are still on their way. Such a skill
// has no target, and SkillButton::CastEarly tries again in each frame. A free hero takes a nearly charged skill at once
// and waits in Skill::SkillMove; only SkillButton::OrderAt and UIBattleHUD::LetGestureGoFirst always order early.
//
// An order is aimed if the skill has its target. The hero then begins as soon as he can, and begins again if something
// interrupts his walk to the target. A hero has one aimed order at a time.
//
// A skill that the player only saves for later isn't ordered: see Skill::Waiting.
class SkillOrders {
public:
    struct Early {
        Ref<Skill> skill;
        float since = 0; // battle time of the touch
        double touchedAt = 0; // real time of the touch: battle time nearly stands still during a choice of targets
    };
    std::vector<Early> early; // the oldest order first

    void OrderAimed(Skill& skill);
    void DropAimed() { aimed = nullptr; }
    Skill* Aimed() const; // the skill that the hero still has to begin; null: none
    void CastAgain(); // casts the aimed skill if something has kept the hero from it; called by DoNextAI

private:
    Ref<Skill> aimed;
    Ref<PlayerController> target;
    float aimedAt = 0; // battle time
};

SkillOrders* skillOrdersOf(const PlayerController& hero); // null: the player has not ordered him anything yet
Skill* aimedSkillOf(const PlayerController& hero); // the ordered skill that already has its target; null: none
bool isOrdered(const Skill& skill); // the player has touched the skill, and its cast hasn't begun yet

void orderEarly(Skill& skill); // orders a skill that its owner can't cast yet
void orderAimed(Skill& skill); // orders a skill that already has its target

} // namespace game

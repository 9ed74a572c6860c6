/*
 * Plays a monster's reaction to a hit as a routine that runs over many steps. A survivor breaks
 * off his skill, plays "Hit" and goes back to his AI. A dead one goes through vanish() instead,
 * which reports the death, waits for the animation and finally hides the unit.
 */
#include "client/battle/dangers/VanishingHit.h"

#include <limits>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "engine/motion/Animator.h"

namespace game {

static constexpr float noLimit = std::numeric_limits<float>::max();

// Takes its parameters by value, since a coroutine keeps these in its own frame. A reference could
// dangle after the first co_await.
static Routine vanish(Ref<PlayerController> unit, std::string death) {
    unit->bHitMotion_Die = true;
    // The battle hears of the death at once, whereas the unit's own "OnDead" follows only after
    // the animation and another second.
    if (Battle* battle = unit->battleScript()) battle->object().send("OnDead", &unit->object());
    if (unit->animator) {
        unit->animator->set(names::Groggy, false);
        if (unit->animator->hasState(death)) unit->animator->play(death);
    }
    unit->object().broadcast("OnLastHit");
    co_await unit->WaitForAnimState(death, noLimit);
    co_await unit->WaitForAnimLength(1, noLimit);
    unit->ForceHitPower = 0;
    co_await unit->WaitForAISeconds(1);
    unit->bHitMotion_Die = false;
    unit->object().broadcast("OnDead");
    unit->object().broadcast("OnDestroy");
    unit->object().hide(); // last, since hiding the unit ends this routine
}

Routine HitAndVanish(Ref<PlayerController> unit, HitInfo info, std::string death) {
    if (unit->animator) unit->animator->set(names::Move, false);
    unit->SetFreeze(0.1f, true);
    if (!unit->HitMotionFilter(info)) {
        // A projectile goes before its attacker, so the unit turns to where the shot is and not to
        // a distant shooter.
        if (info.Projectile) unit->SetRotation(info.Projectile->transform().position());
        else if (info.Attacker) unit->SetRotation(info.Attacker->transform().position());
    }
    if (unit->IsDead()) {
        co_await vanish(unit, std::move(death));
        co_return;
    }
    if (unit->IsGroggy()) co_await unit->EndAndStart(unit->DoNextAI());
    // Ends the skill that the hit has interrupted. A unit that the skill has hidden becomes visible again.
    unit->object().send("OnSkillCancel");
    unit->bHitMotion_Hit = true;
    unit->HitPower = info.Power;
    if (unit->animator) unit->animator->trigger(names::Hit);
    co_await unit->WaitForAnimState("Hit", noLimit);
    co_await unit->WaitForAnimLength(0.9f, noLimit);
    unit->bHitMotion_Hit = false;
    co_await unit->EndAndStart(unit->DoNextAI());
}

} // namespace game

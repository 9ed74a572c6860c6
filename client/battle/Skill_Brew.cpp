#include "client/battle/Skill_Brew.h"

#include <utility>

#include "client/battle/StatusKind.h"
#include "client/battle/Units.h"
#include "engine/motion/Animator.h"

namespace game {

Routine Skill_Brew::SkillAction() {
    inSkillAction = true;
    readyAt = battleTime() + BrewTime;
    if (BrewEffect) {
        shown = clone(*BrewEffect, transform().position(), transform().rotation());
        shown->broadcast("SetTarget", &object());
        shown->send("SetDuration", BrewTime);
    }
    FadeTo(AnimName_Brew);
    while (battleTime() < readyAt) co_await physicsStep();
    EndBrewing();
    co_await BeginAction();
    co_await WaitForIdle();
    co_await EndAction();
}

void Skill_Brew::EndBrewing() {
    readyAt = 0;
    if (const Ref<Object> effect = std::exchange(shown, nullptr)) effect->send("SetDuration", 0.0f);
}

void Skill_Brew::OnSkillCancel() {
    EndBrewing();
    Skill_AddStatus::OnSkillCancel();
}

void Skill_Brew::OnHit(HitInfo hit) {
    if (!IsBrewing() || !hit.bSkill || !hit.Attacker || owner->IsDead()) return;
    constexpr float sure = 999; // accuracy
    if (owner->ActiveStatus(hit.Attacker, EffectType::Stun, 1, SpoiltTime, 0, sure, true, false)) return;
    object().send("OnSkillCancel");
    owner->SetState(owner->DoNextAI());
}

REGISTER(Skill_Brew, Skill_AddStatus) {
    FIELDS(BrewTime, SpoiltTime, AnimName_Brew, BrewEffect);
    OPERATIONS(OnHit);
}

} // namespace game

#include "client/battle/skills/Skill_MagicRandom.h"

#include <algorithm>

#include "client/battle/Units.h"
#include "client/data/UtilRandom.h"
#include "engine/base/Number.h"

namespace game {

bool Skill_MagicRandom::AutoSelect() {
    if (Interaction != InteractionType::Character) return true;
    PlayerController* unit = KnownTarget();
    if (!unit || unit->IsInvisible() || (Target() != TargetType::Enemy && isSummonHero(*unit)))
        unit = UtilFunctions::GetRandValue(FindTargets({.onlyInside = true}));
    if (unit) target = unit;
    return target != nullptr;
}

Routine Skill_MagicRandom::SkillAction() {
    inSkillAction = true;
    if (AnimName.empty()) co_await EndAction(); // starts the next state, which ends this routine
    co_await BeginAction();
    co_await owner->WaitForAISeconds(MagicWake);
    start(CountTargetIE());
    co_await owner->WaitForAISeconds(MagicPreWait);
    if (!AnimName_Loop.empty()) {
        co_await owner->WaitForAnimState(AnimName_Loop);
        co_await owner->WaitForAnimLength(0.9f);
    }
    FadeTo(AnimName_End.empty() ? "Idle" : AnimName_End);
    co_await WaitForIdle();
    co_await EndAction();
}

// ---- The strikes ----

bool Skill_MagicRandom::IsAlly(const PlayerController& unit) const { return unit.object().tag() == owner->MemberTag(); }

static void show(const Ref<Object>& effect, const PlayerController& unit, float seconds) {
    if (!effect) return;
    Object& shown = clone(*effect, unit.transform().position(), unit.transform().rotation());
    shown.send("SetTarget", &unit.object());
    shown.send("SetSize", unit.skinHeight * 0.5f);
    shown.send("SetDuration", seconds);
}

Task<> Skill_MagicRandom::CountTargetIE() {
    for (int i = 0; i < MagicCount; i++) {
        auto units = FindTargets();
        std::erase_if(units, [&](auto* unit) { return !IsInRadius(*unit); });
        if (PlayerController* unit = UtilFunctions::GetRandValue(units)) {
            show(IsAlly(*unit) ? Team_PreImpact : Enemy_PreImpact, *unit, MagicInterval);
            magicInfos.push_back({unit, battleTime() + MagicInterval});
            hasStruck = true; // this strike lands even if the caster is stunned, so the cast is not refunded
        }
        co_await seconds(MagicInterval);
    }
}

void Skill_MagicRandom::onPhysicsStep() {
    auto isDue = [](const MagicInfo& strike) { return strike.goalTime <= battleTime(); };
    for (auto due = magicInfos.begin(); (due = std::ranges::find_if(magicInfos, isDue)) != magicInfos.end();) {
        const Ref<PlayerController> unit = due->target;
        magicInfos.erase(due);
        if (unit) Land(*unit);
    }
}

void Skill_MagicRandom::Land(PlayerController& unit) {
    AddSkillEffects(unit);
    AddStatusEffects(unit);
    const bool isAlly = IsAlly(unit);
    if (isAlly) Heal(unit, cutToInt(GetAmount(*owner, &unit, HealAmount, HealAmountBase)), false);
    else unit.object().send("OnHit", MakeHitInfo(unit));
    show(isAlly ? Team_Impact : Enemy_Impact, unit, MagicPreWait);
}

REGISTER(Skill_MagicRandom, Skill) {
    FIELDS(AnimName_Loop, AnimName_End, Enemy_PreImpact, Enemy_Impact, Team_PreImpact, Team_Impact, HealAmount,
           HealAmountBase, MagicWake, MagicCount, MagicInterval, MagicPreWait);
}

} // namespace game

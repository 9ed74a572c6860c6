#include "client/battle/skills/Skill_Heal.h"

#include <algorithm>
#include <tuple>

#include "client/battle/Units.h"
#include "client/battle/units/Trouble.h"
#include "client/data/SpecialUnits.h"
#include "engine/base/Number.h"

namespace game {

// ---- The target ----

bool Skill_Heal::AutoSelect() {
    Skill::AutoSelect();
    const bool heals = Amount > 0 || HasStatus(EffectType::DotHeal);
    if (Target() == TargetType::Team && Interaction == InteractionType::Character && heals) {
        auto friends = healable(FindTargets({.ignoreTargetCount = true}));
        std::ranges::reverse(friends); // of several who are hurt equally, the last one is healed
        const auto weakest = std::ranges::min_element(friends, {}, &PlayerController::HPRate);
        if (weakest != friends.end()) target = *weakest;
    }
    AutoSelect_Aggro();
    AutoSelect_HeroFamilies();
    return target != nullptr;
}

void Skill_Heal::AutoSelect_Aggro() {
    if (!HasStatus(EffectType::Aggro) || Interaction == InteractionType::None) return;
    const auto allies = FindCharacters(owner->MemberTag());
    const auto tank = std::ranges::min_element(allies, {}, [](const PlayerController* unit) {
        return std::tuple(unit->characterInfo->Job != JOB_TYPE::Tanker, -unit->HP());
    });
    if (tank != allies.end()) target = *tank;
}

void Skill_Heal::AutoSelect_HeroFamilies() {
    if (!hasRule(owner->characterInfo->No, HealsWorstOff)) return;
    const auto allies = healable(FindCharacters(owner->MemberTag()));
    if (PlayerController* unit = worstOff(allies, owner.get())) target = unit;
}

// ---- The heal ----

void Skill_Heal::OnSkillAttack(int impact) {
    Skill::OnSkillAttack(impact);
    if (!inSkillAction) return;
    for (auto& unit : Held(FindTargets({.includeUnreadyTeam = true}))) {
        if (!unit) continue;
        AddSkillEffects(*unit);
        AddStatusEffects(*unit);
        PostApplyAddStatus(*unit);
        // Skills that only give statuses leave out the heal of 0: it would show "+0", and a curse would turn it into a
        // hit.
        if (AmountBase != AmountBaseType::None)
            Heal(*unit, roundToInt(GetAmount(unit.get())), AmountBase == AmountBaseType::AttackPoint);
        ShowHitEffect(*unit, impact);
    }
}

REGISTER(Skill_Heal, Skill) {}

} // namespace game

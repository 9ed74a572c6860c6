#include "client/battle/Skill_Heal.h"

#include <algorithm>
#include <array>
#include <tuple>

#include "client/battle/Units.h"
#include "engine/base/Number.h"

namespace game {

// ---- Whom ----

bool Skill_Heal::AutoSelect() {
    Skill::AutoSelect();
    const bool heals = Amount > 0 || HasStatus(EffectType::DotHeal);
    if (Target() == TargetType::Team && Interaction == InteractionType::Character && heals) {
        float lowest = 1;
        PlayerController* worst = nullptr;
        for (auto* unit : FindTargets(true, false, false)) {
            if (unit->IsDead() || unit->HPRate() > lowest) continue;
            lowest = unit->HPRate();
            worst = unit;
        }
        if (worst) target = worst;
    }
    AutoSelect_Aggro();
    AutoSelect_HeroFamilies();
    return target != nullptr;
}

template <class Order>
static void takeFirst(Skill& skill, Order order) { // the ally with the smallest value
    const auto allies = skill.FindCharacters(skill.owner->MemberTag(), true, false);
    const auto first = std::ranges::min_element(allies, {}, order);
    if (first != allies.end()) skill.target = *first;
}

void Skill_Heal::AutoSelect_Aggro() {
    if (!HasStatus(EffectType::Aggro) || Interaction == InteractionType::None) return;
    takeFirst(*this, [](const PlayerController* unit) {
        return std::tuple(unit->characterInfo->Job != JOB_TYPE::Tanker, -unit->HP());
    });
}

static int healPriority(JOB_TYPE job) {
    switch (job) {
        case JOB_TYPE::Tanker: return 500;
        case JOB_TYPE::Melee: return 400;
        case JOB_TYPE::Ranged: return 300;
        case JOB_TYPE::Support: return 200;
        case JOB_TYPE::Healer: return 100;
        default: return 0;
    }
}

void Skill_Heal::AutoSelect_HeroFamilies() {
    static constexpr std::array families{10830, 10840, 11740, 70330};
    const int number = owner->characterInfo->No;
    if (std::ranges::find(families, number / 10) == families.end() && number != 33505) return;
    takeFirst(*this, [&](const PlayerController* unit) {
        return std::tuple(unit->summon_Hero || isTotem(*unit), unit->HPRate(), unit == owner.get(),
                          -healPriority(unit->characterInfo->Job));
    });
}

// ---- The heal ----

void Skill_Heal::OnSkillAttack(int impact) {
    Skill::OnSkillAttack(impact);
    if (!inSkillAction) return;
    for (auto& unit : Held(FindTargets(false, true, false))) {
        if (!unit) continue;
        AddSkillEffects(*unit);
        AddStatusEffects(*unit, false, 0);
        PostApplyAddStatus(*unit);
        Heal(*unit, roundToInt(GetAmount(unit.get())), AmountBase == AmountBaseType::AttackPoint);
        ShowHitEffect(*unit, impact);
    }
}

REGISTER(Skill_Heal, Skill) {}

} // namespace game

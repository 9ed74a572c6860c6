#include "client/battle/skills/Skill_Toll.h"

#include <algorithm>

#include "client/battle/PlayerController.h"
#include "client/data/Skills.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"

namespace game {

std::string Skill_Toll::GetName() const {
    const auto texts = GetSkillDesc();
    return texts && count > 0 && IsPlaying() ? localized(format("Text_SkillDesc_{0}_Count{1}", texts->SkillName, count))
                                             : Skill_GlobalEnemy::GetName();
}

void Skill_Toll::SkillPlay() {
    count = count % Most + 1;
    Skill_GlobalEnemy::SkillPlay();
}

void Skill_Toll::ApplyDamage(PlayerController& unit, Object* impact) {
    if (std::ranges::count(struck, &unit, [](auto& one) { return one.get(); })) return;
    struck.emplace_back(&unit);
    Skill_GlobalEnemy::ApplyDamage(unit, impact);
}

HitInfo Skill_Toll::MakeStrikeInfo(PlayerController& unit, Object* impact) {
    // Maximum damage if the cast strikes one place or two places, as a share of the victim's full health.
    constexpr float first = 0.45f, second = 0.6f;
    HitInfo hit = Skill_GlobalEnemy::MakeStrikeInfo(unit, impact);
    if (count >= std::min(Most, 3)) return hit;
    hit.Damage = std::min(hit.Damage, share(unit.characterInfo->HPMaximum, count == 1 ? first : second));
    return hit;
}

Routine Skill_Toll::SkillAction() {
    inSkillAction = true;
    struck.clear();
    auto targets = FindTargets({.ignoreTargetCount = true, .onlyInside = true});
    while (static_cast<int>(targets.size()) > count)
        targets.erase(targets.begin() + gameRandom().range(0, static_cast<int>(targets.size())));
    for (const auto* unit : targets) {
        AttackInfo series = MakeSeries(0);
        series.Position = unit->LandPosition();
        SetAttackInfo(series);
    }
    hasCounted |= count == Most;
    co_await PlayStrikes(AnimName_End);
    co_await EndAction();
}

REGISTER(Skill_Toll, Skill_GlobalEnemy) { FIELDS(Most); }

} // namespace game

#include "client/battle/MeantTarget.h"

#include <algorithm>
#include <array>
#include <utility>
#include <vector>

#include "client/battle/Battle.h"
#include "client/battle/Skill_Brew.h"
#include "client/battle/StatusKind.h"
#include "client/battle/UnitSign.h"
#include "client/battle/Units.h"
#include "client/data/StoppingSkills.h"

namespace game {

bool canBeChosen(const PlayerController& unit) { return !unit.IsDead() && !unit.IsStone() && !unit.IsInvisible(); }

static std::vector<PlayerController*> choiceFor(const Skill& skill) {
    std::vector<PlayerController*> units;
    const auto add = [&](PlayerController& unit) {
        if (canBeChosen(unit)) units.push_back(&unit);
    };
    if (skill.Target() != Skill::TargetType::Enemy) eachUnit(names::Player, add);
    if (skill.Target() != Skill::TargetType::Team) eachUnit(names::Monster, add);
    return units;
}

static bool throwsDown(EffectType type) { return type == EffectType::FlyDamage || type == EffectType::Crush; }
static bool stops(EffectType type) {
    const StatusKind& kind = StatusKind::Of(type);
    return throwsDown(type) || (kind.lasts && (kind.stopsSkills || kind.forbidsSkills));
}
static const bool isTold = stopsBlows.always([](std::string_view effect) {
    const auto type = tryEnum<EffectType>(effect);
    return type && StatusKind::Of(*type).sign == StatusKind::Bad && stops(*type);
});
static bool isImmune(const PlayerController& foe, EffectType type) {
    return throwsDown(type) ? foe.IsImmune(ImmuneType::Knockback) : foe.IsImmune(type);
}
static std::array<EffectType, 3> statusesOf(const Skill& skill) {
    return {skill.Status1_Type, skill.Status2_Type, skill.Status3_Type};
}

bool canStop(const Skill& skill, const PlayerController& foe) {
    const auto* brew = foe.object().component<Skill_Brew>();
    if (brew && brew->IsBrewing()) return canAim(skill);
    return std::ranges::any_of(statusesOf(skill), [&](auto type) { return stops(type) && !isImmune(foe, type); });
}
bool isProofAgainst(const PlayerController& foe, const Skill& skill) {
    return !canStop(skill, foe) && std::ranges::any_of(statusesOf(skill), stops);
}

// 0: no sign that this skill could answer.
static float urgency(const Skill& skill, const PlayerController& foe) {
    for (const UnitSign& sign : UnitSign::Of(foe)) {
        const bool isThreat = sign.meaning == UnitSign::Meaning::Danger && sign.struck != foe.object().tag();
        if (isThreat && canStop(skill, foe)) return 2 + sign.ready.value_or(0);
        if (sign.meaning == UnitSign::Meaning::First) return 1;
    }
    return 0;
}

// Null if two are equally urgent, or nobody.
static PlayerController* mostUrgent(const Skill& skill, const std::vector<PlayerController*>& foes) {
    PlayerController* found = nullptr;
    float most = 0;
    for (PlayerController* foe : foes) {
        const float here = urgency(skill, *foe);
        if (here > most) found = foe;
        else if (here == most) found = nullptr;
        most = std::max(most, here);
    }
    return found;
}

PlayerController* meantTarget(const Skill& skill) {
    if (skill.Owner()->bTutorialControl) return nullptr;
    const auto units = choiceFor(skill);
    if (units.size() == 1) return units.front();
    return Battle::IsAutoMode() && canAim(skill) ? mostUrgent(skill, units) : nullptr;
}

} // namespace game

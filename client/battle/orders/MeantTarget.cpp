#include "client/battle/orders/MeantTarget.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/units/Leaderless.h"
#include "client/battle/units/LeftAlone.h"
#include "client/battle/units/Trouble.h"

namespace game {

bool canBeChosen(const PlayerController& unit) {
    return !unit.IsDead() && !unit.IsStone() && !unit.IsInvisible() && !runsHome(unit);
}

static std::vector<PlayerController*> inReachOf(const Skill& skill) {
    std::vector<PlayerController*> units;
    const auto add = [&](PlayerController& unit) {
        if (canBeChosen(unit)) units.push_back(&unit);
    };
    if (skill.Target() != Skill::TargetType::Enemy) eachUnit(names::Player, add);
    if (skill.Target() != Skill::TargetType::Team) eachUnit(names::Monster, add);
    return units;
}
bool hasAnybodyToChoose(const Skill& skill) { return !inReachOf(skill).empty(); }

std::vector<PlayerController*> choiceFor(const Skill& skill) {
    const auto units = inReachOf(skill);
    const bool cures = skill.HasStatus(EffectType::RemoveDebuff);
    return onlyHeals(skill) && !cures ? healable(units) : units;
}

// Returns how urgently a sign over this enemy calls for the skill; 0: no sign does.
static float urgency(const Skill& skill, const PlayerController& foe) {
    for (const UnitSign& sign : UnitSign::Of(foe)) {
        if (sign.isBeingStopped) continue;
        if (sign.canBeStopped && wouldStop(skill, foe)) return 2 + sign.ready.value_or(0);
        if (sign.meaning == UnitSign::Meaning::First) return 1;
    }
    return 0;
}

// Returns the enemy with the highest urgency(). Null: all enemies have urgency 0, or two share the highest one.
static PlayerController* mostUrgent(const Skill& skill, const std::vector<PlayerController*>& foes) {
    PlayerController* found = nullptr;
    float highest = 0;
    for (PlayerController* foe : foes) {
        const float current = urgency(skill, *foe);
        if (current > highest) found = foe;
        else if (current == highest) found = nullptr;
        highest = std::max(highest, current);
    }
    return found;
}

// Whether an enemy is invisible, for example because it has jumped into the air. The player may want to wait for it.
static bool isAnyFoeAway() {
    bool isAway = false;
    eachUnit(names::Monster, [&](const PlayerController& foe) { isAway |= !foe.IsDead() && foe.IsInvisible(); });
    return isAway;
}

PlayerController* meantTarget(const Skill& skill) {
    if (skill.Owner()->bTutorialControl) return nullptr;
    const auto units = inReachOf(skill);
    const bool isAnybodyAsleep = // the player himself should decide to wake somebody
        std::ranges::any_of(units, [](auto* unit) { return unit->object().template component<LeftAlone>(); });
    if (units.size() == 1 && !isAnybodyAsleep && !(canAim(skill) && isAnyFoeAway())) return units.front();
    return Battle::IsAutoMode() && canAim(skill) ? mostUrgent(skill, units) : nullptr;
}

} // namespace game

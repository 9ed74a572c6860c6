#include "client/battle/blows/MeantTarget.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/blows/BlowOnAll.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/units/Leaderless.h"
#include "client/battle/units/LeftAlone.h"
#include "client/battle/units/Trouble.h"

namespace game {

// Whoever runs since his chief has fallen falls by himself.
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

// 0: no sign that this skill could answer.
static float urgency(const Skill& skill, const PlayerController& foe) {
    for (const UnitSign& sign : UnitSign::Of(foe)) {
        if (sign.isBeingStopped) continue;
        if (sign.canBeStopped && wouldStop(skill, foe)) return 2 + sign.ready.value_or(0);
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

// The player may have meant somebody who has just jumped into the air.
static bool isAnyFoeAway() {
    bool isAway = false;
    eachUnit(names::Monster, [&](const PlayerController& foe) { isAway |= !foe.IsDead() && foe.IsInvisible(); });
    return isAway;
}

PlayerController* meantTarget(const Skill& skill) {
    if (skill.Owner()->bTutorialControl) return nullptr;
    const auto units = inReachOf(skill);
    const bool sleepsOne = // better leave it alone
        std::ranges::any_of(units, [](auto* unit) { return unit->object().template component<LeftAlone>(); });
    if (units.size() == 1 && !sleepsOne && !(canAim(skill) && isAnyFoeAway())) return units.front();
    return Battle::IsAutoMode() && canAim(skill) ? mostUrgent(skill, units) : nullptr;
}

} // namespace game

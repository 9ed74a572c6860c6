#include "client/battle_ui/hud/SkillTiming.h"

#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/dangers/Sleeper.h"
#include "client/battle/orders/MeantTarget.h"
#include "client/battle/skills/Skill_Flop.h"
#include "client/battle/units/Leaderless.h"
#include "client/battle_ui/hud/FigureUnder.h"

namespace game {

bool isBetweenGroups(const Skill& skill) {
    bool isAnybodyThere = false;
    eachUnit(names::Monster, [&](const PlayerController& foe) {
        const bool isComing = foe.StateName() == "FirstGoInside" && !isInPicture(foe);
        isAnybodyThere |= !foe.IsDead() && !runsHome(foe) && !isComing && !foe.object().component<Sleeper>();
    });
    return !isAnybodyThere && canAim(skill);
}

bool shouldAwaitEnemies(const Skill& skill) {
    if (!canAim(skill) && !skill.Taunts()) return false;
    bool isComing = false, isHere = false;
    eachUnit(names::Monster, [&](const PlayerController& foe) {
        if (!canBeChosen(foe)) return;
        // A zone is won when only sleeping enemies are left. If it isn't won yet, others must be on their way.
        const bool isAwake = !foe.object().component<Sleeper>();
        const bool hasArrived = foe.StateName() != "FirstGoInside" && (skill.Taunts() || isInPicture(foe));
        (isAwake && hasArrived ? isHere : isComing) = true;
    });
    for (const Skill_Flop& jump : componentsOf<Skill_Flop>())
        if (jump.IsLanding()) return true; // the player can choose this enemy after the landing
    return isComing && !isHere;
}

} // namespace game

/*
 * Lets a unit run in fear for the given seconds, then makes it fall through the usual hit.
 */
#include "client/battle/Leaderless.h"

#include "client/battle/StatusRules.h"
#include "client/battle/Units.h"

namespace game {

void Leaderless::Follow(PlayerController& fallen, float seconds) {
    leader = fallen;
    fallsAt = battleTime() + seconds;
    PlayerController* unit = unitOf(&object());
    // Fear outlasts the fall by a second, so it does not run out before.
    unit->ActiveStatus(unit, EffectType::Fear, 1, seconds + 1, 0, certain, true, true);
}

void Leaderless::onPhysicsStep() {
    PlayerController* unit = unitOf(&object());
    if (battleTime() < fallsAt || unit->IsDead()) return;
    // The hit itself carries 0, so the health is emptied first.
    unit->characterInfo->HP = 0;
    unit->SetState(unit->Hit(HitInfo(leader, unit, 0)));
}

REGISTER(Leaderless, Component) {}

} // namespace game

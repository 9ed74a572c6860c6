/*
 * Keeps a shot going over several lists of targets. Choose() skips dead units and, when the list
 * runs out, asks the launching skill for more through SetFindTarget(). Between hits, Follow()
 * keeps the shot near the unit it has struck. After the last hit, the shot leaves the skill's
 * records and flies off until it is outside the ground.
 */
#include "client/battle/skills/BounceProjectile_Continue.h"

#include "client/battle/Units.h"
#include "client/battle/skills/Skill_ChainTeamContinue.h"

namespace game {

void BounceProjectile_Continue::SetTargets(Object& from, std::vector<HitInfo> hits, Units units, int index) {
    isOut = false;
    projectileIndex = index;
    owner = from;
    ResetTargets(std::move(hits), std::move(units));
}

void BounceProjectile_Continue::ResetTargets(std::vector<HitInfo> hits, Units units) {
    // With a single unit, the next hit is the last, however many came before: if allCount goes
    // from 2 to 3, it is no longer below 1.
    if (units.size() == 1) MaxHitCount = 1;
    Replace(std::move(hits), std::move(units));
}

// Returns the skill that has launched this shot, or null. A unit can have several skills of this kind.
Skill_ChainEnemyContinue* BounceProjectile_Continue::Launcher() const {
    if (!owner) return nullptr;
    for (auto* skill : owner->all<Skill_ChainEnemyContinue>()) {
        const bool isForTeam = skill->Target() == Skill::TargetType::Team;
        if (isForTeam == TeamProjectile && skill->Launched(projectileIndex, *this)) return skill;
    }
    return nullptr;
}
void BounceProjectile_Continue::Leave() {
    if (auto* skill = Launcher()) skill->DeleteProjectileDic(projectileIndex);
}

void BounceProjectile_Continue::onFrame() {
    if (isDeaded) Vanish();
    if (waitTime > battleTime()) return Follow();
    targetLandPos = {};
    if (!isDeaded && !isOut) Choose();
    if (isOut && IsOutside()) isDeaded = true;
    Fly();
}

void BounceProjectile_Continue::Follow() {
    if (targetObj) {
        const Vector3 place = targetObj->transform().position();
        targetLandPos = {place.x, 0, place.z};
    }
    const Vector3 way = targetLandPos - Ground();
    // Drifts at 2 metres per second and stops within half a metre of the unit.
    if (way.length() > 0.5f) transform().setPosition(transform().position() + way.normalized() * (2 * frameTime()));
}

void BounceProjectile_Continue::Choose() {
    auto isDead = [](const Object* unit) {
        const PlayerController* controller = unitOf(unit);
        return controller && controller->IsDead();
    };
    while (isDead(currentTarget())) CurrentTargetIdx++;
    if (!currentTarget()) {
        // The skill receives the last unit aimed at, so targetObj may be cleared only after this
        // call.
        if (auto* skill = Launcher()) skill->SetFindTarget(projectileIndex, targetObj.get());
        targetObj = nullptr;
        // The current target is read again, so a list set during the call above already steers
        // this frame. If there is still none, the direction stays.
        TurnTo(currentTarget());
        return;
    }
    TurnTo(currentTarget());
    targetObj = currentTarget();
    targetLandPos = GroundOf(*targetObj);
}

void BounceProjectile_Continue::ProcessCollide(Object& unit) {
    if (isDeaded || &unit != currentTarget()) return;
    Strike(unit);
    // CurrentTargetIdx restarts with each new list, so the hits are counted separately.
    if (++allCount < MaxHitCount) return;
    TurnAway();
    isOut = true;
    Leave();
}

REGISTER(BounceProjectile_Continue, BounceProjectileController) { FIELDS(TeamProjectile); }

} // namespace game

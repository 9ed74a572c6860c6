#include "client/battle/skills/Skill_GlobalEnemy.h"

#include <algorithm>

#include "client/battle/Units.h"

namespace game {

void Skill_GlobalEnemy::ApplyShootBone(Object& model) { MoveTo(model, ShootBone); }
Object* Skill_GlobalEnemy::ProjectileBone() const { return ShootBone ? ShootBone.get() : owner->projectileBone.get(); }

// A strike around the caster that is announced for a second or more can begin before an enemy is near.
bool Skill_GlobalEnemy::AutoSelect() {
    return Skill_Strikes::AutoSelect() || (Interaction == InteractionType::None && GlobalWake >= 1);
}

Skill::Area Skill_GlobalEnemy::AreaOfBlow(const PlayerController& at) const {
    return {(Interaction == InteractionType::Character ? at : *owner).LandPosition(), Radius};
}

// ---- The series ----

void Skill_GlobalEnemy::OnSkillAttack(int impact) {
    Skill_Strikes::OnSkillAttack(impact);
    if (!inSkillAction) return;
    AttackInfo info = MakeSeries(impact);
    if (Interaction == InteractionType::Character && target) {
        info.Position = target->LandPosition();
        info.Forward = (info.Position - owner->LandPosition()).normalized();
    }
    if (UseAbsoluteDegree) {
        info.Position = {};
        info.Forward = Quaternion::euler(0, static_cast<float>(AbsoluteDegree), 0) * Vector3::forward();
    }
    if (!Projectile) return SetAttackInfo(info);
    Object& shot = Launch(*Projectile, ProjectileBone());
    PendingInfos.push_back({shot, info});
    shot.send("SetTarget", info.Position);
    shot.send("SetNotify", &object());
}

// Called when a shot has landed. The first strike can be due at once, since its delay (GlobalWake) began at the launch.
void Skill_GlobalEnemy::NotifyImpactProjectile(Object* projectile) {
    auto landed = std::ranges::find_if(PendingInfos, [&](auto& flight) { return flight.projectile == projectile; });
    if (!projectile || landed == PendingInfos.end()) return;
    AttackInfo info = landed->info;
    PendingInfos.erase(landed);
    const Vector3 place = projectile->transform().position();
    info.Position = {place.x, info.Position.y, place.z};
    SetAttackInfo(info);
}

void Skill_GlobalEnemy::SetAttackInfo(AttackInfo info) {
    Mark(info);
    if (info.mark &&
        (forceDirection == eForceDirection::Point_InSide || forceDirection == eForceDirection::Point_OutSide))
        targetPos = info.mark->transform().position();
    Skill_Strikes::SetAttackInfo(info);
}

HitInfo Skill_GlobalEnemy::MakeStrikeInfo(PlayerController& unit, Object* impact) {
    HitInfo hit = Skill_Strikes::MakeStrikeInfo(unit, impact);
    hit.forceDirection = forceDirection;
    hit.TargetPoint = targetPos;
    return hit;
}

// ---- The action ----

Routine Skill_GlobalEnemy::PlayStrikes(std::string end) {
    co_await BeginAction();
    if (GlobalWait) {
        while (!AttackInfos.empty()) co_await nextFrame();
        FadeTo(end);
    }
    co_await WaitForIdle();
}

Routine Skill_GlobalEnemy::SkillAction() {
    inSkillAction = true;
    co_await PlayStrikes(AnimName_End);
    co_await EndAction();
}

REGISTER(Skill_GlobalEnemy, Skill_Strikes) {
    FIELDS(AnimName_Loop, Projectile, ShootBone, forceDirection);
    OPERATIONS(NotifyImpactProjectile);
}

} // namespace game

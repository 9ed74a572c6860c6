#include "client/battle/skills/Skill_Projectile.h"

#include <algorithm>
#include <tuple>

#include "client/battle/Units.h"
#include "client/battle/skills/BoomerangController.h"
#include "client/data/SpecialUnits.h"

namespace game {

void Skill_Projectile::ApplyShootBone(Object& model) { MoveTo(model, ShootBone); }

Object* Skill_Projectile::ProjectileBone() const { return ShootBone ? ShootBone.get() : owner->projectileBone.get(); }

// ---- The target ----

bool Skill_Projectile::AutoSelect() {
    const bool isChosen = Skill::AutoSelect();
    return AutoSelect_Aggro() || isChosen;
}

bool Skill_Projectile::AutoSelect_Aggro() {
    if (!HasStatus(EffectType::Aggro) || Target() != TargetType::Enemy) return false;
    const auto enemies = FindCharacters(owner->EnemyTag());
    const bool sparesSummons = hasRule(owner->characterInfo->No, SparesSummons);
    const auto weakest = std::ranges::min_element(enemies, {}, [&](const PlayerController* unit) {
        return std::tuple(sparesSummons && (unit->summon_Hero || isTotem(*unit)), unit->HP());
    });
    if (weakest == enemies.end()) return false;
    target = *weakest;
    return true;
}

// Called when a unit taunts the caster. Heals keep their target.
void Skill_Projectile::OnSkillAggro(Object* enemy) {
    if (PlayerController* unit = Target() == TargetType::Enemy ? unitOf(enemy) : nullptr) target = unit;
}

// ---- The shots ----

static const BoomerangController* boomerang(const Ref<Object>& shot) {
    return shot ? shot->component<BoomerangController>() : nullptr;
}

bool Skill_Projectile::Pierces() const { return boomerang(Projectile); }

// The area of a boomerang is a circle around its whole flight.
Skill::Area Skill_Projectile::AreaOfBlow(const PlayerController& at) const {
    const Area start = Skill::AreaOfBlow(at);
    const BoomerangController* thrown = boomerang(Projectile);
    if (!thrown) return start;
    const float half = thrown->TargetDistance / 2;
    return {start.centre + thrown->ThrowDirection(start.centre, at.LandPosition()) * half, half};
}

void Skill_Projectile::DoSkillState() {
    attackCount = 0;
    Skill::DoSkillState();
}

void Skill_Projectile::ReachCaster() {
    if (attackCount++ > 0) return;
    AddSkillEffects(*owner);
    AddStatusEffects(*owner);
}

HitInfo Skill_Projectile::MakeShotInfo(PlayerController& unit) {
    HitInfo hit = MakeHitInfo(unit);
    hit.Power *= DamagePower;
    return hit;
}

void Skill_Projectile::ShowSide(Object& shot) const {
    Object* mark = shot.find("Mark");
    if (!mark) return;
    if (Object* heroes = mark->findPath("P")) heroes->show(object().tag() == names::Player);
    if (Object* monsters = mark->findPath("M")) monsters->show(object().tag() == names::Monster);
}

void Skill_Projectile::OnSkillAttack(int impact) {
    Skill::OnSkillAttack(impact);
    if (!inSkillAction) return;
    ReachCaster();
    if (!Projectile) return;
    for (auto& unit : Held(FindTargets()))
        if (unit) ShootAt(*unit);
}

void Skill_Projectile::ShootAt(PlayerController& unit) {
    const HitInfo hit = MakeShotInfo(unit);
    ProjectileCount = std::max(1, ProjectileCount);
    for (int i = 0; i < ProjectileCount; i++) Shoot(hit).send("SetIndex", i);
}

Object& Skill_Projectile::Shoot(const HitInfo& hit) const {
    Object& shot = Shoot();
    shot.send("SetTarget", hit);
    ShowSide(shot);
    return shot;
}

void Skill_Projectile::OnVictimDamage(HitInfo hit) {
    if (hit.ExtraParam == static_cast<int>(id()) && hit.Victim) {
        AddSkillEffects(*hit.Victim);
        AddStatusEffects(*hit.Victim, hit.Damage);
    }
    Skill::OnVictimDamage(hit);
}

REGISTER(Skill_Projectile, Skill) {
    FIELDS(ProjectileCount, DamagePower, Projectile, ShootBone);
    OPERATIONS(OnSkillAggro);
}

} // namespace game

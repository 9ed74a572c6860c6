#include "client/battle/skills/Skill_Curse.h"

#include "client/battle/PlayerController.h"
#include "engine/core/Object.h"

namespace game {

void Skill_Curse::ApplyDamage(PlayerController& unit, Object* impactEffect) {
    AddSkillEffects(unit);
    AddStatusEffects(unit);
    if (unit.object().tag() != owner->EnemyTag()) return;
    HitInfo hit = MakeHitInfo(unit);
    hit.Power = DamagePower;
    hit.bNoFreeze = true;
    hit.ImpactEffect = impactEffect;
    if (DamagePower > 0) {
        hit.forceDirection = forceDirection;
        hit.TargetPoint = transform().position();
    }
    unit.object().send("OnHit", hit);
}

REGISTER(Skill_Curse, Skill_Aura) { FIELDS(DamagePower, forceDirection); }

} // namespace game

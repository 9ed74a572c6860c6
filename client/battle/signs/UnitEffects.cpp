#include "client/battle/signs/UnitEffects.h"

#include "client/battle/PlayerController.h"
#include "engine/core/Object.h"

namespace game {

REGISTER(UnitEffects, Component) {
    OPERATIONS(OnStateChange, OnSkill, OnDamaged, OnHitSound, OnShield, OnDefense, OnAggroDamage, OnAllyDamage,
               OnImpactProjectile, OnImpactTime, OnStatusActive, OnLastHit, OnWinSound, OnDestroy);
}

} // namespace game

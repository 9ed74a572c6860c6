#include "client/battle/Skill_ProjectileHeal.h"

#include "client/battle/ProjectileController.h"
#include "client/battle/Skill_Heal.h"
#include "client/battle/Units.h"
#include "client/data/SpecialUnits.h"

namespace game {

bool Skill_ProjectileHeal::AutoSelect() {
    Skill_Projectile::AutoSelect();
    AutoSelect_HeroFamily();
    return true;
}

void Skill_ProjectileHeal::AutoSelect_HeroFamily() {
    if (!hasRule(owner->characterInfo->No, ShootsAtWorstOff)) return;
    auto allies = FindCharacters(owner->MemberTag(), true, false);
    std::erase_if(allies, [](auto* unit) { return unit->IsInvisible(); });
    if (PlayerController* unit = Skill_Heal::WorstOff(*owner, allies)) target = unit;
}

void Skill_ProjectileHeal::ShootAt(PlayerController& unit) {
    if (auto* flight = Shoot(MakeShotInfo(unit)).component<ProjectileController>()) flight->HealMode = true;
}

REGISTER(Skill_ProjectileHeal, Skill_Projectile) {}

} // namespace game

#include "client/battle/skills/Skill_ProjectileHeal.h"

#include "client/battle/Units.h"
#include "client/battle/units/ProjectileController.h"
#include "client/battle/units/Trouble.h"

namespace game {

bool Skill_ProjectileHeal::AutoSelect() {
    Skill_Projectile::AutoSelect();
    auto allies = FindCharacters(owner->MemberTag());
    std::erase_if(allies, [](auto* unit) { return unit->IsInvisible(); });
    if (PlayerController* unit = worstOff(healable(allies), owner.get())) target = unit;
    return true;
}

void Skill_ProjectileHeal::ShootAt(PlayerController& unit) {
    if (auto* flight = Shoot(MakeShotInfo(unit)).component<ProjectileController>()) flight->HealMode = true;
}

REGISTER(Skill_ProjectileHeal, Skill_Projectile) {}

} // namespace game

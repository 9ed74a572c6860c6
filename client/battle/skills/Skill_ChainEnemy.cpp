#include "client/battle/skills/Skill_ChainEnemy.h"

#include <algorithm>

#include "client/battle/Units.h"
#include "client/battle/skills/BounceProjectileController.h"
#include "client/data/UtilRandom.h"

namespace game {

void Skill_ChainEnemy::ReachCaster() {
    if (!Heals()) Skill_Projectile::ReachCaster();
}

void Skill_ChainEnemy::ShootAt(PlayerController& unit) {
    Object& shot = Shoot();
    auto others = FindTargets({.ignoreTargetCount = true});
    std::erase(others, &unit);
    Send(shot, unit, std::move(others));
}

Skill_ChainEnemy::Chain Skill_ChainEnemy::MakeChain(const std::vector<PlayerController*>& units) {
    Chain chain;
    for (auto* unit : units) {
        if (!HasRoom(chain.units.size())) break;
        chain.hits.push_back(MakeShotInfo(*unit));
        chain.units.emplace_back(unit->object());
    }
    return chain;
}

void Skill_ChainEnemy::Send(Object& shot, PlayerController& first, std::vector<PlayerController*> others) {
    auto* flight = shot.component<BounceProjectileController>();
    if (!flight) return;
    // Moves random units to the front, since MakeChain() takes only the first ChainCount units.
    for (int i = 1; i < ChainCount && !others.empty(); i++) {
        const auto drawn = std::ranges::find(others, UtilFunctions::GetRandValue(others));
        std::rotate(others.begin(), drawn, drawn + 1);
    }
    others.insert(others.begin(), &first);
    Chain chain = MakeChain(others);
    flight->SetTargets(object(), std::move(chain.hits), std::move(chain.units));
    flight->MaxHitCount = ChainCount;
    flight->HealMode |= Heals();
}

void Skill_ChainEnemy::ReachAlly(PlayerController& unit) {
    AddStatusEffects(unit);
    AddSkillEffects(unit);
    PostApplyAddStatus(unit);
}

REGISTER(Skill_ChainEnemy, Skill_Projectile) { FIELDS(ChainCount); }

} // namespace game

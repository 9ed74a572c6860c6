#include "client/battle/skills/Skill_ChainEnemyContinue.h"

#include "client/battle/Units.h"
#include "client/battle/skills/BounceProjectile_Continue.h"
#include "engine/base/Random.h"

namespace game {

void Skill_ChainEnemyContinue::Send(Object& shot, PlayerController& first, std::vector<PlayerController*> others) {
    auto* flight = shot.component<BounceProjectile_Continue>();
    if (!flight) return;
    gameRandom().shuffle(others);
    others.insert(others.begin(), &first);
    Chain chain = MakeChain(others);
    flight->MaxHitCount = ChainCount;
    flight->SetTargets(object(), std::move(chain.hits), std::move(chain.units), curInstKey);
    flight->HealMode |= Heals();
    dicProjectile[curInstKey++] = flight;
}

void Skill_ChainEnemyContinue::SetFindTarget(int key, Object* last) {
    const auto* known = dicProjectile.find(key);
    if (!known || !*known) return;
    const Ref<BounceProjectile_Continue> flight = *known;
    auto units = FindTargets({.ignoreTargetCount = true});
    if (!units.empty()) {
        PlayerController* hit = unitOf(last);
        std::erase(units, hit);
        gameRandom().shuffle(units);
        if (hit) units.push_back(hit);
    }
    Chain chain = MakeChain(units);
    flight->ResetTargets(std::move(chain.hits), std::move(chain.units));
}

void Skill_ChainEnemyContinue::DeleteProjectileDic(int key) { dicProjectile.remove(key); }
bool Skill_ChainEnemyContinue::Launched(int key, const BounceProjectile_Continue& shot) const {
    const auto* known = dicProjectile.find(key);
    return known && known->get() == &shot;
}

void Skill_ChainEnemyContinue::DeleteHero_EndSkill() {
    for (auto& [key, flight] : dicProjectile)
        if (flight) flight->object().destroy();
    dicProjectile.clear();
}

REGISTER(Skill_ChainEnemyContinue, Skill_ChainEnemy) {}

} // namespace game

#pragma once

#include "client/battle/skills/Skill_ChainEnemy.h"
#include "engine/base/OrderedMap.h"

namespace game {

class BounceProjectile_Continue;

// Its shots get a new chain whenever theirs is spent, until they have made ChainCount hits.
class Skill_ChainEnemyContinue : public Skill_ChainEnemy {
public:
    void SetFindTarget(int key, Object* last); // the shot wants more units; the last one comes last
    void DeleteProjectileDic(int key);         // the shot has left
    bool Launched(int key, const BounceProjectile_Continue& shot) const;
    void DeleteHero_EndSkill() override;
    void onDestroyed() override { DeleteHero_EndSkill(); }

protected:
    void Send(Object& shot, PlayerController& first, std::vector<PlayerController*> others) override;

private:
    OrderedMap<int, Ref<BounceProjectile_Continue>> dicProjectile;
    int curInstKey = 0; // of the next shot
};

} // namespace game

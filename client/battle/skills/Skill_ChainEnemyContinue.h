#pragma once

#include "client/battle/skills/Skill_ChainEnemy.h"
#include "engine/base/OrderedMap.h"

namespace game {

class BounceProjectile_Continue;

// Like Skill_ChainEnemy, but a shot that has hit all its targets gets new ones, until it has made ChainCount hits.
class Skill_ChainEnemyContinue : public Skill_ChainEnemy {
public:
    void SetFindTarget(int key, Object* last); // gives the shot new targets; its last victim (`last`) comes at the end
    void DeleteProjectileDic(int key);
    bool Launched(int key, const BounceProjectile_Continue& shot) const;
    void DeleteHero_EndSkill() override;
    void onDestroyed() override { DeleteHero_EndSkill(); }

protected:
    void Send(Object& shot, PlayerController& first, std::vector<PlayerController*> others) override;

private:
    OrderedMap<int, Ref<BounceProjectile_Continue>> dicProjectile;
    int curInstKey = 0; // key of the next shot
};

} // namespace game

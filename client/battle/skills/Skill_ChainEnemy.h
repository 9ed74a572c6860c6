#pragma once

#include "client/battle/skills/Skill_Projectile.h"

namespace game {

// For each target, sends a shot that goes on to further enemies.
class Skill_ChainEnemy : public Skill_Projectile {
public:
    int ChainCount = 3; // units that each shot can reach

protected:
    void ReachCaster() override;
    void ShootAt(PlayerController& unit) override;

    struct Chain {
        std::vector<HitInfo> hits;
        std::vector<Ref<Object>> units;
    };
    Chain MakeChain(const std::vector<PlayerController*>& units);
    bool HasRoom(size_t units) const { return static_cast<int>(units) < ChainCount; }
    void ReachAlly(PlayerController& unit); // gives the skill's statuses to an ally whom a shot has healed
    virtual bool Heals() const { return false; }
    // Gives the shot its list of targets: `first`, and then some of the others, up to ChainCount in all.
    virtual void Send(Object& shot, PlayerController& first, std::vector<PlayerController*> others);
};

} // namespace game

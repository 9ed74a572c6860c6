#pragma once

#include "client/battle/skills/Skill_Projectile.h"

namespace game {

// Sends a shot along a chain of enemies, for each of its targets.
class Skill_ChainEnemy : public Skill_Projectile {
public:
    int ChainCount = 3; // units of a chain

protected:
    void ReachCaster() override;
    void ShootAt(PlayerController& unit) override;

    struct Chain {
        std::vector<HitInfo> hits;
        std::vector<Ref<Object>> units;
    };
    Chain MakeChain(const std::vector<PlayerController*>& units);
    bool HasRoom(size_t units) const { return static_cast<int>(units) < ChainCount; }
    void ReachAlly(PlayerController& unit); // with the statuses of a heal
    virtual bool Heals() const { return false; }
    // Gives the shot its chain, which begins with the first unit. The others may follow.
    virtual void Send(Object& shot, PlayerController& first, std::vector<PlayerController*> others);
};

} // namespace game

#pragma once

#include "client/battle/PlayerController.h"
#include "engine/base/Random.h"

namespace game {

// The golden cat, which players chase for its coins. It never fights: it rests, runs to another place, and loses coins
// when it is hurt.
class PlayerController_GoldenCat : public PlayerController {
public:
    Ref<Object> goldencat_coin;    // template of a coin
    float GoldenCat_WaitTime = 3;  // seconds
    float GoldenCat_MoveUnits = 3; // metres from the middle of the ground to the places where the cat rests
    int damagePerCoin = 100;

    bool GoldenCat_WaitMode = true; // true: the cat rests next; false: it runs
    int currentDamage = 0;          // damage for which the cat has not yet lost a coin

    Routine SetNextAI() override;
    bool HitMotionFilter(const HitInfo& hit) override;
    void SetHitState(HitInfo hit, bool forceHitMotion) override;
    virtual Vector3 FindNextDestTarget();
    Task<> SpawnCoin(int amount);

private:
    Random chance{id()}; // own random numbers for the coins, which must not change those of the fight
};

} // namespace game

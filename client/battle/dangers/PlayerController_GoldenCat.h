#pragma once

#include "client/battle/PlayerController.h"
#include "engine/base/Random.h"

namespace game {

// A guest worth chasing. It never fights: it rests, runs to another place, and loses coins with each blow.
class PlayerController_GoldenCat : public PlayerController {
public:
    Ref<Object> goldencat_coin;    // template of a coin
    float GoldenCat_WaitTime = 3;  // seconds
    float GoldenCat_MoveUnits = 3; // distance of its places from the middle of the ground
    int damagePerCoin = 100;

    bool GoldenCat_WaitMode = true; // rests next
    int currentDamage = 0;          // not yet paid in coins

    Routine SetNextAI() override;
    bool HitMotionFilter(const HitInfo& hit) override;
    void SetHitState(HitInfo hit, bool forceHitMotion) override;
    virtual Vector3 FindNextDestTarget();
    Task<> SpawnCoin(int amount);

private:
    Random chance{id()}; // coins are only a show
};

} // namespace game

#pragma once

#include "client/battle/skills/BounceProjectileController.h"

namespace game {

class Skill_ChainEnemyContinue;

// Asks its skill for more units when its list is spent, and leaves after MaxHitCount hits.
class BounceProjectile_Continue : public BounceProjectileController {
public:
    bool TeamProjectile = false; // of a Skill_ChainTeamContinue

    void SetTargets(Object& owner, std::vector<HitInfo> hitInfos, Units targets, int index);
    void ResetTargets(std::vector<HitInfo> hitInfos, Units targets);

    void onFrame() override;
    void ProcessCollide(Object& unit) override;

private:
    Skill_ChainEnemyContinue* Launcher() const;
    void Follow(); // the unit that it has just hit
    void Choose();
    void Leave(); // the skill forgets it
    void OnTimeOver() override { Leave(); }

    int allCount = 0;        // hits of all lists
    int projectileIndex = 0; // its key in the skill
    bool isOut = false;      // flies away
    Vector3 targetLandPos;
    Ref<Object> targetObj; // the last one
};

} // namespace game

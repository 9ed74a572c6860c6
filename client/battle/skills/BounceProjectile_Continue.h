#pragma once

#include "client/battle/skills/BounceProjectileController.h"

namespace game {

class Skill_ChainEnemyContinue;

// A shot that flies from target to target. After the last target of its list, the skill gives the shot new targets,
// until MaxHitCount hits are made.
class BounceProjectile_Continue : public BounceProjectileController {
public:
    bool TeamProjectile = false; // launched by a Skill_ChainTeamContinue

    void SetTargets(Object& owner, std::vector<HitInfo> hitInfos, Units targets, int index);
    void ResetTargets(std::vector<HitInfo> hitInfos, Units targets);

    void onFrame() override;
    void ProcessCollide(Object& unit) override;

private:
    Skill_ChainEnemyContinue* Launcher() const;
    void Follow(); // moves the shot along with the unit that it has just hit, until it flies on
    void Choose();
    void Leave(); // makes the skill forget this shot
    void OnTimeOver() override { Leave(); }

    int allCount = 0;        // hits since the launch
    int projectileIndex = 0; // key of this shot in the skill's dicProjectile
    bool isOut = false;      // all hits are made, and the shot flies away
    Vector3 targetLandPos;
    Ref<Object> targetObj;
};

} // namespace game

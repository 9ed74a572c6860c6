#include "client/battle/dangers/PlayerController_Fugitive.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/units/StatusRules.h"
#include "engine/widgets/Localization.h"

namespace game {

Routine PlayerController_Fugitive::SetNextAI() {
    if (!holdsAnybody(*this)) co_await PlayerController::SetNextAI();
    attackTarget = selectedTarget = moveTarget = nullptr;
    isRested = !isRested;
    if (isRested) {
        co_await WaitForAISeconds(RestTime);
        co_await EndAndStart(DoNextAI());
    }
    co_await EndAndStart(MoveTargetPos(Refuge()));
}

Vector3 PlayerController_Fugitive::Refuge() const {
    constexpr int places = 8;
    const Battle* battle = battleScript();
    const float edge = 0.8f * (battle ? battle->GroundSize : 5);
    Vector3 best;
    float farthest = -1;
    for (int i = 0; i < places; i++) {
        const Vector3 place =
            Quaternion::euler(0, 360.0f / places * static_cast<float>(i), 0) * Vector3::forward() * edge;
        float nearest = std::numeric_limits<float>::max();
        eachUnit(EnemyTag(), [&](PlayerController& enemy) {
            if (!enemy.IsDead()) nearest = std::min(nearest, distance(enemy.LandPosition(), place));
        });
        if (nearest > farthest) farthest = nearest, best = place;
    }
    return best;
}

void PlayerController_Fugitive::OnLetGo() {
    constexpr float fullCharge = 99; // seconds of charge: enough for each skill
    bool isTold = false;
    for (auto& unit : std::exchange(robbed, {})) {
        if (!unit || unit->IsDead()) continue;
        Skill::RecoveryCost(nullptr, *unit, fullCharge);
        if (!std::exchange(isTold, true)) UnitWords::praise(*unit, localized("Text_Battle_AllBack"));
    }
}

void PlayerController_Fugitive::onPhysicsStep() {
    if (IsDead()) OnLetGo();
    else if (characterInfo) robbed = heldBy(*this);
    PlayerController::onPhysicsStep();
}

REGISTER(PlayerController_Fugitive, PlayerController) {
    FIELDS(RestTime);
    OPERATIONS(OnLetGo);
}

} // namespace game

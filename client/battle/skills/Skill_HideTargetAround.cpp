#include "client/battle/skills/Skill_HideTargetAround.h"

#include <numbers>

#include "client/battle/Units.h"
#include "client/data/UtilRandom.h"

namespace game {

bool Skill_HideTargetAround::AutoSelect() {
    const bool isAimed = Interaction != InteractionType::None;
    PlayerController* unit = isAimed ? KnownTarget() : isTaunted(*owner) ? unitOf(owner->AggroTarget()) : nullptr;
    if (!unit || isSummonHero(*unit)) unit = UtilFunctions::GetRandValue(FindTargets({.ignoreTargetCount = !isAimed}));
    if (unit) target = unit;
    return target != nullptr;
}

Vector3 Skill_HideTargetAround::DrawPlace() const {
    if (diameter == 0) return Skill_HideGlobalEnemy::DrawPlace();
    return DrawOffset(diameter) + (target ? target->LandPosition() : owner->LandPosition());
}

Skill::Area Skill_HideTargetAround::AreaOfBlow(const PlayerController& at) const {
    constexpr float halfDiagonal = std::numbers::sqrt3_v<float> / 2; // of a cube: see DrawOffset()
    return {at.LandPosition(), diameter > 0 ? RingAt(diameter * halfDiagonal) + Radius : 0};
}

REGISTER(Skill_HideTargetAround, Skill_HideGlobalEnemy) { FIELDS(diameter, notHide); }

} // namespace game

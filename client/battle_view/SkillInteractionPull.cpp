#include "client/battle_view/SkillInteractionPull.h"

#include "engine/core/Object.h"

namespace game {

void SkillInteractionPull::StartInteraction(Object* pulled) {
    if (!pulled) return;
    transform().setRotation(Quaternion::looking(-pulled->transform().forward()));
    capturedPos = pulled->transform().position();
    capturedPos.y = 0;
    TargetDirection = transform().forward();
}

void SkillInteractionPull::Pull(Vector3 start, Vector3 current) {
    const Vector3 size = transform().localScale();
    transform().setLocalScale({size.x, size.y, distance(start, current) / 10 + 1});
    const Vector3 way = capturedPos - current;
    transform().setRotation(Quaternion::looking({way.x, 0, way.z}));
    TargetDirection = transform().forward();
}

REGISTER(SkillInteractionPull, Component) { OPERATIONS(StartInteraction, EndInteraction); }

} // namespace game

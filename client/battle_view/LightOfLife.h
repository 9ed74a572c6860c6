#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Collider;
} // namespace engine

namespace game {

// An orb that flies to its target, turning faster and faster towards it.
class LightOfLife final : public Component {
public:
    float Speed = 7, Acceleration = 0.1f;
    float InitialRotationSpeed = 0, rotationAcceleration = 0.1f;

    void SetTarget(Object* to);
    void Impact() { isDeaded = true; }

    void onStarted() override { rotationSpeed = InitialRotationSpeed; }
    void onPhysicsStep() override;
    void onContactEnter(Collider& other) override;

private:
    float rotationSpeed = 0;
    Ref<Object> Target;
    Vector3 TargetCenter, TargetPosition;
    bool isDeaded = false;
};

} // namespace game

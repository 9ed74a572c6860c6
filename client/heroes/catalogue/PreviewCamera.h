#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace engine {
class Camera;
}

namespace game {

// Keeps a model in view and lets the player look at it from all sides. Beside a camera.
class PreviewCamera : public Component {
public:
    Ref<Camera> cam; // that of the same object
    Ref<Object> target;
    float initialFov = 1;

    void SetTarget(Object& newTarget);
    Vector3 GetTargetPosition() const;
    void DragRotation(Vector2 rot);

    void onCreated() override;
    void onFrame() override;

private:
    void Fit();
};

} // namespace game

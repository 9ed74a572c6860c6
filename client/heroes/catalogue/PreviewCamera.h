#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace engine {
class Camera;
}

namespace game {

// On the object of a camera: keeps a model in view, and lets the player look at it from all sides.
class PreviewCamera : public Component {
public:
    Ref<Camera> cam; // the camera on the same object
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

#include "client/battle_view/HideObject.h"

#include "engine/core/Object.h"
#include "engine/draw/Camera.h"

namespace game {

void HideObject::onStarted() {
    if (Camera* camera = Camera::main()) camera->object().send("RegisterHideObject", this);
}

void HideObject::UpdateVisibility() {
    const Camera* camera = Camera::main();
    if (!camera) return;
    const Vector3 front = UseWorldDirection ? -transform().position().normalized() : transform().forward();
    object().show(dot(camera->transform().forward(), -front) >= 0);
}

REGISTER(HideObject, Component) { FIELDS(UseWorldDirection); }

} // namespace game

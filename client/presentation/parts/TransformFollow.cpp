/*
 * Detaches its object at the start, then copies the followed object's world position every frame
 * until that object is gone.
 */
#include "client/presentation/parts/TransformFollow.h"

#include "client/presentation/ParticleTerminator.h"
#include "engine/core/Object.h"

namespace game {

void TransformFollow::onStarted() {
    // The parent must be read before the next line clears it.
    if (!parentObject) parentObject = object().parent();
    object().setParent(nullptr);
}

void TransformFollow::onFrame() {
    if (isDestroied) return;
    if (parentObject) return transform().setPosition(parentObject->transform().position());
    // Set first, so that End is called a single time.
    isDestroied = true;
    ParticleTerminator::End(object());
}

REGISTER(TransformFollow, Component) { FIELDS(parentObject); }

} // namespace game

/*
 * Overwrites the world position and rotation each frame with held values, each under its own
 * switch. The held pair is in world space, while the pair saved by onStarted is local and serves
 * to put the object back under its parent.
 */
#include "client/presentation/parts/TransformLock.h"

#include "engine/core/Object.h"

namespace game {

void TransformLock::onEnabled() {
    if (!isAwokeRefresh) return;
    holdPosition = transform().position();
    holdRotation = transform().rotation();
}

void TransformLock::onStarted() {
    initLocalPosition = transform().localPosition();
    initLocalRotation = transform().localRotation();
}

void TransformLock::onFrame() {
    if (lockPosition) transform().setPosition(holdPosition);
    if (lockRotation) transform().setRotation(holdRotation);
}

void TransformLock::onDisabled() {
    if (!isAwokeRefresh) return;
    // Returning to the local place lets the next onEnabled read a world position that fits where
    // the parent is by then.
    transform().setLocalPosition(initLocalPosition);
    transform().setLocalRotation(initLocalRotation);
}

REGISTER(TransformLock, Component) { FIELDS(lockPosition, lockRotation, isAwokeRefresh, holdPosition, holdRotation); }

} // namespace game

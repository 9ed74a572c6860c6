/*
 * Moves a background character by the root motion of its animation and lets the one with
 * `lastChecker` send all "Player" objects back to their start.
 */
#include "client/boot/TitleRunController.h"

#include "engine/core/World.h"

namespace game {

void TitleRunController::onCreated() { original_pos = transform().position(); }

void TitleRunController::onRootMotion(Vector3 moved) {
    transform().setPosition(transform().position() + moved * speed);
    // The pending check keeps the return from being queued again by each further movement before
    // the delayed call has run.
    if (lastChecker && !isCallPending("Reposition") &&
        distance(transform().position(), original_pos) >= lastCheckerDistance)
        callLater("Reposition", 1);
}

void TitleRunController::Reposition() {
    for (Object& figure : objectsWithTag("Player")) figure.broadcast("Repose");
}
void TitleRunController::Repose() { transform().setPosition(original_pos); }

REGISTER(TitleRunController, Component) {
    FIELDS(speed, lastChecker, lastCheckerDistance);
    OPERATIONS(Reposition, Repose);
}

} // namespace game

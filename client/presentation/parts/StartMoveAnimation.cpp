/*
 * Moves the widget from a shifted start position to the place it had at creation. onCreated must
 * come first, as it stores both positions; onEnabled then restarts the slide.
 */
#include "client/presentation/parts/StartMoveAnimation.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace game {

void StartMoveAnimation::onCreated() {
    static constexpr Vector3 TransitionDir[] = {{-1, 0, 0}, {1, 0, 0}, {0, -1, 0}, {0, 1, 0}};
    InitialPosition = transform().localPosition();
    StartPosition = InitialPosition + TransitionDir[static_cast<int>(Transition)] * Amount;
    transform().setLocalPosition(StartPosition);
}

void StartMoveAnimation::onEnabled() {
    StartTime = gameTime();
    CurSpeed = Speed;
    transform().setLocalPosition(StartPosition);
}
void StartMoveAnimation::onStarted() { onEnabled(); }

void StartMoveAnimation::onFrame() {
    // The speed grows while the time runs: with Speed and Acceleration at 2, the share reaches 1
    // after about 0.37 seconds.
    const float share = (gameTime() - StartTime) * CurSpeed;
    CurSpeed += frameTime() * Acceleration;
    transform().setLocalPosition(mix(StartPosition, InitialPosition, share));
}

REGISTER(StartMoveAnimation, Component) { FIELDS(Transition, Amount, Speed, Acceleration); }

} // namespace game

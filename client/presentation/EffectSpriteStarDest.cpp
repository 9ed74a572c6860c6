/*
 * Moves an object along a straight line, computing the distance from the flight time, and sends a
 * message at the end.
 */
#include "client/presentation/EffectSpriteStarDest.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace game {

void EffectSpriteStarDest::Init(Vector3 from, Vector3 to) {
    start_ = from;
    dest = to;
    currentT = 0;
    bStart = true;
    transform().setPosition(from);
}

void EffectSpriteStarDest::onFrame() {
    if (!bStart) return;
    currentT += frameTime();
    // With the default values, 0.1 seconds give 0.45 + 0.049 = 0.499 metres.
    const float way = std::min(StartVel * currentT + Gravity / 2 * currentT * currentT, 1.0f);
    transform().setPosition(start_ + (dest - start_).normalized() * way);
    if (way < 1) return;
    // Cleared before the message is sent, so that its receiver can call Init for a new flight.
    bStart = false;
    if (endMessageTarget) endMessageTarget->send(Name(endMessage), Receiver::Required);
}

REGISTER(EffectSpriteStarDest, Component) { FIELDS(Gravity, StartVel, endMessageTarget, endMessage); }

} // namespace game

/*
 * Moves an object along a straight line by game time and turns it to match the distance covered.
 * Begin sets the course, onFrame follows it, and Break swaps the object for its wreck.
 */
#include "client/presentation/RollingMove.h"

#include <numbers>

#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Template.h"
#include "engine/core/Time.h"

namespace game {

void RollingMove::Begin(Vector3 start, Vector3 end, float wait, float duration) {
    const Vector3 above = Vector3::up() * Radius;
    from = start + above;
    to = end + above;
    begins = gameTime() + wait;
    seconds = duration;
    onFrame();
}

void RollingMove::onFrame() {
    if (seconds <= 0) return;
    const float gone = clamp01(static_cast<float>(gameTime() - begins) / seconds);
    // A distance of one Radius turns the object by one radian: 3 metres at Radius 0.3 give 10
    // radians, about 573 degrees.
    const float turned = gone * distance(from, to) / Radius * 180 / std::numbers::pi_v<float>;
    transform().setPosition(mix(from, to, gone));
    transform().setRotation(Quaternion::looking(to - from) * Quaternion::euler(turned, 0, 0));
    if (gone == 1) Break();
}

void RollingMove::Break() {
    seconds = 0;
    if (Wreck) clone(*Wreck, transform().position(), {});
    object().destroy();
}

REGISTER(RollingMove, Component) { FIELDS(Radius, Wreck); }

} // namespace game

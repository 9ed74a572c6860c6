/*
 * Animates a warning circle by the time since its start: the colour swings between black and red,
 * and the circle is destroyed after lifeTime.
 */
#include "client/presentation/Effect_ExplosionWarningRound.h"

#include <cmath>

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/ObjectRenderer.h"

namespace game {

void Effect_ExplosionWarningRound::onStarted() {
    insideObject = object().find("Inside");
    initalTime = gameTime();
}

void Effect_ExplosionWarningRound::onFrame() {
    const float passed = gameTime() - initalTime;
    if (passed > lifeTime) object().destroy();
    auto* renderer = object().component<ObjectRenderer>();
    // Maps the sine's range of -1 to 1 to a red of 0 to 1.
    if (Material* material = renderer ? renderer->ownMaterial() : nullptr)
        material->setColor({(std::sin(passed * speed * 4) + 1) / 2, 0, 0, 1});
    // After 2.25 seconds at speed 1, the fraction is 0.25 and the scale 0.3; at 3 seconds the
    // growth starts from 0 again.
    const float round = passed * speed;
    if (insideObject) insideObject->transform().setLocalScale(Vector3::one() * (1.2f * (round - std::floor(round))));
}

REGISTER(Effect_ExplosionWarningRound, Component) { FIELDS(speed, lifeTime); }

} // namespace game

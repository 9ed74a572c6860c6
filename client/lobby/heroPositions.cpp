#include "client/lobby/heroPositions.h"

#include "engine/core/Object.h"
#include "engine/draw/Graphics.h"

namespace game {

static float shapeOfScreen() { return static_cast<float>(Graphics::width()) / static_cast<float>(Graphics::height()); }

void heroPositions::ResetHeroPos() {
    lastAspect = shapeOfScreen();
    const float wider = lastAspect + 1 - baseAspect.x / baseAspect.y;
    transform().setLocalPosition({oriPosX * wider, transform().localPosition().y, oriPosZ * wider});
}

void heroPositions::onFrame() {
    if (lastAspect > 0 && lastAspect != shapeOfScreen()) ResetHeroPos();
}

REGISTER(heroPositions, Component) {
    FIELDS(baseAspect, oriPosX, oriPosZ);
    OPERATIONS(ResetHeroPos);
}

} // namespace game

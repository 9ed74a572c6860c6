#include "client/lobby/heroPositions.h"

#include "engine/core/Object.h"
#include "engine/draw/Graphics.h"

namespace game {

static float shapeOfScreen() { return static_cast<float>(Graphics::width()) / static_cast<float>(Graphics::height()); }

void heroPositions::ResetHeroPos() {
    shownOn = shapeOfScreen();
    const float wider = shownOn + 1 - baseAspect.x / baseAspect.y;
    transform().setLocalPosition({oriPosX * wider, transform().localPosition().y, oriPosZ * wider});
}

void heroPositions::onFrame() {
    if (shownOn > 0 && shownOn != shapeOfScreen()) ResetHeroPos();
}

REGISTER(heroPositions, Component) {
    FIELDS(baseAspect, oriPosX, oriPosZ);
    OPERATIONS(ResetHeroPos);
}

} // namespace game

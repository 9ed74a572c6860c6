#include "client/lobby/heroPositions.h"

#include "engine/core/Object.h"
#include "engine/draw/Graphics.h"

namespace game {

void heroPositions::ResetHeroPos() {
    const float screen = static_cast<float>(Graphics::width()) / static_cast<float>(Graphics::height());
    const float wider = screen + 1 - baseAspect.x / baseAspect.y;
    transform().setLocalPosition({oriPosX * wider, transform().localPosition().y, oriPosZ * wider});
}

REGISTER(heroPositions, Component) {
    FIELDS(baseAspect, oriPosX, oriPosZ);
    OPERATIONS(ResetHeroPos);
}

} // namespace game

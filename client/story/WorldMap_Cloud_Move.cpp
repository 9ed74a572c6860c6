/*
 * Lowers the object's local x by `speed` in each physics step; once x is below -40, the next step
 * puts it at 20.
 */
#include "client/story/WorldMap_Cloud_Move.h"

#include "engine/core/Object.h"

namespace game {

void WorldMap_Cloud_Move::onPhysicsStep() {
    Vector3 at = transform().localPosition();
    at.x = at.x < -40 ? 20 : at.x - speed;
    transform().setLocalPosition(at);
}

REGISTER(WorldMap_Cloud_Move, Component) { FIELDS(speed); }

} // namespace game

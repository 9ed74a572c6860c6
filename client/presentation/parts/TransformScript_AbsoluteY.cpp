/*
 * Writes a fixed world height each frame and leaves x and z as they are.
 */
#include "client/presentation/parts/TransformScript_AbsoluteY.h"

#include "engine/core/Object.h"

namespace game {

void TransformScript_AbsoluteY::onFrame() {
    const Vector3 place = transform().position();
    transform().setPosition({place.x, offset, place.z});
}

REGISTER(TransformScript_AbsoluteY, Component) { FIELDS(offset); }

} // namespace game

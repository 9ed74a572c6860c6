/*
 * Adds the Animator's movement, times moveSpeed, to the world position late in each frame; without
 * an Animator nothing moves.
 */
#include "client/presentation/parts/MoveAsRoot.h"

#include "engine/core/Object.h"
#include "engine/motion/Animator.h"

namespace game {

void MoveAsRoot::onLateFrame() {
    if (const auto* animator = object().below<Animator>())
        transform().setPosition(transform().position() + animator->moved() * moveSpeed);
}

REGISTER(MoveAsRoot, Component) { FIELDS(moveSpeed); }

} // namespace game

/*
 * Adds each reported root movement, times speed, to the object's world position.
 */
#include "client/presentation/parts/SetRootMoveSpeed.h"

#include "engine/core/Object.h"

namespace game {

void SetRootMoveSpeed::onRootMotion(Vector3 moved) { transform().setPosition(transform().position() + moved * speed); }

REGISTER(SetRootMoveSpeed, Component) { FIELDS(speed); }

} // namespace game

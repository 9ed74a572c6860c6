/*
 * Passes the press state of its mark on to WorldRailTouchScript; without a script set, a press
 * does nothing.
 */
#include "client/story/WorldRailTouchSlot.h"

#include "client/story/WorldRailTouchScript.h"

namespace game {

void WorldRailTouchSlot::OnPress(bool bPressed) {
    if (worldRailTouchScript) worldRailTouchScript->isPressed = bPressed;
}

REGISTER(WorldRailTouchSlot, Component) {
    FIELDS(worldRailTouchScript);
    OPERATIONS(OnPress);
}

} // namespace game

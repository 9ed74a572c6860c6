/*
 * Passes presses on to sendMessageTargetObject as messageName. Releases are ignored, and so are
 * presses without a target.
 */
#include "client/ui/parts/UIButtonPressEvent.h"

#include "engine/core/Object.h"

namespace game {

void UIButtonPressEvent::OnPress(bool down) {
    if (down && sendMessageTargetObject) sendMessageTargetObject->send(messageName, object(), Receiver::Required);
}

REGISTER(UIButtonPressEvent, Component) {
    FIELDS(sendMessageTargetObject, messageName);
    OPERATIONS(OnPress);
}

} // namespace game

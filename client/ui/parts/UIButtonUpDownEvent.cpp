/*
 * Passes both halves of OnPress on to one target, under a separate message name for each. Without
 * a target both are dropped.
 */
#include "client/ui/parts/UIButtonUpDownEvent.h"

#include "engine/core/Object.h"

namespace game {

void UIButtonUpDownEvent::OnPress(bool down) {
    if (sendMessageTargetObject)
        sendMessageTargetObject->send(down ? downMessageName : upMessageName, object(), Receiver::Required);
}

REGISTER(UIButtonUpDownEvent, Component) {
    FIELDS(sendMessageTargetObject, downMessageName, upMessageName);
    OPERATIONS(OnPress);
}

} // namespace game

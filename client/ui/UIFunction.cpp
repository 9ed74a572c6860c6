/*
 * Sends one configured message to the target; type decides which event of the component's life
 * triggers it.
 */
#include "client/ui/UIFunction.h"

#include "engine/core/Object.h"

namespace game {

// Calling this directly works with each type, even None.
void UIFunction::Do() {
    with(target, [&](Object& listener) { listener.send(functionName); });
}

void UIFunction::onEnabled() {
    if (type == Method::Enabled) Do();
}

void UIFunction::onDisabled() {
    if (type == Method::Disabled) Do();
}

void UIFunction::onStarted() {
    if (type == Method::Started) Do();
}

REGISTER(UIFunction, Component) {
    FIELDS(type, target, functionName);
    OPERATIONS(Do);
}

} // namespace game

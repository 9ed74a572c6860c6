#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Sends a message with its object when the widget on the object is pressed.
class UIButtonPressEvent : public Component {
public:
    Ref<Object> sendMessageTargetObject;
    std::string messageName;

    void OnPress(bool down);
};

} // namespace game

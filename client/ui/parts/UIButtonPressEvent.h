#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Sends a message when the widget on its object is pressed. The argument of the message is the pressed object.
class UIButtonPressEvent : public Component {
public:
    Ref<Object> sendMessageTargetObject;
    std::string messageName;

    void OnPress(bool down);
};

} // namespace game

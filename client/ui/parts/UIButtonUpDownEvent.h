#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Sends messages with its object when the widget on the object is pressed and released.
class UIButtonUpDownEvent : public Component {
public:
    Ref<Object> sendMessageTargetObject;
    std::string downMessageName, upMessageName;

    void OnPress(bool down);
};

} // namespace game

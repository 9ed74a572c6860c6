#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Sends messages when the widget on its object is pressed and released. Their argument is the pressed object.
class UIButtonUpDownEvent : public Component {
public:
    Ref<Object> sendMessageTargetObject;
    std::string downMessageName, upMessageName;

    void OnPress(bool down);
};

} // namespace game

#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// These tell an object that a widget is pressed, or pressed and released, and hand over that widget's object.
class UIButtonPressEvent : public Component {
public:
    Ref<Object> sendMessageTargetObject;
    std::string messageName;

    void OnPress(bool down);
};

} // namespace game

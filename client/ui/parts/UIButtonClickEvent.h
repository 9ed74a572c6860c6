#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Sends a message when its object, which has a collider, is clicked.
class UIButtonClickEvent : public Component {
public:
    Ref<Object> sendMessageTargetObject;
    std::string messageName = "OnClicked";
    // The argument of the message is the first of these that is set, or else this component's object.
    std::string parameter;
    Ref<Object> linkedObject;

    void OnClickButton();
    void onFrame() override;
};

} // namespace game

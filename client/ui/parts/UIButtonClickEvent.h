#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Sends a message when the collider on its object is clicked.
class UIButtonClickEvent : public Component {
public:
    Ref<Object> sendMessageTargetObject;
    std::string messageName = "OnClicked";
    // The argument of the message is `parameter`, or else `linkedObject`, or else this component's object.
    std::string parameter;
    Ref<Object> linkedObject;

    void OnClickButton();
    void onFrame() override;
};

} // namespace game

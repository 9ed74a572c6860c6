#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Tells an object when the pointer is lifted over its own.
class UIButtonClickEvent : public Component {
public:
    Ref<Object> sendMessageTargetObject;
    std::string messageName = "OnClicked";
    std::string parameter;    // handed over; if it is empty
    Ref<Object> linkedObject; // this, or else its own object

    void OnClickButton();
    void onFrame() override;
};

} // namespace game

#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/input/Input.h"

namespace game {

// Sends a message when a key is pressed, in developer mode.
class TestFunctionCall : public Component {
public:
    Key key{};
    std::string functionName;
    Ref<Object> targetObject; // null: the object of this component

    void onFrame() override;
};

} // namespace game

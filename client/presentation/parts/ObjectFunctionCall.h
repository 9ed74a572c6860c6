#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Passes the text of an animation event on to another object, as a message.
class ObjectFunctionCall final : public Component {
public:
    std::string functionName;
    Ref<Object> targetObject;

    void FunctionCall(const std::string& args);
};

} // namespace game

#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Lets an animation event call a function of another object, with the text of the event.
class ObjectFunctionCall final : public Component {
public:
    std::string functionName;
    Ref<Object> targetObject;

    void FunctionCall(const std::string& args);
};

} // namespace game

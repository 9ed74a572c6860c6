/*
 * Polls one key each frame and, in the frame it goes down, sends the message whose name is held in
 * a text field.
 */
#include "client/check/TestFunctionCall.h"

#include "client/settings/ServerInfo.h"
#include "engine/core/Object.h"

namespace game {

void TestFunctionCall::onFrame() {
    if (!ServerInfo::Current().DevMode || !Input::wentDown(key)) return;
    Object& target = targetObject ? *targetObject : object();
    target.send(Name(std::string_view(functionName)));
}

REGISTER(TestFunctionCall, Component) { FIELDS(key, functionName, targetObject); }

} // namespace game

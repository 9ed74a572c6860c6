/*
 * Sends the received text unchanged to targetObject, as a message named functionName; without a
 * target the call does nothing.
 */
#include "client/presentation/parts/ObjectFunctionCall.h"

#include "engine/core/Object.h"

namespace game {

void ObjectFunctionCall::FunctionCall(const std::string& args) {
    if (targetObject) targetObject->send(Name(functionName), args, Receiver::Required);
}

REGISTER(ObjectFunctionCall, Component) {
    FIELDS(functionName, targetObject);
    OPERATIONS(FunctionCall);
}

} // namespace game

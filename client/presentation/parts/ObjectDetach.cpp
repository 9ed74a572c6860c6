/*
 * Clears the parent once, when the component starts.
 */
#include "client/presentation/parts/ObjectDetach.h"

#include "engine/core/Object.h"

namespace game {

void ObjectDetach::onStarted() { object().setParent(nullptr); }

REGISTER(ObjectDetach, Component) {}

} // namespace game

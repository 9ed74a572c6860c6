/*
 * Renumbers widget depths below its object, at the start or on request, counting from the depth of
 * the object's own widget. Without that widget nothing changes.
 */
#include "client/ui/parts/CSUI_ResortDepth.h"

#include "engine/core/Object.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"

namespace game {

void CSUI_ResortDepth::onStarted() {
    if (StartResort) ResetDepth();
}

void CSUI_ResortDepth::ResetDepth() {
    if (Widget* own = object().component<Widget>()) renumberDepths(object(), own->depth);
}

REGISTER(CSUI_ResortDepth, Component) {
    FIELDS(StartResort);
    OPERATIONS(ResetDepth);
}

} // namespace game

#include "client/ui/FoldOut.h"

#include "engine/core/Object.h"
#include "engine/input/Input.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Touches.h"

namespace game {

// A box that the menu itself has opened lies above it.
bool FoldOut::IsBelow(const Object& touched) const {
    const Panel *own = object().above<Panel>(), *other = touched.above<Panel>();
    return !own || !other || other->drawnDepth() <= own->drawnDepth();
}

void FoldOut::onFrame() {
    if (!Input::pointerWentDown()) return;
    const Object* touched = Touches::hovered();
    const bool isOwn = touched && (touched->isBelow(object()) || (opener && touched->isBelow(*opener)));
    if (!isOwn && (!touched || IsBelow(*touched))) object().hide();
}

void FoldOut::onDisabled() { object().hide(); } // also when the whole screen closes

REGISTER(FoldOut, Component) { FIELDS(opener); }

} // namespace game

#include "client/ui/FoldOut.h"

#include "engine/core/Object.h"
#include "engine/input/Input.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Touches.h"

namespace game {

// Whether the touched object belongs to the screen below the menu, and not to a box that the menu has opened.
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

// If the whole screen is closed, the menu must not be open when the screen is shown again.
void FoldOut::onDisabled() { object().hide(); }

REGISTER(FoldOut, Component) { FIELDS(opener); }

} // namespace game

/*
 * Checks the open windows in each frame and makes the object's area transparent or opaque.
 */
#include "client/lobby/BelowWindows.h"

#include "client/ui/UILoadManager.h"
#include "engine/widgets/Panel.h"

namespace game {

void BelowWindows::onFrame() {
    const Panel* own = object().component<Panel>();
    bool isCovered = false, isUsed = false;
    for (auto& window : UILoadManager::Instance().OpenPanels()) {
        if (!window->isActive()) continue;
        isCovered = true;
        const Panel* panel = window->component<Panel>();
        // One window of lower depth is enough: at an own depth of 10, windows at 5 and 20 leave
        // the object visible.
        isUsed |= own && panel && panel->depth < own->depth;
    }
    if (place && !place->isActive()) isCovered = false;
    if (Area* area = object().component<Area>()) area->setAlpha(isCovered && !isUsed ? 0 : 1);
}

REGISTER(BelowWindows, Component) { FIELDS(place); }

} // namespace game

/*
 * Switches the markers of a slot on one at a time, and off all together.
 */
#include "client/ui/SlotBase.h"

#include "client/records/BaseInformation.h"
#include "engine/widgets/Set.h"

namespace game {

// Showing a marker leaves the others as they are; an index outside the list shows nothing.
void SlotBase::ShowSelectMarker(int idx, bool bShow) {
    if (!bShow)
        for (auto& marker : selectMarkers) setShown(marker, false);
    else if (idx >= 0 && idx < static_cast<int>(selectMarkers.size()))
        setShown(selectMarkers[static_cast<size_t>(idx)], true);
}

REGISTER(SlotBase, Component) { FIELDS(portrait, displayName, star, selectMarker, level, selectMarkers); }

} // namespace game

#include "client/lobby/DragScrollWorldMap.h"

#include "client/ui/ClickScale.h"

namespace game {

[[maybe_unused]] static const bool tellsButtons =
    ClickScale::isMapDragged.always([] { return DragScrollWorldMap::IsDragged; });

void DragScrollWorldMap::onFrame() {
    DragScroll::onFrame();
    IsDragged = Dragged;
}

REGISTER(DragScrollWorldMap, DragScroll) {}

} // namespace game

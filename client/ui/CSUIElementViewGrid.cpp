#include "client/ui/CSUIElementViewGrid.h"

#include "engine/core/Object.h"
#include "engine/widgets/Widget.h"

namespace game {

void CSUIElementViewGrid::Reposition() {
    for (auto& page : pages)
        for (auto& child : page.childs) with(child, [](Object& object) { object.show(); });
    Clear();
    if (!widgetForScroll) return;
    std::vector<Object*> cells;
    for (Object& child : widgetForScroll->object().children())
        if (child.isShown()) cells.push_back(&child);
    AddGrid(cells, gridType, column, width, height, countPerPage);
    ApplyBounds();
}

REGISTER(CSUIElementViewGrid, CSUIElementView) {
    FIELDS(gridType, column, width, height, countPerPage);
    OPERATIONS(Reposition);
}

} // namespace game

#include "client/ui/CSUIElementViewGrid.h"

#include "engine/core/Object.h"
#include "engine/widgets/Widget.h"

namespace game {

void CSUIElementViewGrid::Reposition() {
    for (auto& page : pages) page.Show(true);
    Clear();
    std::vector<Object*> cells;
    for (Object& child : widgetForScroll->object().children())
        if (child.isShown()) cells.push_back(&child);
    const bool rows = gridType == GRID_TYPE::VERTICAL;
    for (size_t i = 0; i < cells.size(); i++) {
        const int cell = static_cast<int>(i), line = cell / column, inLine = cell % column;
        if (cell % countPerPage == 0) BeginPage();
        AddWidth(static_cast<float>(rows ? inLine : line) * width - GetCurrentWidth());
        AddHeight(static_cast<float>(rows ? line : inLine) * height + GetCurrentHeight());
        AddChild(*cells[i]);
    }
    EndPage();
    ApplyBounds();
}

REGISTER(CSUIElementViewGrid, CSUIElementView) {
    FIELDS(gridType, column, width, height, countPerPage);
    OPERATIONS(Reposition);
}

} // namespace game

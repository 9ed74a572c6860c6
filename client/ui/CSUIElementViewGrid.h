#pragma once

#include "client/ui/CSUIElementView.h"

namespace game {

// Lays out all shown children of `widgetForScroll` as a grid.
class CSUIElementViewGrid : public CSUIElementView {
public:
    // Set by the object's template.
    GRID_TYPE gridType = GRID_TYPE::VERTICAL; // VERTICAL: rows from top to bottom; HORIZON: columns from left to right
    int column = 1; // cells in each row (VERTICAL) or column (HORIZON)
    float width = 100, height = 100; // size of a cell
    int countPerPage = 1; // cells that are shown and hidden together; a multiple of `column`

    void Reposition(); // places all entries again; entries that were hidden without RemoveItem reappear
};

} // namespace game

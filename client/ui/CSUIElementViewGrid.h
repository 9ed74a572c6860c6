#pragma once

#include "client/ui/CSUIElementView.h"

namespace game {

// Lays out all shown children of its widget as a grid, a page for so many of them.
class CSUIElementViewGrid : public CSUIElementView {
public:
    MEMBER_ENUM(GRID_TYPE, HORIZON, VERTICAL) // fills columns, or rows

    GRID_TYPE gridType = GRID_TYPE::VERTICAL;
    int column = 1; // cells in a column or row
    float width = 100, height = 100;
    int countPerPage = 1; // a multiple of column

    void Reposition();
};

} // namespace game

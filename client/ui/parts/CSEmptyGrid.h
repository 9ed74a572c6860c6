#pragma once

#include <array>
#include <optional>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/widgets/Widget.h"

namespace engine {
class Panel;
}

namespace game {

// The geometry of a grid without objects: where each cell lies, and which cells are in view. Changed fields take effect
// at once.
class CSEmptyGrid : public Component {
public:
    MEMBER_ENUM(Arrangement, Horizontal, Vertical) // lines are rows from left to right, or columns from top to bottom

    // Set by the object's template.
    Arrangement arrangement = Arrangement::Horizontal;
    Pivot pivot = Pivot::TopLeft; // which point of the cell block lies at the grid's position
    int maxPerLine = 4;
    float cellWidth = 105, cellHeight = 108;
    int maxCount = 500; // cells
    Ref<Panel> viewPanel;

    struct Range {
        int first = -1, last = -1; // -1: there are no cells
    };
    // Returns the cells of all lines in view and of one line after them. `last` may exceed the number of cells.
    Range GetViewIndicesRange() const;
    std::optional<Vector3> GetViewPos(int index) const; // the middle of a cell; empty if there is no such cell
    // Returns the corners of the view: lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> GetViewLocalCorner() const;
    int MAX_ROW() const;
};

} // namespace game

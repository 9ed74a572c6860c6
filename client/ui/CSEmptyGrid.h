#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/widgets/Widget.h"

namespace engine {
class Panel;
}

namespace game {

// The cells of a long list, without anything in them: where each lies, and which of them are seen.
class CSEmptyGrid : public Component {
public:
    MEMBER_ENUM(Arrangement, Horizontal, Vertical) // lines are rows from left to right, or columns from the top down

    // Filled by templates.
    Arrangement arrangement = Arrangement::Horizontal;
    Pivot pivot = Pivot::TopLeft; // which point of all cells lies on the grid's place
    int maxPerLine = 4;
    float cellWidth = 105, cellHeight = 108;
    int maxCount = 500;
    Ref<Panel> viewPanel;

    struct Range {
        int first = -1, last = -1; // none: -1
    };
    Range GetViewIndicesRange() const; // whole lines, and one more; may go beyond the last cell
    Vector3 GetViewPos(int index) const; // of the middle of a cell
    int MAX_ROW() const;
};

} // namespace game

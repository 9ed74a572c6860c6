#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/widgets/Widget.h"

namespace engine {

ENUM(GridOrder, AsGiven, ByName, ByCreation);

// Returns the children that are not hidden themselves. `of` may be hidden.
std::vector<Object*> shownChildren(const Object& of, GridOrder order);

// Arranges its children in cells of equal size, each child in the middle of its cell. Hidden children take no cell.
// Runs when the grid starts, and when Reposition() or RepositionLater() is called.
class Grid : public Component {
public:
    float cellWidth = 100, cellHeight = 100;
    int perLine = 0;       // cells in a line; 0: no limit
    bool vertical = false; // lines run down instead of to the right
    GridOrder order = GridOrder::AsGiven;
    Pivot pivot = Pivot::TopLeft; // the point of the whole grid that lies at its object's position
    EventWith<Grid> onLaidOut;

    void Reposition();
    void RepositionLater() { wanted = true; } // the next onAnimate() calls Reposition()
    Object& addChild(const Object& source);   // adds a visible copy, and calls RepositionLater()

    void onStarted() override { Reposition(); }
    // Runs before the onLateFrame() of other components, which can then read the positions of the children. Runs again
    // in onLateFrame(), for children that were added in between.
    void onAnimate() override;
    void onLateFrame() override { onAnimate(); }

private:
    bool wanted = false;
};

} // namespace engine

#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/widgets/Widget.h"

namespace engine {

ENUM(GridOrder, AsGiven, ByName, ByCreation);

std::vector<Object*> shownChildren(const Object& of, GridOrder order); // children whose own flag is on

// Puts its visible children into the middles of cells of one size. Hidden and destroyed children take no cell. It lays
// them out when it starts and whenever it is asked.
class Grid : public Component {
public:
    float cellWidth = 100, cellHeight = 100;
    int perLine = 0;       // cells in a line; 0: no limit
    bool vertical = false; // lines run down instead of to the right
    GridOrder order = GridOrder::AsGiven;
    Pivot pivot = Pivot::TopLeft; // the point of the rectangle of all cells that lies on the grid's place
    EventWith<Grid> onLaidOut;

    void Reposition();
    void RepositionLater() { wanted = true; } // once, before the next picture
    Object& addChild(const Object& source);   // adds a visible copy; it gets its place before the next picture

    void onStarted() override { Reposition(); }
    // Twice in each frame: late hooks find everything in place, and may add children themselves.
    void onAnimate() override;
    void onLateFrame() override { onAnimate(); }

private:
    bool wanted = false;
};

} // namespace engine

#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/widgets/Widget.h"

namespace engine {

ENUM(GridOrder, AsGiven, ByName, ByCreation);

std::vector<Object*> shownChildren(const Object& of, GridOrder order); // whose own flag is on

// Lays out the children that are shown in cells, from the upper left corner. Hidden ones, and those that were
// destroyed a moment ago, take none. It does so at its start and whenever it is asked.
class Grid : public Component {
public:
    float cellWidth = 100, cellHeight = 100;
    int perLine = 0;       // cells in a line; 0: no limit
    bool vertical = false; // lines run down instead of to the right
    GridOrder order = GridOrder::AsGiven;
    Pivot pivot = Pivot::TopLeft; // which point of the whole lies on the grid's place
    Event onLaidOut;

    void Reposition();
    void RepositionLater() { wanted = true; } // once, before the next picture
    Object& addChild(const Object& source);   // a shown copy, laid out before the next picture

    void onStarted() override { Reposition(); }
    void onAnimate() override; // late hooks find all in place
    void onLateFrame() override { onAnimate(); } // and may ask themselves

private:
    bool wanted = false;
};

} // namespace engine

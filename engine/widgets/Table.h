#pragma once

#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"

namespace engine {

// Lays out its visible children below each other or in columns. Rows and columns are as large as the widgets in them.
class Table : public Component {
public:
    int columns = 1; // 0: all in one line
    float gapX = 0, gapY = 0;
    GridOrder order = GridOrder::AsGiven;

    void Reposition();
    void RepositionLater() { wanted = true; } // the next onAnimate() calls Reposition()

    void onStarted() override { Reposition(); }
    // Runs before the onLateFrame() of other components, which can then read the positions of the children. Runs again
    // in onLateFrame(), for children that were added in between.
    void onAnimate() override;
    void onLateFrame() override { onAnimate(); }

private:
    bool wanted = false;
};

} // namespace engine

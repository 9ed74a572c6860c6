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
    void RepositionLater() { wanted = true; } // once, in the next hook below

    void onStarted() override { Reposition(); }
    // Called twice in each frame: before the late hooks of other components, which find all children in place, and for
    // children that these hooks have added.
    void onAnimate() override;
    void onLateFrame() override { onAnimate(); }

private:
    bool wanted = false;
};

} // namespace engine

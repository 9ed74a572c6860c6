#pragma once

#include "engine/core/Object.h"
#include "engine/widgets/Grid.h"

namespace engine {

// Lays out the children that are shown one below the other, or in columns, each as large as the widgets in it
// ask.
class Table : public Component {
public:
    int columns = 1; // 0: all in one line
    float gapX = 0, gapY = 0;
    GridOrder order = GridOrder::AsGiven;

    void Reposition();
    void RepositionLater() { wanted = true; } // once, before the next picture

    void onStarted() override { Reposition(); }
    void onAnimate() override; // late hooks find all in place
    void onLateFrame() override { onAnimate(); } // and may ask themselves

private:
    bool wanted = false;
};

} // namespace engine

#pragma once

#include "client/lobby/DragScroll.h"

namespace game {

// Without zoom. It tells buttons under the finger whether the map has moved, so that they ignore the end of a drag.
class DragScrollWorldMap : public DragScroll {
public:
    static inline bool IsDragged = false;

    void onFrame() override;
    void onDestroyed() override { IsDragged = false; }

protected:
    void UpdatePinchMove() override {}
};

} // namespace game

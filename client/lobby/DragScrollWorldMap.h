#pragma once

#include "client/lobby/DragScroll.h"

namespace game {

// A DragScroll without zoom. While IsDragged is true, buttons don't play their click animation.
class DragScrollWorldMap : public DragScroll {
public:
    static inline bool IsDragged = false;

    void onFrame() override;
    void onDestroyed() override { IsDragged = false; }

protected:
    void UpdatePinchMove() override {}
};

} // namespace game

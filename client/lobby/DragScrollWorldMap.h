#pragma once

#include "client/lobby/DragScroll.h"

namespace game {

// A DragScroll without zoom. While IsDragged is true, buttons with a ClickScale show no click when the finger is
// lifted, since this only ends a drag.
class DragScrollWorldMap : public DragScroll {
public:
    static inline bool IsDragged = false;

    void onFrame() override;
    void onDestroyed() override { IsDragged = false; }

protected:
    void UpdatePinchMove() override {}
};

} // namespace game

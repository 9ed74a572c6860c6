#pragma once

#include "client/lobby/DragScroll.h"

namespace game {

// A DragScroll without zoom. IsDragged keeps buttons with a ClickScale from moving when a drag ends on them.
class DragScrollWorldMap : public DragScroll {
public:
    static inline bool IsDragged = false;

    void onFrame() override;
    void onDestroyed() override { IsDragged = false; }

protected:
    void UpdatePinchMove() override {}
};

} // namespace game

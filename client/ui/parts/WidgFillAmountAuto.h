#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Fills the sprite on its object over time.
class WidgFillAmountAuto : public Component {
public:
    float totalTimeLength = 1; // seconds
    bool bReverse = false, bLoop = false;

    void Reset() { currentDT = 0; }
    void onFrame() override;

private:
    double currentDT = 0;
};

} // namespace game

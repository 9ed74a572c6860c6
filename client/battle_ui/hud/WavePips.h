#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A dot for each group of foes of a zone, below the number of that zone. Those that have come are lit, so that nobody takes
// the fall of the first group for the end. Its children are the dots, as many as a zone can have.
class WavePips : public Component {
public:
    float Step = 12; // from one dot to the next

    void onFrame() override;
};

} // namespace game

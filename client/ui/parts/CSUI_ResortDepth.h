#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Numbers the depths of all widgets below its object in the order of the tree, beginning with the depth of its own
// widget.
class CSUI_ResortDepth : public Component {
public:
    bool StartResort = false; // true: does so when it starts

    void ResetDepth();
    void onStarted() override;
};

} // namespace game

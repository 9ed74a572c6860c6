#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// The widgets below its own get depths in the order of the tree.
class CSUI_ResortDepth : public Component {
public:
    bool StartResort = false; // by itself

    void ResetDepth();
    void onStarted() override;
};

} // namespace game

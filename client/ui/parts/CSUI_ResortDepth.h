#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Gives the widgets of its object's descendants consecutive depths in the order of the tree, beginning with the depth
// of the object's own widget.
class CSUI_ResortDepth : public Component {
public:
    bool StartResort = false; // true: calls ResetDepth when it starts

    void ResetDepth();
    void onStarted() override;
};

} // namespace game

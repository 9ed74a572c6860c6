#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Gives all descendant widgets of its object consecutive depths, in the order of the tree. The first of them gets the
// depth of the object's own widget.
class CSUI_ResortDepth : public Component {
public:
    bool StartResort = false; // true: calls ResetDepth when it starts

    void ResetDepth();
    void onStarted() override;
};

} // namespace game

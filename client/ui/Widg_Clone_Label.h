#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// The label on its object takes over what is chosen of another one.
class Widg_Clone_Label : public Component {
public:
    Ref<Label> source;
    bool isAlwaysUpdate = false; // else each time it is shown
    bool isCloneText = true, isCloneColor = false, isCloneFont = false;
    bool isClonePosition = false, isCloneScale = false, isClonePivot = false;

    void Copy();
    void onEnabled() override { Copy(); }
    void onStarted() override;
    void onLateFrame() override;
};

} // namespace game

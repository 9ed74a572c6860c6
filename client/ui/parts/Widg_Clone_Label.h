#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// Copies the font of another label when it starts, and the chosen properties each time it is shown.
class Widg_Clone_Label : public Component {
public:
    Ref<Label> source;
    bool isAlwaysUpdate = false; // copies every frame
    bool isCloneText = true, isCloneColor = false, isCloneFont = false;
    bool isClonePosition = false, isCloneScale = false, isClonePivot = false;

    void Copy();
    void onEnabled() override { Copy(); }
    void onStarted() override;
    void onLateFrame() override;
};

} // namespace game

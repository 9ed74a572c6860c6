#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

// Copies the chosen properties of `source` to this object's label, each time this object is shown.
class Widg_Clone_Label : public Component {
public:
    Ref<Label> source;
    bool isAlwaysUpdate = false; // copies every frame
    // isCloneFont copies the size and the style. The font itself is always copied, when the component starts.
    bool isCloneText = true, isCloneColor = false, isCloneFont = false;
    bool isClonePosition = false, isCloneScale = false, isClonePivot = false;

    void Copy();
    void onEnabled() override { Copy(); }
    void onStarted() override;
    void onLateFrame() override;
};

} // namespace game

#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Moves its object and the object's children to the layer "UI-Preview" or "UI-Unknown" when it starts.
class UILayerSetting : public Component {
public:
    bool bPreviewUI = false;

    void onStarted() override;
};

} // namespace game

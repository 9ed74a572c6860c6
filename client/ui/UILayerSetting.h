#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Its object and the children go to the layer of previews, or to the one of unknown things.
class UILayerSetting : public Component {
public:
    bool bPreviewUI = false;

    void onStarted() override;
};

} // namespace game

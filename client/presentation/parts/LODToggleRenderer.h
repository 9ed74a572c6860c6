#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows the renderer and the particles of its object only at a sufficient graphics quality.
class LODToggleRenderer final : public Component {
public:
    int MinimumLOD = 500;

    static int GlobalMaximumLOD(); // 200 at the lowest quality, else 500
    void UpdateRenderer();

    void onStarted() override;
    void onFrame() override;

private:
    int lastGlobalMaximumLOD = 0;
};

} // namespace game

#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Scenery that is only shown in some of the zones that use the same scene.
class ZoneVariationObject : public Component {
public:
    int ZoneMinIndex = 1, ZoneMaxIndex = 3;
    bool ZoneRotationEnable = false;
    float ZoneRotationPerZone = 0; // degrees
    void onStarted() override;
};

} // namespace game

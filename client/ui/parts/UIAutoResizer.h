#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Scales objects down on screens that are narrower than minimumAspect.
class UIAutoResizer : public Component {
public:
    std::vector<Ref<Object>> resizeAnchor; // the objects to scale; they and their descendants get "OnSizeChange"
    Vector2 minimumAspect{800, 480};

    void onStarted() override;
    void onFrame() override;

private:
    float Ratio() const; // below 1 on screens that are narrower than minimumAspect

    int update_count = 0;
};

} // namespace game

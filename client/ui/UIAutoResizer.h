#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Makes things smaller on screens that are narrower than the narrowest that they were made for.
class UIAutoResizer : public Component {
public:
    std::vector<Ref<Object>> resizeAnchor; // hear "OnSizeChange", with all below them
    Vector2 minimumAspect{800, 480};

    void onStarted() override;
};

} // namespace game

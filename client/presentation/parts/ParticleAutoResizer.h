#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Makes the particles of an effect smaller on narrow screens, or scales them like scaleTargetObject if that is set.
class ParticleAutoResizer final : public Component {
public:
    Ref<Object> scaleTargetObject;
    Vector2 minimumAspect{1280, 720};

    void onStarted() override;
};

} // namespace game

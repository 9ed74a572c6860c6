#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A pulsing circle that marks the ground where something will explode. Its child "Inside" grows again and again.
class Effect_ExplosionWarningRound : public Component {
public:
    float speed = 1;    // how often "Inside" grows per second
    float lifeTime = 5; // seconds

    void onStarted() override;
    void onFrame() override;

private:
    Ref<Object> insideObject;
    double initalTime = 0;
};

} // namespace game

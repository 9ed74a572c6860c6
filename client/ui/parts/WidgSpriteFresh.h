#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace engine {
class Sprite;
}

namespace game {

// Copies the sprite on its object once. The copy grows and fades out.
class WidgSpriteFresh : public Component {
public:
    float duration = 0.5f;
    float freshSize = 1.5f;
    float accelaration = 0.5f; // below 1, the copy grows fast at first; above 1, slowly

    void onStarted() override;
    void onFrame() override;
    void onDisabled() override;

private:
    Ref<Sprite> freshSprite;
    Vector3 initalScale;
    double startTime = 0;
};

} // namespace game

#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A star that flies towards its destination, faster and faster. It always stops after 1 metre, even if the destination
// is farther away.
class EffectSpriteStarDest final : public Component {
public:
    float Gravity = 9.8f, StartVel = 4.5f;
    Ref<Object> endMessageTarget; // gets endMessage when the flight ends
    std::string endMessage;

    void Init(Vector3 from, Vector3 to);
    bool isFlying() const { return bStart; }

    void onFrame() override;

private:
    Vector3 start_, dest;
    float currentT = 0;
    bool bStart = false;
};

} // namespace game

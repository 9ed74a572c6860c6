#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

class Modifier;

// In the dark everything looks larger, and strikes like that. A chief frightens most: when the light is back, he stands
// there as small as he is, and does not know what to say.
class DarkGrowth : public Component {
public:
    float Larger = 0.2f, Stronger = 0.3f; // shares that the dark adds
    float ChiefLarger = 1.3f, ChiefStronger = 0.7f;
    float Startled = 3.5f; // seconds that a chief does nothing when the light is back

    void onStarted() override;
    void onPhysicsStep() override;

private:
    void Turn(bool dark);

    Shared<Modifier> strength;
    Vector3 usual; // its scale in the light
    float grown = 0; // 0 to 1
    int timesLit = 0;
    bool wasDark = false;
};

} // namespace game

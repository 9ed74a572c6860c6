#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

class Modifier;

// Added to monsters when a lantern goes out (WatchedLantern): in the dark they are larger and stronger, bosses most of
// all. When the light is back, a boss is small again, and stunned for a moment.
class DarkGrowth : public Component {
public:
    float Larger = 0.2f, Stronger = 0.3f; // shares added to size and attack in the dark
    float ChiefLarger = 1.3f, ChiefStronger = 0.7f;
    float Startled = 3.5f; // seconds for which a boss is stunned when the light is back

    void onStarted() override;
    void onPhysicsStep() override;

private:
    void OnLightChanged(bool dark);

    Shared<Modifier> strength;
    Vector3 usualScale; // the unit's scale in the light
    float grown = 0; // share of the growth that is reached: 0 in the light, 1 in the dark
    int timesLit = 0;
    bool wasDark = false;
};

} // namespace game

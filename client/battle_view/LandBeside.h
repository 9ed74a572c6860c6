#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Throws its object in an arc out of the unit that drops it. It lands beside the unit, on the side from which the fight is
// seen, where nobody stands.
class LandBeside final : public Component {
public:
    void SetTarget(Object* unit);
    void Stand(Vector3 place, float heading); // at once, also if it has not landed yet
    void onFrame() override;

private:
    Vector3 from, to;
    float share = 1; // of the way
};

} // namespace game

#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Tween;
}

namespace game {

// Throws its object in an arc out of the unit that drops it. It lands beside the unit, on the side from which the fight is
// seen, where nobody stands.
class LandBeside final : public Component {
public:
    Ref<Tween> lid; // optional: opens beside the winners
    Ref<Object> treasure; // optional: then shown

    void SetTarget(Object* unit);
    void Stand(Vector3 place, float heading); // beside the winners, also if it has not landed yet
    void onFrame() override;

private:
    Vector3 from, to;
    float share = 1; // of the way
};

} // namespace game

#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Tween;
}

namespace game {

// Throws its object, such as a chest, out of the unit that drops it. The object lands in a free place between that unit
// and the camera.
class LandBeside final : public Component {
public:
    Ref<Tween> lid; // optional: opens when the object stands beside the winners
    Ref<Object> treasure; // optional: shown when the lid opens

    void SetTarget(Object* unit);
    void Stand(Vector3 place, float heading); // puts the object beside the winners, even during its flight
    void onFrame() override;

private:
    Vector3 from, to;
    float share = 1; // share of the flight that is over; 1: landed
};

} // namespace game

#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"
#include "engine/core/Reference.h"

namespace game {

// Rolls its object, such as a barrel, along the ground and destroys it at the goal. The template's model must lie along
// the x axis, with its middle at the origin.
class RollingMove : public Component {
public:
    float Radius = 0.3f; // metres
    Ref<Object> Wreck; // a template that is created where the object breaks; can be null

    void Begin(Vector3 from, Vector3 to, float wait, float seconds); // wait: seconds before the object rolls
    void Break(); // destroys the object where it is, and creates the wreck there

    void onFrame() override;

private:
    Vector3 from, to;
    double begins = 0; // game time
    float seconds = 0;
};

} // namespace game

#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"
#include "engine/core/Reference.h"

namespace game {

// Rolls its object along the ground and ends it there. It lies across its way, with its middle where the object is.
class RollingMove : public Component {
public:
    float Radius = 0.3f; // metres
    Ref<Object> Wreck; // a template, for what is left of it

    void Begin(Vector3 from, Vector3 to, float wait, float seconds); // it waits at the start
    void Break(); // where it is

    void onFrame() override;

private:
    Vector3 from, to;
    double begins = 0; // game time
    float seconds = 0;
};

} // namespace game

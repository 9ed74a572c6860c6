#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// For components that sit elsewhere and follow a finger on a widget: a hero that is turned, a map that is moved.
// Scroll views around it do not get that finger.
class DragArea : public Component {
public:
    Event onDrag; // with the way, in units of the screen's root

    void OnDrag(Vector2 way);
};

} // namespace engine

#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// Tells a component elsewhere how a finger moves on its widget: to turn a hero or to move a map. Scroll views around the
// widget do not get that finger.
class DragArea : public Component {
public:
    EventWith<Vector2> onDrag; // with the movement, in units of the screen's root

    void OnDrag(Vector2 way);
};

} // namespace engine

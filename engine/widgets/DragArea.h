#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// Raises onDrag when a finger moves on its object, for example to turn a hero or to move a map. The finger does not
// scroll the lists around the object.
class DragArea : public Component {
public:
    EventWith<Vector2> onDrag; // passes the movement, in units of the UIRoot

    void OnDrag(Vector2 way);
};

} // namespace engine

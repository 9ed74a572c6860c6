#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// Reports to a component of another object how a finger moves on its widget, for example to turn a hero or to move a
// map. This finger does not scroll the lists around the widget.
class DragArea : public Component {
public:
    EventWith<Vector2> onDrag; // passes the movement, in units of the UIRoot

    void OnDrag(Vector2 way);
};

} // namespace engine

#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// Raises its event once when its object has been pressed for a while and the finger has not moved.
class LongPress : public Component {
public:
    float seconds = 1; // real time
    float distance = 10; // pixels that the finger may move
    EventWith<Object> onLongPress; // passes the pressed object

    void OnPress(bool down);
    void onFrame() override;
    void onDisabled() override { pressed = false; }

private:
    bool pressed = false;
    double since = 0;
    Vector2 from;
};

} // namespace engine

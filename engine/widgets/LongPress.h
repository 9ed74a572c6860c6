#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// Raises its event once when its object has been pressed for a while without the finger moving.
class LongPress : public Component {
public:
    float seconds = 1;   // of real time
    float distance = 10; // pixels that a finger may move
    EventWith<Object> onLongPress;   // with its object

    void OnPress(bool down);
    void onFrame() override;
    void onDisabled() override { pressed = false; }

private:
    bool pressed = false;
    double since = 0;
    Vector2 from;
};

} // namespace engine

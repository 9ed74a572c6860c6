#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// Holds its bindings back until its object has been pressed for a while without moving; then runs them once.
class LongPress : public Component {
public:
    float seconds = 1;   // of real time
    float distance = 10; // pixels that a finger may move
    Event onLongPress;   // with its object

    void OnPress(bool down);
    void onFrame() override;
    void onDisabled() override { pressed = false; }

private:
    bool pressed = false;
    double since = 0;
    Vector2 from;
};

} // namespace engine

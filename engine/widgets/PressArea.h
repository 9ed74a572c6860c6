#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// Raises onPress when its object is pressed and when it is released:
//
//     [Map] : Widget width=1280 height=600 : PressArea onPress=World:MapTouch.OnPress
class PressArea : public Component {
public:
    EventWith<bool> onPress; // passes true when pressed, and false when released, hidden or disabled

    void OnPress(bool down);
    void onDisabled() override { OnPress(false); }

private:
    bool pressed = false;
};

} // namespace engine

#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// For components that sit elsewhere and want to know when a widget is held down:
//
//     [Map] : Widget width=1280 height=600 : PressArea onPress=World:MapTouch.OnPress
class PressArea : public Component {
public:
    Event onPress; // with true; then with false, also when it is hidden or switched off under the finger

    void OnPress(bool down);
    void onDisabled() override { OnPress(false); }

private:
    bool pressed = false;
};

} // namespace engine

#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// Tells a component elsewhere when its widget is pressed and released:
//
//     [Map] : Widget width=1280 height=600 : PressArea onPress=World:MapTouch.OnPress
class PressArea : public Component {
public:
    EventWith<bool> onPress; // with true, then with false; false also comes when it is hidden or disabled while pressed

    void OnPress(bool down);
    void onDisabled() override { OnPress(false); }

private:
    bool pressed = false;
};

} // namespace engine

#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Hides its object, a menu, when the player presses anything outside the menu. The pressed object still gets the touch.
//
//     [Orders]  hidden : Panel depth=6 : FoldOut opener=Order
class FoldOut : public Component {
public:
    Ref<Object> opener; // the button that shows and hides the menu

    void onFrame() override;
    void onDisabled() override;

private:
    bool IsBelow(const Object& touched) const;
};

} // namespace game

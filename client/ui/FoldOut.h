#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Hides a menu that has folded out over a screen as soon as the player presses anything beside the menu. What the
// player presses gets the touch as usual.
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

#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// On a menu that folds out over a screen: hides it as soon as the player presses anything else on that screen, so that it
// never lies over what he has gone on to. What he presses gets the touch as usual.
//
//     [Orders]  hidden : Panel depth=6 : FoldOut opener=Order
class FoldOut : public Component {
public:
    Ref<Object> opener; // the button that shows and hides it

    void onFrame() override;
    void onDisabled() override;

private:
    bool IsBelow(const Object& touched) const;
};

} // namespace game

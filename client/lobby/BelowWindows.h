#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Hides its object while a window is open, since the object would be seen beside the window. An object with a higher
// Panel::depth than the window stays visible.
class BelowWindows : public Component {
public:
    Ref<Object> place; // optional, for example the town: the object is only hidden while `place` is shown

    void onFrame() override;
};

} // namespace game

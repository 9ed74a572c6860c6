#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Hides a part of the town's screen while a window lies over the town, since the part would show around the window. A
// part with a Panel stays visible for windows with a lower Panel::depth, which leave room for it.
class BelowWindows : public Component {
public:
    Ref<Object> place; // hides the part only while this object is shown. Null: always

    void onFrame() override;
};

} // namespace game

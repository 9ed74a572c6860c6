#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Hides a part of the town's screen while a window is open over the town, since the part would be seen beside the
// window. If the part has a Panel, it stays visible while a window with a lower Panel::depth is open: such windows
// leave room for it.
class BelowWindows : public Component {
public:
    Ref<Object> place; // hides the part only while this object is shown. Null: always

    void onFrame() override;
};

} // namespace game

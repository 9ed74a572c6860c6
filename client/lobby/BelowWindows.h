#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// On a part of the town's screen: fades it out while a window lies over the town, as it would show around the window. A
// panel stays as long as a page below it is open, which uses it too.
class BelowWindows : public Component {
public:
    Ref<Object> place; // fades only while this is shown. Null: always

    void onFrame() override;
};

} // namespace game

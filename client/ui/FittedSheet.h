#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Widget;
} // namespace engine

namespace game {

// Arranges the parts of a sheet below each other, and makes the sheet as high as they need. Hidden parts and empty
// texts take no room. If the sheet would become higher than `highest`, a label without a fixed height is shortened.
//
//     [Window]  use=theme/Window width=640 : FittedSheet parts=[Text Rewards Ok]
class FittedSheet : public Component {
public:
    std::vector<Ref<Widget>> parts;
    float above = 62, between = 18, below = 34; // units that stay free above, between and below the parts
    float highest = 660;

    void Fit();
    void onEnabled() override { Fit(); }
    void onLateFrame() override { Fit(); }

private:
    float Height() const;
    Ref<Label> shortened;
};

} // namespace game

#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Widget;
} // namespace engine

namespace game {

// Makes a sheet as high as what stands on it. The parts lie below each other; hidden ones and empty texts take no room. A
// label without a height is as high as its text; it shrinks when the sheet would become higher than allowed.
//
//     [Window]  use=theme/Window width=640 : FittedSheet parts=[Text Rewards Ok]
class FittedSheet : public Component {
public:
    std::vector<Ref<Widget>> parts;
    float above = 62, between = 18, below = 34; // free room, in units
    float highest = 660;

    void Fit(); // also before each picture
    void onEnabled() override { Fit(); }
    void onLateFrame() override { Fit(); }

private:
    float Height() const;
    Ref<Label> shortened;
};

} // namespace game

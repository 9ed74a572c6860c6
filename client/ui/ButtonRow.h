#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/widgets/Widget.h"

namespace game {

// Puts widgets of any width side by side. Hidden widgets take no room. For widgets of equal size, a Grid does the same.
//
//     [Result] : ButtonRow parts=[Map Town Report] pivot=Left at=-616
class ButtonRow : public Component {
public:
    std::vector<Ref<Widget>> parts;
    Pivot pivot = Pivot::Centre; // whether `at` is the x position of the row's left end, centre or right end
    float at = 0, between = 12; // `between`: distance between neighbouring parts, in units

    void onLateFrame() override;
};

} // namespace game

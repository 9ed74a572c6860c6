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
    Pivot pivot = Pivot::Centre; // Left, Centre or Right: the point of the row that stands at `at`
    float at = 0, between = 12; // x position of the row, and distance between its parts, in units

    void onLateFrame() override;
};

} // namespace game

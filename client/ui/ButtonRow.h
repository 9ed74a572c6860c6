#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/widgets/Widget.h"

namespace game {

// Puts the visible ones of some widgets side by side, whatever their widths are, so that hidden buttons leave no hole. For
// parts of equal size a Grid does the same.
//
//     [Result] : ButtonRow parts=[Map Town Report] pivot=Left at=-616
class ButtonRow : public Component {
public:
    std::vector<Ref<Widget>> parts;
    Pivot pivot = Pivot::Centre; // Left, Centre or Right: what of the row stands at `at`
    float at = 0, between = 12; // in units

    void onLateFrame() override;
};

} // namespace game

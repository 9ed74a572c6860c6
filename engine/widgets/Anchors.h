#pragma once

#include <optional>

#include "engine/core/Object.h"

namespace engine {

// Ties the edges of a widget to the edges of another widget or of the screen. Each edge has two numbers: a share of the
// target's width or height, counted from its left or lower edge, and units to add. "right=1,-20" puts the right edge 20
// units left of the target's right edge. Two opposite edges stretch the widget. An object without a widget only moves.
class Anchors : public Component {
public:
    Ref<Object> target; // null: the screen. An object without a widget or panel counts as a point
    std::optional<Vector2> left, right, lower, upper;

    void Refresh(); // updates the position now; this also happens in each frame
    void Clear(); // removes all anchors; the widget stays where it is

    void onEnabled() override { Refresh(); }
    void onLateFrame() override { Refresh(); }
};

} // namespace engine

#pragma once

#include <optional>

#include "engine/core/Object.h"

namespace engine {

// Ties the edges of a widget to the edges of another widget or of the screen. Each edge is a share of the target's width
// or height, from its left or lower edge, and units to add: "right=1,-20" puts the right edge 20 units left of the
// target's right edge. Two opposite edges stretch the widget. An object without a widget has no size and only moves.
class Anchors : public Component {
public:
    Ref<Object> target; // null: the screen. An object without a widget counts as a point
    std::optional<Vector2> left, right, lower, upper;

    void Refresh(); // updates the place now; this also happens before each picture
    void Clear(); // removes all ties; the widget keeps its place

    void onEnabled() override { Refresh(); }
    void onLateFrame() override { Refresh(); }
};

} // namespace engine

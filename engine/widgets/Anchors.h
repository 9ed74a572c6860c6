#pragma once

#include <optional>

#include "engine/core/Object.h"

namespace engine {

// Ties the edges of a widget to those of another one, or of the screen. Each edge takes a share of the
// target's width or height, from its left or lower edge, and units to add: "right=1,-20" ends 20 units before
// the target's right edge. With two opposite edges the widget is stretched. An object without a widget has no
// size and goes there itself.
class Anchors : public Component {
public:
    Ref<Object> target; // none: the screen; an object without widget: the place of that object
    std::optional<Vector2> left, right, lower, upper;

    void Refresh(); // at once; it also happens before each picture
    void Clear();   // it stays where it is

    void onEnabled() override { Refresh(); }
    void onLateFrame() override { Refresh(); }
};

} // namespace engine

#pragma once

#include "engine/widgets/Sprite.h"

namespace engine {

// A row of equal pictures, such as the stars of a rank. They are as high as the widget, and smaller where the row would be
// wider than it. The pivot aligns the row in a wider box.
class Stars : public Sprite {
public:
    int count = 3;

    void paint(Brush& brush, const Rect& where, Color color) override;
    Vector2 contentSize() const override;
};

} // namespace engine

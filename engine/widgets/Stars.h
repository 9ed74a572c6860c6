#pragma once

#include "engine/widgets/Sprite.h"

namespace engine {

// A row of equal pictures, such as the stars of a rank. The pictures are as high as the widget, or smaller if the row
// would be too wide.
class Stars : public Sprite {
public:
    int count = 3;

    void paint(Brush& brush, const Rect& where, Color color) override;
    Vector2 contentSize() const override;
};

} // namespace engine

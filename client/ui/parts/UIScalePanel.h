#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Enlarges a frame of nine pictures by Width and Height, to the right and downwards.
class UIScalePanel : public Component {
public:
    Ref<Object> Sprite_TopLeft, Sprite_TopCenter, Sprite_TopRight, Sprite_MiddleLeft, Sprite_MiddleRight,
        Sprite_BottomLeft, Sprite_BottomCenter, Sprite_BottomRight, Sprite_Background;
    float Width = 100, Height = 100; // units that are added to the width and height of the frame

    void UpdateSize();
    void onStarted() override;

private:
    struct Part;
    static const Part parts[];
    // For each entry of `parts`: the original scale of a stretched part, or the original position of a moved part.
    std::vector<Vector3> initial;
};

} // namespace game

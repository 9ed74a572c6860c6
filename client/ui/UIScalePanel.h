#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// A frame of nine pictures that grows to the right and down.
class UIScalePanel : public Component {
public:
    Ref<Object> Sprite_TopLeft, Sprite_TopCenter, Sprite_TopRight, Sprite_MiddleLeft, Sprite_MiddleRight,
        Sprite_BottomLeft, Sprite_BottomCenter, Sprite_BottomRight, Sprite_Background;
    float Width = 100, Height = 100; // by so much

    void UpdateSize();
    void onStarted() override;

private:
    struct Part;
    static const Part parts[];
    std::vector<Vector3> initial; // of the parts
};

} // namespace game

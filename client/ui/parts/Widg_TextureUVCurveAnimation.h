#pragma once

#include "client/ui/WidgCurveAnimation.h"
#include "engine/base/Vector.h"

namespace engine {
class TextureWidget;
}

namespace game {

// Scrolls the texture of a widget.
class Widg_TextureUVCurveAnimation : public WidgCurveAnimation {
public:
    Ref<TextureWidget> target;
    Vector2 from, to;

protected:
    void Apply(float share) override;
};

} // namespace game

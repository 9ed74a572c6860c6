#pragma once

#include "client/ui/WidgCurveAnimation.h"
#include "engine/base/Vector.h"

namespace engine {
class TextureWidget;
}

namespace game {

class Widg_TextureUVCurveAnimation : public WidgCurveAnimation { // which part of its picture a widget shows
public:
    Ref<TextureWidget> target;
    Vector2 from, to;

protected:
    void Apply(float share) override;
};

} // namespace game

/*
 * Blends the texture offset between two places by the curve's value: 0 gives `from`, 1 gives `to`,
 * and values beyond these overshoot.
 */
#include "client/ui/parts/Widg_TextureUVCurveAnimation.h"

#include "engine/widgets/TextureWidget.h"

namespace game {

void Widg_TextureUVCurveAnimation::Apply(float share) {
    const float v = animationCurve.at(share);
    const Vector2 place = from * (1 - v) + to * v;
    with(target, [&](TextureWidget& widget) { widget.uv.x = place.x, widget.uv.y = place.y; });
}

REGISTER(Widg_TextureUVCurveAnimation, WidgCurveAnimation) { FIELDS(target, from, to); }

} // namespace game

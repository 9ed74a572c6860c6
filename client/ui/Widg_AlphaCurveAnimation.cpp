/*
 * Turns the share of time that the base class reports into a transparency, through the curve and
 * the range between from and to. The base drives Apply() in each frame and reaches Finish() by
 * itself only in the ONCE style; OnNextPlay() gets there at any time, even when nothing plays.
 */
#include "client/ui/Widg_AlphaCurveAnimation.h"

#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/ObjectRenderer.h"
#include "engine/widgets/Set.h"

namespace game {

// The base takes both the start and the elapsed time from here, so switching ignoreTimeScale
// during a pass would mix two clocks.
double Widg_AlphaCurveAnimation::Now() const { return ignoreTimeScale ? realTime() : gameTime(); }

void Widg_AlphaCurveAnimation::Apply(float share) {
    const float v = animationCurve.at(clamp01(share));
    // From 0.2 to 1, a curve value of 0.5 gives 0.6. Only the share is clamped, so a curve that
    // leaves 0 to 1 overshoots the range.
    const float alpha = to * v + (1 - v) * from;
    Object& on = target ? *target : object();
    // An Area takes precedence; a mesh on the same object then stays as it is.
    if (Area* area = on.component<Area>()) return area->setAlpha(alpha);
    ObjectRenderer* renderer = on.component<ObjectRenderer>();
    if (Material* material = renderer ? renderer->ownMaterial() : nullptr)
        material->setColor(material->color().withAlpha(alpha));
}

void Widg_AlphaCurveAnimation::Finish() {
    // Comes first: it sets the final alpha before the object is hidden, and it ends the pass
    // before the listener hears of it, so a Play() from there is not cancelled.
    WidgCurveAnimation::Finish();
    if (isAutoDisable) (target ? *target : object()).hide();
    with(OnFinishNotifyObject, [&](Object& listener) { listener.send(OnFinishNotifyFunc); });
}

REGISTER(Widg_AlphaCurveAnimation, WidgCurveAnimation) {
    FIELDS(target, from, to, ignoreTimeScale, isAutoDisable, OnFinishNotifyObject, OnFinishNotifyFunc);
    OPERATIONS(OnNextPlay);
}

} // namespace game

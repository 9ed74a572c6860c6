/*
 * Applies the values of CurveMotion to an object. Play starts the motion and sets the first value,
 * onFrame sets the values that Advance returns, and once isPlaying is false the objects chosen by
 * isAutoDisable are hidden.
 */
#include "client/presentation/TransformCurveAnimation.h"

namespace game {

void TransformCurveAnimation::onEnabled() {
    // Must come before Play, because SetValue does nothing without a target.
    if (!target) target = object();
    if (isPlayOnAwake) Play();
}

void TransformCurveAnimation::Play() {
    Start();
    SetValue(At(0));
}

void TransformCurveAnimation::SetValue(Vector3 value) {
    if (target) Apply(*target, value);
}

void TransformCurveAnimation::onFrame() {
    const auto value = Advance();
    if (!value) return;
    SetValue(*value);
    // Checked after SetValue, so the final value is applied before anything is hidden.
    if (isPlaying) return;
    const bool both = isAutoDisable == DISABLE_TYPE::SELF_AND_TARGET;
    if (both || isAutoDisable == DISABLE_TYPE::ONLY_SELF) object().hide();
    if (target && (both || isAutoDisable == DISABLE_TYPE::ONLY_TARGET)) target->hide();
}

REGISTER(TransformCurveAnimation, Component) {
    FIELDS(target, from, to, animationType, playStyle, animationCurve, duration, startDelay, isPlayOnAwake,
           ignoreTimeScale, isAutoDisable);
    OPERATIONS(Play, SetValue);
}

} // namespace game

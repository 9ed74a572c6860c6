#include "client/presentation/parts/MaterialFloatCurve.h"

#include "engine/base/Number.h"

namespace game {

void MaterialFloatCurve::onStarted() {
    if (propname.empty()) propname = "_Value0";
    materials = materialsWith(Name(propname), object(), false);
    setAll(materials, Name(propname), initValue);
    if (isPlayOnAwake) Play();
}

void MaterialFloatCurve::onEnabled() { Play(); }

void MaterialFloatCurve::Play() {
    time.Start();
    onFrame();
}

void MaterialFloatCurve::onFrame() {
    const auto share = time.Advance(startDelay, durationTime, isLoop);
    if (!share) return;
    if (!time.IsPlaying() && isAutoDestruction) object().destroy();
    const float value = valueCurve.at(*share) * intensity;
    setAll(materials, Name(propname), isSaturate ? clamp01(value) : value);
}

REGISTER(MaterialFloatCurve, Component) {
    FIELDS(propname, initValue, valueCurve, intensity, isSaturate, startDelay, durationTime, isPlayOnAwake, isLoop,
           isAutoDestruction);
    OPERATIONS(Play);
}

} // namespace game

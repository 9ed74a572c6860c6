#include "client/presentation/parts/MaterialColorGradients.h"

namespace game {

MaterialColorGradients::COLOR_GRADIENT* MaterialColorGradients::Current() {
    const auto place = static_cast<size_t>(gradientIndex);
    return gradientIndex >= 0 && place < gradients.size() ? &gradients[place] : nullptr;
}

void MaterialColorGradients::onStarted() {
    for (auto& gradient : gradients)
        if (gradient.propname.empty()) gradient.propname = "_Color";
    SetMaterialColorGradient(gradientIndex);
}

void MaterialColorGradients::onEnabled() { Play(); }

void MaterialColorGradients::Play() {
    time.Start();
    onFrame();
}

void MaterialColorGradients::SetMaterialColorGradient(int index) {
    if (index < 0 || static_cast<size_t>(index) >= gradients.size()) return;
    gradientIndex = index;
    const auto& gradient = *Current();
    materials = materialsWith(Name(gradient.propname), object(), gradient.withChild);
    setAll(materials, Name(gradient.propname), gradient.initColor);
    if (isPlayOnAwake) time.Start();
}

void MaterialColorGradients::onFrame() {
    const auto* gradient = Current();
    if (!gradient) return;
    const auto share = time.Advance(gradient->startDelay, gradient->durationTime, gradient->isLoop);
    if (!share) return;
    const float by = gradient->intensity;
    setAll(materials, Name(gradient->propname), gradient->colorGradient.at(*share) * Color{by, by, by, by});
    if (time.IsPlaying()) return;
    if (isAutoDestruction) object().destroy();
    else SetMaterialColorGradient(gradient->nextPlayIndex);
}

RECORD(MaterialColorGradients::COLOR_GRADIENT) {
    FIELDS(propname, initColor, colorGradient, intensity, startDelay, durationTime, isLoop, withChild, nextPlayIndex);
}

REGISTER(MaterialColorGradients, Component) {
    FIELDS(gradients, gradientIndex, isPlayOnAwake, isAutoDestruction);
    OPERATIONS(Play, SetMaterialColorGradient);
}

} // namespace game

/*
 * Collects the matching materials once in onStarted() and remembers a starting colour for each.
 * onFrame() then combines that colour with the gradient's present one, so the result doesn't build
 * up from frame to frame. Play() starts the clock and draws at once instead of waiting for the
 * next frame.
 */
#include "client/presentation/MaterialColorGradient.h"

#include "client/presentation/MeshMaterials.h"

namespace game {

void MaterialColorGradient::onStarted() {
    if (propname.empty()) propname = "_Color";
    const Name property(propname);
    for (auto& material : materialsWith(property, object(), withChild)) {
        const Color original = withOriginalColor ? material->color(property) : Color();
        materials.push_back({material, original});
        material->set(property, initColor * original);
    }
    if (isPlayOnAwake) Play();
}

void MaterialColorGradient::onEnabled() { Play(); }

void MaterialColorGradient::Play() {
    time.Start();
    onFrame();
}

void MaterialColorGradient::onFrame() {
    const auto share = time.Advance(startDelay, durationTime, isLoop);
    // Without a share the materials keep the colour that was set last.
    if (!share) return;
    if (!time.IsPlaying() && isAutoDestruction) object().destroy();
    const Color now = colorGradient.at(*share) * Color{intensity, intensity, intensity, intensity};
    // With own.r and now.r both 0.5, adding gives 1 and multiplying gives 0.25.
    for (auto& [material, own] : materials)
        if (material)
            material->set(Name(propname),
                          isAdditive ? Color{own.r + now.r, own.g + now.g, own.b + now.b, own.a + now.a} : own * now);
}

REGISTER(MaterialColorGradient, Component) {
    FIELDS(propname, initColor, colorGradient, intensity, startDelay, durationTime, isPlayOnAwake, isLoop, withChild,
           withOriginalColor, isAdditive, isAutoDestruction);
    OPERATIONS(Play);
}

} // namespace game

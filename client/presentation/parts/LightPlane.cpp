#include "client/presentation/parts/LightPlane.h"

#include "engine/core/Object.h"
#include "engine/draw/Material.h"

namespace game {

void LightPlane::onFrame() {
    if (!mesh || !shadowMaterial) return;
    const float near = Nearness(), share = near * near * intensity;
    if (autoBrightness) shadowMaterial->set("_Color", color * Color{share, share, share, share});
    Draw(autoScale ? transform().position().y * 0.5f + 1 : 1);
}

REGISTER(LightPlane, CharacterShadow) { FIELDS(autoScale, color); }

} // namespace game

/*
 * Scrolls the main texture horizontally, keeping no position of its own: each frame reads the
 * offset from the material, changes x and writes it back.
 */
#include "client/presentation/parts/CSOffsetAnimation.h"

#include <cmath>

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/MeshRenderer.h"

namespace game {

void CSOffsetAnimation::onFrame() {
    auto* renderer = object().component<MeshRenderer>();
    Material* material = renderer ? renderer->ownMaterial() : nullptr;
    if (!material) return;
    const Vector2 offset = material->textureOffset("_MainTex");
    // The remainder keeps x between -1 and 1, so it stays precise: -1.01 becomes -0.01.
    material->setTextureOffset("_MainTex", {std::fmod(offset.x - Speed * realFrameTime(), 1.0f), offset.y});
}

REGISTER(CSOffsetAnimation, Component) { FIELDS(Speed); }

} // namespace game

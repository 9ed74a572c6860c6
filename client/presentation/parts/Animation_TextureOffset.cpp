/*
 * Scrolls a texture by a stored offset. onStarted takes the first offset from the material, so the
 * movement continues from the authored place; onFrame writes the offset and then prepares the next
 * one.
 */
#include "client/presentation/parts/Animation_TextureOffset.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/MeshRenderer.h"

namespace game {

void Animation_TextureOffset::onStarted() {
    const auto* renderer = object().component<MeshRenderer>();
    if (const Material* material = renderer ? renderer->material() : nullptr)
        offset = material->textureOffset(Name(textureName));
}

void Animation_TextureOffset::onFrame() {
    auto* renderer = object().component<MeshRenderer>();
    Material* material = renderer ? renderer->ownMaterial() : nullptr;
    if (!material) return;
    material->setTextureOffset(Name(textureName), offset);
    // At a speed of 0.1 and a frame of 0.02 seconds, the offset grows by 0.002.
    offset = material->textureOffset(Name(textureName)) + speed * frameTime();
}

REGISTER(Animation_TextureOffset, Component) { FIELDS(textureName, speed); }

} // namespace game

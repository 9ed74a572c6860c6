/*
 * Writes both crop limits to the material each frame, so a change to either field shows without a
 * further call. Nothing happens without a mesh renderer or material.
 */
#include "client/presentation/parts/Effect_CropMaterial.h"

#include "engine/core/Object.h"
#include "engine/draw/MeshRenderer.h"

namespace game {

void Effect_CropMaterial::onFrame() {
    auto* renderer = object().component<MeshRenderer>();
    Material* material = renderer ? renderer->ownMaterial() : nullptr;
    if (!material) return;
    material->set("_CropStart", cropStart);
    material->set("_CropEnd", cropEnd);
}

REGISTER(Effect_CropMaterial, Component) { FIELDS(cropStart, cropEnd); }

} // namespace game

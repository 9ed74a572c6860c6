#include "client/presentation/parts/GroundLargeShadowAnimation.h"

#include "client/presentation/EnvironmentScript.h"
#include "engine/core/World.h"
#include "engine/draw/MeshRenderer.h"

namespace game {

void GroundLargeShadowAnimation::onStarted() {
    Object* place = findObject("Environment");
    env = place ? place->component<EnvironmentScript>() : nullptr;
    for (auto* renderer : object().allBelow<MeshRenderer>()) myMeshs1.emplace_back(renderer);
}

void GroundLargeShadowAnimation::onFrame() {
    if (!env) return;
    for (auto& renderer : myMeshs1)
        if (renderer)
            for (Material* material : renderer->ownMaterials()) {
                material->setTextureOffset("_LightMap", env->LightMapOffset);
                material->setTextureScale("_LightMap", env->LightMapTiling);
            }
}

REGISTER(GroundLargeShadowAnimation, Component) {}

} // namespace game

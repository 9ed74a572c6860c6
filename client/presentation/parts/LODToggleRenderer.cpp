#include "client/presentation/parts/LODToggleRenderer.h"

#include "engine/core/Object.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/ParticleSystem.h"

namespace game {

int LODToggleRenderer::GlobalMaximumLOD() { return Graphics::quality() > 0 ? 500 : 200; }

void LODToggleRenderer::onStarted() {
    lastGlobalMaximumLOD = GlobalMaximumLOD();
    UpdateRenderer();
}

void LODToggleRenderer::onFrame() {
    if (std::exchange(lastGlobalMaximumLOD, GlobalMaximumLOD()) != lastGlobalMaximumLOD) UpdateRenderer();
}

void LODToggleRenderer::UpdateRenderer() {
    const bool isShown = GlobalMaximumLOD() >= MinimumLOD;
    if (auto* renderer = object().component<ObjectRenderer>()) renderer->setEnabled(isShown);
    if (auto* particles = object().component<ParticleSystem>()) particles->emits = isShown;
}

REGISTER(LODToggleRenderer, Component) {
    FIELDS(MinimumLOD);
    OPERATIONS(UpdateRenderer);
}

} // namespace game

/*
 * Gathers particle systems and mesh renderers once at the start and then colours them. Apply can
 * be called again for another colour, but it reaches only the renderers found in onStarted.
 */
#include "client/presentation/parts/ColorChanger.h"

#include "engine/core/Object.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/ParticleSystem.h"

namespace game {

void ColorChanger::onStarted() {
    auto gather = [this](Object& below, Hidden hidden) {
        for (auto* system : below.allBelow<ParticleSystem>(hidden)) changed.emplace_back(system);
        for (auto* renderer : below.allBelow<MeshRenderer>(hidden)) changed.emplace_back(renderer);
    };
    // Skips hidden parts; those come in only through disabledObjects. The isActive test below
    // keeps visible ones from being listed twice.
    gather(object(), Hidden::Skip);
    for (auto& part : disabledObjects)
        if (part && !part->isActive()) gather(*part, Hidden::Include);
    Apply(color);
}

void ColorChanger::Apply(Color to) {
    // Stored so that a call before onStarted is not lost: the list is still empty then, and
    // onStarted applies this colour later.
    color = to;
    for (auto& renderer : changed) {
        if (!renderer) continue;
        if (auto* system = dynamic_cast<ParticleSystem*>(renderer.get())) system->startColor = to;
        for (Material* material : renderer->ownMaterials())
            for (auto& name : materialPropertyNames)
                if (material && material->has(Name(name))) material->set(Name(name), to);
    }
}

REGISTER(ColorChanger, Component) { FIELDS(color, disabledObjects, materialPropertyNames); }

} // namespace game

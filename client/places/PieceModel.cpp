#include "client/places/PieceModel.h"

#include <algorithm>

#include "client/places/PieceBuilder.h"
#include "engine/core/Object.h"
#include "engine/core/World.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/store/Content.h"

namespace game {

// Makes glowing vertices, whose alpha is below 1, brighter and opaque. The material "lit" doesn't let vertices glow: it
// would draw them transparent.
static PlaceShapes withoutAlpha(PlaceShapes shapes) {
    for (Mesh::Vertex& vertex : shapes.vertices) {
        const Color own = vertex.color;
        // `limit` keeps all channels at 1 or less: if a single channel were clamped, the hue would change.
        const float brighter = 1.5f - 0.5f * own.a, limit = 1 / std::max({own.r, own.g, own.b, 0.01f});
        vertex.color = dimmed(own, std::min(brighter, limit)).withAlpha(1);
    }
    return shapes;
}

void PieceModel::onCreated() {
    const auto* piece = object().component<PlacePiece>();
    if (!piece) return;
    PlaceMeshes merged;
    buildAlone(merged, *piece);
    struct {
        const char *name, *material;
        const PlaceShapes& shapes;
    } kinds[] = {{"Solid", "lit", merged.solid},
                 {"Leaves", "greenery", merged.leaves},
                 {"Far", "greenery", merged.far},
                 {"Lights", "bright", merged.lights},
                 {"Signs", "bright", merged.signs}};
    for (auto& [name, material, shapes] : kinds) {
        if (shapes.triangles.empty()) continue;
        auto& renderer = World::make(name, &object()).add<MeshRenderer>();
        renderer.object().setLayer(object().layer());
        renderer.mesh = *meshes.emplace_back(std::make_unique<Mesh>(name));
        (&shapes == &merged.solid ? withoutAlpha(shapes) : shapes).fill(*meshes.back());
        renderer.materials = {loadAsset<Material>(material)};
        if (&shapes != &merged.solid && &shapes != &merged.leaves) renderer.shadow = ObjectRenderer::Shadow::Never;
    }
}

REGISTER(PieceModel, Component) {}

} // namespace game

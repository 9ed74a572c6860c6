#include "client/places/PieceModel.h"

#include "client/places/PieceBuilder.h"
#include "engine/core/Object.h"
#include "engine/core/World.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/store/Content.h"

namespace game {

void PieceModel::onCreated() {
    const auto* piece = object().component<PlacePiece>();
    if (!piece) return;
    PlaceMeshes merged;
    buildAlone(merged, *piece);
    struct {
        const char *name, *material;
        const PlaceShapes& shapes;
    } kinds[] = {{"Solid", "lit", merged.solid},
                 {"Lights", "bright", merged.lights},
                 {"Signs", "bright", merged.signs}};
    for (auto& [name, material, shapes] : kinds) {
        if (shapes.triangles.empty()) continue;
        auto& renderer = World::make(name, &object()).add<MeshRenderer>();
        renderer.object().setLayer(object().layer());
        renderer.mesh = *meshes.emplace_back(std::make_unique<Mesh>(name));
        shapes.fill(*meshes.back());
        renderer.materials = {loadAsset<Material>(material)};
        if (&shapes != &merged.solid) renderer.shadow = ObjectRenderer::Shadow::Never;
    }
}

REGISTER(PieceModel, Component) {}

} // namespace game

#include "client/places/PlaceGround.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "client/places/PieceBuilder.h"
#include "engine/core/Object.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/store/Content.h"

namespace game {

static std::unique_ptr<Mesh> groundMesh(SOIL soil, Color tint, float side,
                                        const std::vector<PlaceMeshes::Spot>& spots) {
    constexpr int cells = 64;
    std::vector<Mesh::Vertex> vertices;
    std::vector<uint32_t> triangles;
    for (int row = 0; row <= cells; row++)
        for (int column = 0; column <= cells; column++) {
            const float u = static_cast<float>(column) / cells, v = static_cast<float>(row) / cells;
            const float x = (u - 0.5f) * side, z = (v - 0.5f) * side;
            float bright = 1; // darker around what stands there
            for (auto& [at, reach] : spots)
                if (const float share = std::hypot(at.x - x, at.z - z) / reach; share < 1)
                    bright *= 1 - 0.45f * (1 - share) * (1 - share);
            vertices.push_back({{x, soilOf(soil).height(x, z), z},
                                {},
                                {x / SoilSide + 0.5f, z / SoilSide + 0.5f},
                                dimmed(tint, bright)});
        }
    constexpr auto width = static_cast<uint32_t>(cells + 1);
    for (uint32_t row = 0; row + 1 < width; row++)
        for (uint32_t column = 0; column + 1 < width; column++) {
            const uint32_t a = row * width + column;
            triangles.insert(triangles.end(), {a, a + 1, a + width + 1, a, a + width + 1, a + width});
        }
    auto mesh = std::make_unique<Mesh>("ground");
    mesh->set(std::move(vertices), std::move(triangles));
    mesh->smooth();
    return mesh;
}

// The backs of walls are almost half of a room.
static void dropBacks(PlaceShapes& shapes, Vector3 origin, float radius) {
    constexpr float lowest = 0.5f, highest = 6; // from where it is seen
    std::vector<uint32_t> seen;
    for (size_t i = 0; i < shapes.triangles.size(); i += 3) {
        const Vector3 a = shapes.vertices[shapes.triangles[i]].place;
        const Vector3 front = cross(shapes.vertices[shapes.triangles[i + 2]].place - a,
                                    shapes.vertices[shapes.triangles[i + 1]].place - a);
        const float nearest = radius * std::hypot(front.x, front.z) +
                              std::max(front.y * (lowest - origin.y), front.y * (highest - origin.y));
        if (nearest > dot(front, a))
            seen.insert(seen.end(), shapes.triangles.begin() + static_cast<std::ptrdiff_t>(i),
                        shapes.triangles.begin() + static_cast<std::ptrdiff_t>(i) + 3);
    }
    shapes.triangles = std::move(seen);
}

void PlaceGround::buildUp() {
    std::map<Object*, PlaceMeshes> groups; // by the object that holds the meshes
    auto groupOf = [&](Object& holder) -> PlaceMeshes& {
        return groups.try_emplace(&holder, PlaceMeshes{.soil = soil, .origin = transform().position()}).first->second;
    };
    for (PlacePiece* piece : object().allBelow<PlacePiece>(Hidden::Include)) {
        const PlacePart* part = piece->object().above<PlacePart>();
        build(groupOf(part ? part->object() : object()), *piece);
    }
    std::vector<PlaceMeshes::Spot> spots;
    for (auto& [holder, merged] : groups) {
        if (seenWithin > 0) dropBacks(merged.solid, merged.origin, seenWithin);
        spots.insert(spots.end(), merged.spots.begin(), merged.spots.end());
        show(*holder, merged);
    }
    show(object(), "Ground", "place", groundMesh(soil, tint, side, spots), false)
        .ownMaterial()
        ->setMainTexture(loadAsset<Texture>("places/" + enumText(soil)).get());
}

void PlaceGround::show(Object& holder, const PlaceMeshes& merged) {
    struct {
        const char *name, *material;
        const PlaceShapes& shapes;
        bool casts;
    } kinds[] = {{"Solid", "place", merged.solid, true},     {"Leaves", "greenery", merged.leaves, true},
                 {"Grass", "greenery", merged.grass, false}, {"Far", "greenery", merged.far, false},
                 {"Lights", "bright", merged.lights, false}, {"Water", "water", merged.water, false},
                 {"Shafts", "shaft", merged.shafts, false}};
    for (auto& [name, material, shapes, casts] : kinds) {
        if (shapes.triangles.empty()) continue;
        auto mesh = std::make_unique<Mesh>(name);
        shapes.fill(*mesh);
        auto& renderer = show(holder, name, material, std::move(mesh), casts);
        if (&shapes == &merged.grass || &shapes == &merged.shafts) extras.emplace_back(renderer);
    }
}

MeshRenderer& PlaceGround::show(Object& holder, const char* name, const char* material, std::unique_ptr<Mesh> mesh,
                                bool casts) {
    Object& part = World::make(name, &holder);
    part.transform().setPosition(transform().position());
    part.setLayer(layerNumber("Background"));
    auto& renderer = part.add<MeshRenderer>();
    renderer.mesh = *mesh;
    renderer.materials = {loadAsset<Material>(material)};
    renderer.shadow = casts ? ObjectRenderer::Shadow::Always : ObjectRenderer::Shadow::Never;
    meshes.push_back(std::move(mesh));
    parts.emplace_back(renderer);
    return renderer;
}

void PlaceGround::set(Name value, Vector4 to) {
    for (auto& part : parts)
        if (Material* material = part ? part->ownMaterial() : nullptr; material && material->has(value))
            if (material->vector(value) != to) material->set(value, to);
}

void PlaceGround::onFrame() {
    if (Graphics::mode() == Graphics::Mode::None) return;
    if (meshes.empty()) buildUp();
    for (auto& extra : extras) setEnabled(extra, Graphics::quality() > 0);
}

REGISTER(PlacePart, Component) {}
REGISTER(PlaceGround, Component) { FIELDS(soil, side, seenWithin, tint); }

} // namespace game

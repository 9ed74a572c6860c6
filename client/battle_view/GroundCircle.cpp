#include "client/battle_view/GroundCircle.h"

#include <cmath>
#include <numbers>

#include "client/places/PlaceGround.h"
#include "engine/core/World.h"
#include "engine/draw/MeshRenderer.h"

namespace game {

void GroundCircle::Lay(Vector3 centre, float radius) {
    constexpr float still = 0.02f, above = 0.03f;
    if (radius == laidRadius && distance(centre, laidAt) < still) return;
    laidAt = centre, laidRadius = radius;
    transform().setPosition(centre);
    transform().setLocalScale(Vector3::one());

    constexpr float steps[] = {0, 0.3f, 0.6f, 0.8f, 0.9f, 1}; // shares of the radius
    constexpr uint32_t sides = 64, rows = std::size(steps);
    std::vector<Mesh::Vertex> vertices;
    std::vector<uint32_t> triangles;
    for (uint32_t row = 0; row < rows; row++)
        for (uint32_t side = 0; side <= sides; side++) {
            const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(side) / sides;
            const Vector2 way = Vector2{std::cos(angle), std::sin(angle)} * steps[row];
            Vector3 place{way.x * radius, 0, way.y * radius};
            place.y = PlaceGround::highestAt(centre + place) + above - centre.y;
            vertices.push_back({.place = place, .normal = Vector3::up(), .uv = Vector2{0.5f, 0.5f} + way / 2});
            const uint32_t i = row * (sides + 1) + side;
            if (row > 0 && side < sides)
                triangles.insert(triangles.end(), {i, i + 1, i - sides - 1, i + 1, i - sides, i - sides - 1});
        }
    mesh.set(std::move(vertices), std::move(triangles));
    if (auto* renderer = object().component<MeshRenderer>()) renderer->mesh = mesh;
}

REGISTER(GroundCircle, Component) {}

} // namespace game

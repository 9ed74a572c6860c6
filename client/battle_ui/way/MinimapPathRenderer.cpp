#include "client/battle_ui/way/MinimapPathRenderer.h"

#include "client/battle_ui/way/LineObject.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Widget.h"

namespace game {

void MinimapPathRenderer::onCreated() {
    AddMarks();
    if (auto* renderer = object().component<MeshRenderer>()) renderer->mesh = mesh;
}

static const char* spriteOf(LinePoint::LinePointType type) {
    switch (type) {
        case LinePoint::LinePointType::BattleStage:
        case LinePoint::LinePointType::Boss: return "MiniMapUI_EnemyPointIcon03";
        case LinePoint::LinePointType::Event: return "MiniMapUI_EnemyPointIcon04";
        default: return nullptr;
    }
}

void MinimapPathRenderer::AddMarks() {
    const auto* path = object().component<LineObject>();
    if (!path) return;
    Positions.clear();
    Object* source = object().parent() ? object().parent()->find("StartPoint") : nullptr;
    for (const LinePoint& point : path->lines) {
        Positions.push_back(point.pt);
        const char* sprite = spriteOf(point.type);
        if (!sprite || !source) continue;
        Object& mark = clone(*source, object());
        mark.transform().setLocalPosition(point.pt);
        const Vector3 size = source->transform().localScale(), own = transform().localScale();
        mark.transform().setLocalScale({size.x / own.x, size.y / own.y, size.z / own.z});
        setSprite(mark.component<Sprite>(), sprite);
        mark.show();
    }
}

void MinimapPathRenderer::onStarted() {
    if (Positions.size() >= 2) BuildMesh();
}

// Fades the mesh together with the widget that contains it: a mesh doesn't inherit the widget's transparency.
void MinimapPathRenderer::onFrame() {
    const Widget* around = object().above<Widget>();
    auto* renderer = object().component<MeshRenderer>();
    Material* material = around && renderer ? renderer->ownMaterial() : nullptr;
    if (material) material->setColor(material->color().withAlpha(around->finalAlpha()));
}

Vector3 MinimapPathRenderer::PointAt(float distance) const {
    for (size_t i = 1; i < Positions.size(); i++) {
        const Vector3 way = Positions[i] - Positions[i - 1];
        const float length = way.length();
        if (distance <= length) return length > 0 ? Positions[i - 1] + way * (distance / length) : Positions[i];
        distance -= length;
    }
    return Positions.empty() ? Vector3() : Positions.back();
}

void MinimapPathRenderer::BuildMesh() {
    float length = 0;
    for (size_t i = 1; i < Positions.size(); i++) length += (Positions[i] - Positions[i - 1]).length();
    std::vector<Mesh::Vertex> vertices;
    std::vector<uint32_t> triangles;
    const auto [x, y, z] = IconSize;
    for (float distance = 0; distance <= length; distance += Density) {
        const Vector3 at = PointAt(distance);
        const auto first = static_cast<uint32_t>(vertices.size());
        vertices.push_back({.place = at + Vector3(-x, y, z), .uv = {0, 0}});
        vertices.push_back({.place = at + Vector3(x, y, z), .uv = {1, 0}});
        vertices.push_back({.place = at + Vector3(-x, -y, z), .uv = {0, 1}});
        vertices.push_back({.place = at + Vector3(x, -y, z), .uv = {1, 1}});
        for (const uint32_t corner : {0, 1, 3, 0, 2, 3}) triangles.push_back(first + corner);
        if (Density <= 0) break; // one tile instead of endlessly many
    }
    log::info("[=] Update Meshes {0}, {1}", vertices.size(), vertices.size());
    mesh.set(std::move(vertices), std::move(triangles));
}

REGISTER(MinimapPathRenderer, Component) { FIELDS(IconSize, Density, Positions); }

} // namespace game

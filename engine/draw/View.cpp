#include "engine/draw/View.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Device.h"
#include "engine/draw/Fader.h"
#include "engine/draw/Graphics.h"

namespace engine {

bool View::sees(Vector3 centre, float radius) const {
    return std::all_of(std::begin(planes), std::end(planes), [&](const Vector4& plane) {
        return plane.x * centre.x + plane.y * centre.y + plane.z * centre.z + plane.w >= -radius;
    });
}

void DrawList::add(Drawable& drawable, int part, int queue, float distance, int order) {
    if (!(distance > -1e30f && distance < 1e30f)) distance = 0; // NaN would break the sort
    entries.push_back({queue, order, distance, static_cast<uint32_t>(entries.size()), &drawable, part});
}

void DrawList::sort() {
    std::sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) {
        constexpr int firstSeeThrough = 2500;
        if (a.queue != b.queue) return a.queue < b.queue;
        if (a.order != b.order) return a.order < b.order;
        if (a.distance != b.distance) return (a.distance < b.distance) == (a.queue < firstSeeThrough);
        return a.number < b.number;
    });
}

void DrawList::draw(const View& view) {
    for (const Entry& entry : entries) entry.drawable->draw(view, entry.part);
}

static auto& sources() {
    static std::vector<void (*)(const View&, DrawList&)> list;
    return list;
}

int Renderer::addSource(void (*collect)(const View& view, DrawList& list)) {
    sources().push_back(collect);
    return static_cast<int>(sources().size());
}

void Renderer::drawFrame() {
    if (!Device::isOpen()) return;
    draw();
    Graphics::drawn();
}

void Renderer::draw() {
    static DrawList list;
    Graphics::Figures figures;
    Device::beginFrame();
    for (Camera* camera : Camera::all()) {
        View view = camera->look();
        if (view.width <= 0 || view.height <= 0 || camera->isCovered()) continue;
        const double start = Device::workTime();
        const double early = Device::drawnEarly;
        list.clear();
        for (auto* collect : sources()) collect(view, list);
        list.sort();
        figures.preparing += Device::workTime() - start - (Device::drawnEarly - early);
        Device::beginCamera(view);
        list.draw(view);
    }
    Fader::drawAll();
    figures.drawCalls = Device::drawCalls;
    figures.triangles = Device::triangles;
    Graphics::setFigures(figures);
}

[[maybe_unused]] static const bool enlisted = (World::addTurn(World::Turn::Draw, Renderer::drawFrame), true);

} // namespace engine

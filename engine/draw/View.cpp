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
    if (Device::isOpen()) draw();
    Graphics::drawn();
}

// Whether the camera's picture is drawn with half as many pixels, then enlarged and its edges smoothed. Without a GPU,
// pixels cost most of the time, so the world is drawn like this at the lowest quality. Widgets stay sharp: their
// cameras are orthographic.
static bool isCoarse(const Camera& camera, const View& view) {
    return Graphics::quality() == 0 && Device::isSoftware() && !camera.orthographic && !camera.target &&
           camera.clearsColor && view.height > 400;
}

static void drawCoarse(const View& view, DrawList& list) {
    static Shader& shader = *new Shader("coarse", R"(
        #pragma depth none
        #pragma cull none
        uniform sampler2D _MainTex;
        PASS vec2 place;
        #ifdef VERTEX
        IN vec3 position;
        void main() { place = position.xy * 0.5 + 0.5; gl_Position = vec4(position, 1.0); }
        #else
        void main() { color = vec4(texture(_MainTex, place).rgb, 1.0); }
        #endif
    )");
    static Geometry& screen = *new Geometry({{Attribute::Position, 3}}, Geometry::Shape::Strip);
    if (screen.vertexCount() == 0)
        screen.setVertices(std::vector<Vector3>{{-1, -1, 0}, {1, -1, 0}, {-1, 1, 0}, {1, 1, 0}});
    static RenderTexture& picture = *new RenderTexture("coarse", 1, 1);
    View small = view;
    small.x = small.y = 0;
    small.width = view.width * 7 / 10;
    small.height = view.height * 7 / 10;
    if (picture.width() != small.width || picture.height() != small.height) picture.resize(small.width, small.height);
    Device::beginTexture(picture, view.camera->background);
    list.draw(small);
    Device::smoothEdges(picture);
    Device::beginCamera(view);
    ShaderValues values;
    values.set("_MainTex", static_cast<const Texture*>(&picture));
    Device::draw(View(), {.geometry = screen, .shader = &shader, .own = &values});
}

void Renderer::draw() {
    static DrawList list;
    Graphics::Figures figures;
    number++;
    const std::vector<Camera*> cameras = Camera::all();
    // Tests and tools call Camera::cover() to skip frames. If all cameras are covered, the last frame stays visible.
    if (!cameras.empty() && std::ranges::all_of(cameras, &Camera::isCovered)) return;
    Device::beginFrame();
    for (Camera* camera : cameras) {
        View view = camera->look();
        if (view.width <= 0 || view.height <= 0 || camera->isCovered()) continue;
        const double start = Device::workTime();
        const double shadowsBefore = Device::shadowMapTime;
        list.clear();
        for (auto* collect : sources()) collect(view, list);
        list.sort();
        figures.preparing += Device::workTime() - start - (Device::shadowMapTime - shadowsBefore);
        if (isCoarse(*camera, view)) {
            drawCoarse(view, list);
            continue;
        }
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

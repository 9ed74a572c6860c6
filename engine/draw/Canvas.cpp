#include "engine/draw/Canvas.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/CanvasPaint.h"
#include "engine/draw/Device.h"
#include "engine/draw/Font.h"
#include "engine/draw/Glyphs.h"
#include "engine/draw/Material.h"

namespace engine {
namespace {

constexpr int MostTextures = 8; // maximum number of textures in a draw call; see texturesPerCall()
constexpr int MostClips = 3;    // maximum number of nested clipping panels

// Returns the shader for a draw call with this number of textures; each vertex carries the index of its texture. There
// are separate shaders for few textures and without clipping, since software renderers take much time to choose a
// texture and to clip.
std::string shaderText(int textures, bool clipped) {
    std::string text = clipped ? "#pragma use canvas\n" : "#define UNCLIPPED\n#pragma use canvas\n";
    for (int i = 0; i < textures; i++) text += "uniform sampler2D _Texture" + std::to_string(i) + ";\n";
    text += "#ifdef FRAGMENT\nvoid main() {\n    vec4 seen;\n";
    for (int i = 0; i < textures; i++)
        text += (i + 1 < textures ? "    if (slot < " + std::to_string(i) + ".5) " : "    ") +
                "seen = texture(_Texture" + std::to_string(i) + ", place, -0.5);\n" +
                (i + 1 < textures ? "    else\n" : "");
    return text + "    color = seen * tint * within();\n}\n#endif\n";
}

const char* const shared = R"(
#pragma blend mix
#pragma depth none
#pragma cull none
#pragma queue 3000
uniform float _CanvasAlpha = 1;
uniform mat4 _Clips[3];
PASS vec2 place;
PASS vec4 tint;
#ifndef UNCLIPPED
PASS vec4 clip0;
PASS vec4 clip1;
PASS vec4 clip2;
#endif
flat PASS float slot;
#ifdef VERTEX
IN vec3 position;
IN vec2 uv;
IN vec4 vertexColor;
IN vec4 extra;
void main() {
    vec4 there = world * vec4(position, 1.0);
    gl_Position = viewProjection * there;
    place = uv;
    tint = vertexColor * _CanvasAlpha;
    slot = extra.x;
#ifndef UNCLIPPED
    clip0 = _Clips[0] * there;
    clip1 = _Clips[1] * there;
    clip2 = _Clips[2] * there;
#endif
}
#elif defined(UNCLIPPED)
float within() { return 1.0; }
#else
// x and y of a clip run from -1 to 1 across the visible area; z and w are how steeply its edges fade.
float within(vec4 clip) {
    vec2 inside = clamp((1.0 - abs(clip.xy)) * clip.zw, 0.0, 1.0);
    return inside.x * inside.y;
}
float within() { return within(clip0) * within(clip1) * within(clip2); }
#endif
)";

const Shader& shaderFor(int textures, bool clipped) {
    static Shader* shaders[2][4] = {};
    int size = textures <= 1 ? 0 : textures <= 2 ? 1 : textures <= 4 ? 2 : 3;
    Shader*& shader = shaders[clipped][size];
    if (!shader) shader = new Shader(format("canvas {0}", 1 << size), shaderText(1 << size, clipped));
    return *shader;
}

[[maybe_unused]] const bool enlisted = [] {
    Shader::share("canvas", shared);
    Renderer::addSource(Canvas::prepare);
    return true;
}();

// Returns the maximum number of textures in a draw call. Software renderers get only one: with more textures, they
// would draw slowly and often pause to compile another variant of the shader.
size_t texturesPerCall() {
    if (CanvasPaint::texturesPerCall != 0) return CanvasPaint::texturesPerCall;
    return Device::isSoftware() ? 1 : MostTextures;
}

std::vector<VertexPart> vertexParts() {
    return {{Attribute::Position, 3},
            {Attribute::Uv, 2},
            {Attribute::Color, 4, VertexPart::Kind::Share},
            {Attribute::Extra, 4, VertexPart::Kind::Byte}};
}

std::vector<Canvas*> shown; // visible canvases, in the order of their show() calls

struct Batch {
    Ref<Material> material;
    std::vector<Ref<Texture>> textures;
    int from = 0, count = 0; // range of vertices
};

bool isUpright(const Matrix& m) { // the matrix only moves and scales, equally in x and y
    float tolerance = std::abs(m.at(1, 1)) * 0.001f;
    return m.at(0, 0) > 0 && std::abs(m.at(0, 1)) < tolerance && std::abs(m.at(1, 0)) < tolerance &&
           std::abs(m.at(0, 0) - m.at(1, 1)) < tolerance;
}

bool areSame(const Matrix& a, const Matrix& b) {
    for (int i = 0; i < 16; i++)
        if (std::abs(a.m[i] - b.m[i]) > 0.0005f * std::max(1.0f, std::abs(a.m[i]))) return false;
    return true;
}

} // namespace

struct Canvas::Content {
    const Object* at = nullptr;
    std::vector<CanvasItem*> items;
    uint32_t joined = 0;
    std::vector<int> holes; // indices of null items
    bool unsorted = false;
    bool stale = true; // the batches have to be built again
    float pixels = 1; // scale: screen pixels per unit of the canvas's local space
    float pixelsElsewhere = 0; // highest scale in the other cameras of this frame, for the next update()
    uint32_t updatedIn = UINT32_MAX; // the frame in which update() was last called
    std::optional<Rect> builtWithin; // the batches contain only items within this area; empty: all items
    std::vector<Batch> batches;
    Geometry geometry{vertexParts(), Geometry::Shape::Triangles, true};

    void sort();
    void follow(CanvasPaint& paint, std::optional<Matrix>& toHere); // updates toCanvas if the item's object has moved
    void paint(CanvasItem& item, float usualPixels); // calls item.paint() if its last result is out of date
    void addToBatch(CanvasPaint::Part& part, int firstVertex); // begins a new batch if necessary
    float pixelsIn(const View& view) const;
    bool isSeen(const CanvasItem& item) const; // whether the item is visible and overlaps `builtWithin`
    void write(const CanvasItem& item, CanvasPaint::Vertex* all) const;
    bool writeChanged(); // copies the vertices of changed items; returns false if the batches have to be built again
};

// ---- Items ----

CanvasItem::CanvasItem() : paint_(new CanvasPaint) {}
CanvasItem::~CanvasItem() { leave(); }

void CanvasItem::join(Canvas& canvas, const Object& at) {
    leave();
    canvas_ = &canvas;
    Canvas::Content& content = *canvas.content;
    paint_->object = &at;
    paint_->number = content.joined++;
    paint_->stale = true;
    paint_->objectVersion = 0;
    if (content.holes.empty()) {
        paint_->place = static_cast<int>(content.items.size());
        content.items.push_back(this);
    } else {
        paint_->place = content.holes.back();
        content.holes.pop_back();
        content.items[static_cast<size_t>(paint_->place)] = this;
    }
    content.unsorted = content.stale = true;
}

void CanvasItem::leave() {
    if (!canvas_) return;
    Canvas::Content& content = *canvas_->content;
    content.items[static_cast<size_t>(paint_->place)] = nullptr;
    content.holes.push_back(paint_->place);
    content.stale = true;
    canvas_ = nullptr;
}

void CanvasItem::repaint() { paint_->stale = true; }

void CanvasItem::setDepth(int depth) {
    if (depth == depth_) return;
    depth_ = depth;
    if (canvas_) canvas_->content->unsorted = canvas_->content->stale = true;
}

void CanvasItem::setAlpha(float alpha) {
    if (alpha == alpha_) return;
    alpha_ = alpha;
    paint_->changed = true;
}

// ---- The canvas ----

Canvas::Canvas() : content(new Content) { content->geometry.useQuadIndices(); }

Canvas::~Canvas() {
    hide();
    for (CanvasItem* item : content->items)
        if (item) item->canvas_ = nullptr;
}

void Canvas::show(const Object& at) {
    hide();
    content->at = &at;
    shown.push_back(this);
}

void Canvas::hide() {
    if (content->at) std::erase(shown, this);
    content->at = nullptr;
}

void Canvas::setDepth(int depth) { depth_ = depth; }
void Canvas::setAlpha(float alpha) { alpha_ = alpha; }

void Canvas::setClip(std::optional<Rect> area, Vector2 soft) {
    clip = area;
    softness = soft;
}

// ---- Painting and batching ----

void Canvas::prepare(const View& view, DrawList& list) {
    bool flat = view.camera && view.camera->orthographic;
    for (size_t i = 0; i < shown.size(); i++) {
        Canvas& canvas = *shown[i];
        if (canvas.alpha_ <= 0 || !view.sees(canvas.content->at->layer())) continue;
        Content& content = *canvas.content;
        if (content.updatedIn != frameNumber()) canvas.update(view); // the first camera of a frame updates the canvas
        else content.pixelsElsewhere = std::max(content.pixelsElsewhere, content.pixelsIn(view));
        float distance = flat ? 0 : engine::distance(canvas.content->at->transform().position(), view.place);
        for (size_t part = 0; part < canvas.content->batches.size(); part++)
            list.add(canvas, static_cast<int>(part), canvas.queue_, distance, canvas.depth_);
    }
}

// Returns whether letters have to be drawn again for a new size on the screen. While a text grows or shrinks, its old
// letters are stretched, unless they would look blurred.
static bool chooseSize(CanvasPaint& paint, float seen, float usual) {
    constexpr int untilSteady = 4;
    paint.steadyFrames = std::abs(seen - paint.seenPixels) <= seen * 0.001f ? paint.steadyFrames + 1 : 0;
    paint.seenPixels = seen;
    if (!(seen > 0) || std::abs(seen - paint.pixels) <= seen * 0.002f) return false;
    if (paint.pixels > 0 && seen <= paint.pixels * 1.5f && paint.steadyFrames < untilSteady) return false;
    // While a text is being enlarged, its letters are drawn for its usual final size, so that they rarely have to be
    // drawn again.
    paint.pixels = paint.steadyFrames < untilSteady ? std::max(seen, usual) : seen;
    return true;
}

void Canvas::Content::sort() {
    if (!holes.empty()) {
        std::erase(items, nullptr);
        holes.clear();
        unsorted = true;
    }
    if (!unsorted) return;
    std::sort(items.begin(), items.end(), [](CanvasItem* a, CanvasItem* b) {
        return a->depth_ != b->depth_ ? a->depth_ < b->depth_ : a->paint_->number < b->paint_->number;
    });
    for (size_t i = 0; i < items.size(); i++) items[i]->paint_->place = static_cast<int>(i);
    unsorted = false;
}

void Canvas::Content::follow(CanvasPaint& paint, std::optional<Matrix>& toHere) {
    const Transform &place = paint.object->transform(), &here = at->transform();
    if (paint.objectVersion == place.version() && paint.canvasVersion == here.version()) return;
    if (!toHere) toHere = here.world().inverse();
    const Matrix now = *toHere * place.world();
    if (!areSame(now, paint.toCanvas)) {
        paint.toCanvas = now;
        paint.changed = true;
    }
    paint.objectVersion = place.version();
    paint.canvasVersion = here.version();
}

void Canvas::Content::paint(CanvasItem& item, float usualPixels) {
    CanvasPaint& paint = *item.paint_;
    const float* up = &paint.toCanvas.m[4];
    const float seen = pixels * std::sqrt(up[0] * up[0] + up[1] * up[1] + up[2] * up[2]);
    const bool resized = chooseSize(paint, seen, usualPixels);
    const bool oldLetters =
        paint.hasText && (resized || paint.letters != Glyphs::generation() || paint.fonts != Font::changes());
    if (!paint.stale && !oldLetters) return;
    static std::vector<CanvasPaint::Part> before;
    before.swap(paint.parts);
    paint.parts.clear();
    paint.vertices.clear();
    paint.material = nullptr;
    paint.hasText = paint.stale = false;
    paint.letters = Glyphs::generation();
    Brush brush(paint);
    try {
        item.paint(brush);
    } catch (...) {
        log::exception("An item of a canvas could not be painted");
    }
    paint.fonts = Font::changes(); // read after painting, which may open fonts and so change this number
    Vector2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (auto& vertex : paint.vertices) {
        low = {std::min(low.x, vertex.place.x), std::min(low.y, vertex.place.y)};
        high = {std::max(high.x, vertex.place.x), std::max(high.y, vertex.place.y)};
    }
    paint.bounds = {low.x, low.y, high.x - low.x, high.y - low.y};
    const auto isLike = [](const CanvasPaint::Part& a, const CanvasPaint::Part& b) { return a.isLike(b); };
    if (!std::ranges::equal(before, paint.parts, isLike)) stale = true;
    else
        for (size_t i = 0; i < before.size(); i++) paint.parts[i].slot = before[i].slot;
    paint.changed = true;
}

float Canvas::Content::pixelsIn(const View& view) const {
    const Matrix& world = at->transform().world();
    const Vector4 origin = view.viewProjection.apply({world.m[12], world.m[13], world.m[14], 1});
    const float unit = Vector3{world.m[4], world.m[5], world.m[6]}.length();
    return unit * std::abs(view.projection.at(1, 1)) * static_cast<float>(view.height) / 2 /
           std::max(std::abs(origin.w), 0.0001f);
}

void Canvas::update(const View& view) {
    Content& c = *content;
    c.updatedIn = frameNumber();
    c.sort();

    c.pixels = std::max(c.pixelsIn(view), std::exchange(c.pixelsElsewhere, 0.0f));
    const auto height = static_cast<float>(view.height);

    for (const CanvasItem* item : c.items) fetch(item->paint_.get(), sizeof(CanvasPaint));
    std::optional<Matrix> toHere;
    for (int pass = 0; pass < 2; pass++) {
        const uint32_t letters = Glyphs::generation();
        for (size_t i = 0; i < c.items.size(); i++) { // by index, since painting may add items
            if (!c.items[i]) continue;
            c.follow(*c.items[i]->paint_, toHere);
            c.paint(*c.items[i], height / 720);
        }
        // If the textures for letters have no room left, they are cleared, and a second pass paints all texts again.
        if (letters == Glyphs::generation()) break;
    }

    const bool moved = clip && c.builtWithin &&
                       (clip->x < c.builtWithin->x || clip->right() > c.builtWithin->right() ||
                        clip->y < c.builtWithin->y || clip->top() > c.builtWithin->top());
    if (c.stale || moved || clip.has_value() != c.builtWithin.has_value() || !c.writeChanged()) build();
}

bool Canvas::Content::isSeen(const CanvasItem& item) const {
    const CanvasPaint& paint = *item.paint_;
    if (item.alpha_ <= 0 || paint.vertices.empty()) return false;
    if (!builtWithin) return true;
    const Matrix& m = paint.toCanvas;
    const Rect& b = paint.bounds;
    Rect seen{m.point({b.x, b.y, 0}).x, m.point({b.x, b.y, 0}).y, 0, 0};
    for (Vector3 corner : {Vector3{b.right(), b.y, 0}, Vector3{b.x, b.top(), 0}, Vector3{b.right(), b.top(), 0}})
        seen = seen.around({m.point(corner).x, m.point(corner).y, 0, 0});
    return seen.grown(1).meets(*builtWithin);
}

static void decodeAhead(const Ref<Texture>& picture) {
    if (picture) picture->decodeAhead();
}

// Adds the part to the last batch if that has the same material and room for the texture, otherwise to a new batch.
// Lets another thread decode a new texture, so that drawing it takes less time.
void Canvas::Content::addToBatch(CanvasPaint::Part& part, int firstVertex) {
    if (!batches.empty() && batches.back().material == part.material) {
        Batch& last = batches.back();
        const auto slot = static_cast<size_t>(std::ranges::find(last.textures, part.texture) - last.textures.begin());
        if (slot < (part.material ? 1 : texturesPerCall())) {
            if (slot == last.textures.size()) {
                last.textures.push_back(part.texture);
                decodeAhead(part.texture);
            }
            last.count += part.count;
            part.slot = static_cast<uint32_t>(slot);
            return;
        }
    }
    batches.push_back({part.material, {part.texture}, firstVertex, part.count});
    decodeAhead(part.texture);
    part.slot = 0;
}

void Canvas::Content::write(const CanvasItem& item, CanvasPaint::Vertex* all) const {
    CanvasPaint& paint = *item.paint_;
    paint.changed = false;
    const Matrix& m = paint.toCanvas;
    const auto share = static_cast<uint32_t>(std::min(item.alpha_, 1.0f) * 256 + 0.5f);
    const CanvasPaint::Vertex* from = paint.vertices.data();
    CanvasPaint::Vertex* to = all + paint.onCanvas;
    for (const CanvasPaint::Part& part : paint.parts) {
        Vector3 shift;
        if (part.text && pixels > 0 && isUpright(m)) { // moves texts to whole pixels, as draw() does with the canvas
            const Vector3 at = m.point({part.anchor.x, part.anchor.y, 0});
            shift = {std::round(at.x * pixels) / pixels - at.x, std::round(at.y * pixels) / pixels - at.y, 0};
        }
        for (int i = 0; i < part.count; i++, from++, to++) {
            const Vector3 p = from->place;
            to->place = {m.m[0] * p.x + m.m[4] * p.y + m.m[8] * p.z + m.m[12] + shift.x,
                         m.m[1] * p.x + m.m[5] * p.y + m.m[9] * p.z + m.m[13] + shift.y,
                         m.m[2] * p.x + m.m[6] * p.y + m.m[10] * p.z + m.m[14]};
            to->uv = from->uv;
            const uint32_t even = from->color & 0x00FF00FF, odd = from->color >> 8 & 0x00FF00FF;
            to->color = share == 256 ? from->color : (even * share >> 8 & 0x00FF00FF) | (odd * share & 0xFF00FF00);
            to->slot = part.slot;
        }
    }
}

// Copies only the vertices of changed items, since most items of a screen stand still. Returns false if all batches
// have to be built again.
bool Canvas::Content::writeChanged() {
    CanvasPaint::Vertex* all = nullptr;
    for (const CanvasItem* item : items) {
        if (!item || !item->paint_->changed) continue;
        const bool wasSeen = item->paint_->onCanvas >= 0;
        if (isSeen(*item) != wasSeen) return false;
        item->paint_->changed = false;
        if (!wasSeen) continue;
        if (!all) all = geometry.changeVertices<CanvasPaint::Vertex>();
        write(*item, all);
    }
    return true;
}

void Canvas::build() {
    Content& c = *content;
    c.stale = false;
    c.batches.clear();
    c.builtWithin.reset();
    if (clip) // `builtWithin` is larger than the clip, so that scrolling seldom rebuilds the batches
        c.builtWithin = Rect{clip->x - clip->width / 2, clip->y - clip->height / 2, clip->width * 2, clip->height * 2};

    int count = 0;
    for (const CanvasItem* item : c.items) {
        if (!item) continue;
        item->paint_->onCanvas = c.isSeen(*item) ? count : -1;
        if (item->paint_->onCanvas < 0) continue;
        for (auto& part : item->paint_->parts) {
            c.addToBatch(part, count);
            count += part.count;
        }
    }
    c.geometry.setVertexCount(count);
    auto* all = c.geometry.changeVertices<CanvasPaint::Vertex>();
    for (const CanvasItem* item : c.items)
        if (item && item->paint_->onCanvas >= 0) c.write(*item, all);
}

// ---- Drawing ----

// Returns a matrix that the shader multiplies by a position in the world. In the product, x and y run from -1 to 1
// across the visible area; z and w are constants for the softness of the edges.
Matrix Canvas::clipMatrix(const Canvas& of) const {
    const Rect& area = *of.clip;
    Vector2 half{std::max(area.width / 2, 0.001f), std::max(area.height / 2, 0.001f)};
    Matrix fit;
    fit.at(0, 0) = 1 / half.x;
    fit.at(1, 1) = 1 / half.y;
    fit.at(0, 3) = -area.centre().x / half.x;
    fit.at(1, 3) = -area.centre().y / half.y;
    Matrix clip = fit * of.content->at->transform().world().inverse();
    for (int column = 0; column < 4; column++) clip.at(2, column) = clip.at(3, column) = 0;
    clip.at(2, 3) = half.x / std::max(of.softness.x, 0.01f);
    clip.at(3, 3) = half.y / std::max(of.softness.y, 0.01f);
    return clip;
}

// Returns the lower left and the upper right pixel of a clipped area, or nothing if a part of it lies behind the
// camera.
static std::optional<std::pair<Vector2, Vector2>> pixelsOf(const Rect& area, const Matrix& world, const View& view) {
    Vector2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (Vector2 corner : {Vector2{area.x, area.y}, Vector2{area.right(), area.y}, Vector2{area.x, area.top()},
                           Vector2{area.right(), area.top()}}) {
        const Vector3 there = world.point({corner.x, corner.y, 0});
        const Vector4 p = view.viewProjection.apply({there.x, there.y, there.z, 1});
        if (p.w <= 0) return std::nullopt;
        const Vector2 pixel{(p.x / p.w + 1) / 2 * static_cast<float>(view.width),
                            (p.y / p.w + 1) / 2 * static_cast<float>(view.height)};
        low = {std::min(low.x, pixel.x), std::min(low.y, pixel.y)};
        high = {std::max(high.x, pixel.x), std::max(high.y, pixel.y)};
    }
    return std::pair(low, high);
}

// Moves the origin of the canvas to a whole pixel, so that letters stay sharp.
static Matrix onWholePixels(Matrix world, const View& view, float pixels) {
    if (!view.camera || !view.camera->orthographic || !isUpright(view.view * world)) return world;
    const Matrix seen = view.viewProjection * world;
    const auto width = static_cast<float>(view.width), height = static_cast<float>(view.height);
    const Vector2 at{(seen.m[12] + 1) / 2 * width, (seen.m[13] + 1) / 2 * height};
    const Vector2 shift{(std::round(at.x) - at.x) / pixels, (std::round(at.y) - at.y) / pixels};
    for (int row = 0; row < 3; row++) world.at(row, 3) += world.at(row, 0) * shift.x + world.at(row, 1) * shift.y;
    return world;
}

void Canvas::draw(const View& view, int part) {
    Content& c = *content;
    if (!c.at || part >= static_cast<int>(c.batches.size())) return;
    const Batch& batch = c.batches[static_cast<size_t>(part)];

    Matrix clips[MostClips];
    int clipCount = 0;
    // Corners of the scissor rectangle, in pixels of the view. The GPU skips all pixels outside of this rectangle.
    Vector2 low{0, 0}, high{static_cast<float>(view.width), static_cast<float>(view.height)};
    bool cut = false;
    for (const Canvas* canvas = this; canvas && clipCount < MostClips; canvas = canvas->outer_) {
        if (!canvas->clip || !canvas->content->at) continue;
        clips[clipCount++] = clipMatrix(*canvas);
        const auto pixels = pixelsOf(*canvas->clip, canvas->content->at->transform().world(), view);
        if (!pixels) continue;
        cut = true;
        low = {std::max(low.x, pixels->first.x), std::max(low.y, pixels->first.y)};
        high = {std::min(high.x, pixels->second.x), std::min(high.y, pixels->second.y)};
    }
    if (cut && (low.x >= high.x || low.y >= high.y)) return;
    // Unused clips hide nothing: they move every position to the middle of the visible area.
    for (int i = clipCount; i < MostClips && (clipCount > 0 || batch.material); i++) {
        clips[i] = Matrix();
        clips[i].at(0, 0) = clips[i].at(1, 1) = clips[i].at(2, 2) = 0;
        clips[i].at(2, 3) = 1;
    }

    ShaderValues values;
    values.set("_CanvasAlpha", std::min(alpha_, 1.0f));
    if (clipCount > 0 || batch.material) values.set("_Clips", clips, MostClips);
    const Material* material = batch.material.get();
    const Shader* shader = material && material->shader()
                               ? material->shader()
                               : &shaderFor(static_cast<int>(batch.textures.size()), clipCount > 0);
    static constexpr Name names[MostTextures] = {"_Texture0", "_Texture1", "_Texture2", "_Texture3",
                                                 "_Texture4", "_Texture5", "_Texture6", "_Texture7"};
    if (!material) {
        for (size_t i = 0; i < batch.textures.size(); i++) values.set(names[i], batch.textures[i].get());
    } else if (!material->mainTexture()) {
        values.set("_MainTex", batch.textures.front().get());
    }
    DrawState state = shader->state();
    state.depthTest = depthTest;
    // The corners of widgets are clockwise, those of meshes counterclockwise, so `Front` hides the back of a widget.
    if (isOneSided) state.cull = DrawState::Cull::Front;
    Rect within{view.x + low.x, view.y + low.y, high.x - low.x, high.y - low.y};
    Device::draw(view, {c.geometry, shader, &values, material ? &material->values() : nullptr,
                        onWholePixels(c.at->transform().world(), view, c.pixels), batch.from / 4 * 6,
                        batch.count / 4 * 6, &state, cut ? &within : nullptr});
}

bool warmUpCanvases(int step) {
    // Software renderers compile a shader anew for each kind of texture. This list has one of each kind: with sizes
    // that are powers of two or not, with and without mipmaps, drawn by a camera, and for letters.
    static const auto& kinds = *new std::vector<Texture*>{new Texture("warm up", Image(4, 4)),
                                                          new Texture("warm up", Image(4, 3)),
                                                          new Texture("warm up", Image(3, 4)),
                                                          new Texture("warm up", Image(3, 3)),
                                                          &Texture::white(),
                                                          new RenderTexture("warm up", 3, 3),
                                                          new CoverageTexture("warm up", 4, 4)};
    static Geometry& geometry = *new Geometry(vertexParts());
    if (geometry.vertexCount() == 0) geometry.setVertices(std::vector<CanvasPaint::Vertex>(4));
    const bool clipped = step % 2 != 0;
    const auto draw = [&](int textures, const Texture* texture, bool inWorld = false) {
        ShaderValues values;
        if (texture) values.set("_Texture0", texture);
        const Shader& shader = shaderFor(textures, clipped);
        DrawState state = shader.state();
        state.depthTest = inWorld;
        Device::draw(View(), {.geometry = geometry, .shader = &shader, .own = &values, .state = &state});
    };
    const auto kind = static_cast<size_t>(step / 2);
    if (texturesPerCall() == 1) {
        const bool isLast = kind == kinds.size(); // the last step is for texts in the world, which need a depth test
        draw(1, isLast ? kinds.back() : kinds[kind], isLast);
        return !isLast;
    }
    draw(1 << kind, nullptr);
    return 1 << kind < MostTextures || !clipped;
}

} // namespace engine

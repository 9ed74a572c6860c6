/*
 * Walks the reflected fields of object templates and draws or uploads what they refer to. WarmUp
 * is the walker: object() takes components and children, fields() and value() search the fields,
 * and reference() either uses an asset or goes on into another template. Its set of things already
 * met stops cycles and repeated work, and lasts as long as the walker. warmUpAll() makes up to
 * three walks, each with its own walker: pictures, then everything, then figures without shadows.
 * The target must be chosen, by beginPixel() or Device::beginTexture(), before a walk draws.
 */
#include "engine/draw/WarmUp.h"

#include <algorithm>
#include <chrono>
#include <set>
#include <utility>

#include "engine/core/Template.h"
#include "engine/core/World.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/CanvasPaint.h"
#include "engine/draw/Device.h"
#include "engine/draw/Figure.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/MeshDrawing.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Ribbon.h"
#include "engine/store/Content.h"

namespace engine {
namespace {

class WarmUp {
public:
    // Pictures only collects textures in `pictures` and draws nothing. Figures draws only the
    // models of Figure components, but still follows references to other templates to find them.
    enum class What { All, Pictures, Figures };
    explicit WarmUp(What what = What::All) : onlyPictures(what == What::Pictures), onlyFigures(what == What::Figures) {}
    std::vector<Ref<Texture>> pictures;

    void object(const Object& object) {
        if (!isNew(&object)) return;
        for (Component& component : object.components()) {
            auto* drawing = dynamic_cast<MeshDrawing*>(&component);
            auto* figure = dynamic_cast<Figure*>(&component);
            if (drawing && !onlyFigures) draw(drawing->mesh.get(), drawing->materials);
            if (figure) this->figure(*figure);
            // The old value is put back because fields() may enter another template through a
            // reference, where object() sets the flag for the components there. Otherwise the
            // remaining fields of the outer component would be read with the wrong flag.
            const bool outer =
                std::exchange(areMaterialsDrawn, (drawing && drawing->mesh) || (figure && figure->model));
            if (component.kind().info) fields(*component.kind().info, &component);
            areMaterialsDrawn = outer;
        }
        for (Object& child : object.children()) this->object(child);
    }

private:
    // Returns true the first time a pair is passed. A mesh is stored with its material, other
    // things alone: material M on meshes A and B is drawn for (A, M) and (B, M), and a second (A,
    // M) is skipped.
    bool isNew(const void* thing, const void* with = nullptr) { return met.emplace(thing, with).second; }

    void fields(const ClassInfo& info, const void* owner) {
        for (const Field& field : info.fields()) value(*field.type, field.in(owner));
    }

    void value(const Type& type, const void* at) {
        switch (type.kind) {
            case Type::Kind::Optional:
                if (const void* content = type.content(at)) value(type.element(), content);
                break;
            case Type::Kind::List:
            case Type::Kind::Map:
                for (size_t i = 0; i < type.count(at); i++) value(type.element(), type.item(at, i));
                break;
            case Type::Kind::Record:
                if (const ClassInfo* info = type.record()) fields(*info, at);
                break;
            case Type::Kind::Reference: reference(static_cast<const AnyRef*>(at)->target()); break;
            default: break;
        }
    }

    // A null target fails every cast, so an empty reference does nothing. Objects that are not
    // templates are not entered.
    void reference(Tracked* target) {
        if (auto* object = dynamic_cast<Object*>(target)) {
            if (object->isTemplate()) this->object(*object);
        } else if (onlyFigures) {
            return;
        } else if (auto* texture = dynamic_cast<Texture*>(target)) {
            if (isNew(texture)) picture(*texture);
        } else if (auto* atlas = dynamic_cast<Atlas*>(target)) {
            if (!isNew(atlas)) return;
            for (const Atlas::Sprite& sprite : atlas->sprites()) reference(sprite.texture.get());
        } else if (auto* material = dynamic_cast<Material*>(target)) {
            // The flag is tested first, so a skipped material is not marked as met and can still
            // be drawn with band() if a component without a mesh refers to it.
            if (areMaterialsDrawn || !isNew(material)) return;
            if (onlyPictures) picturesOf(*material);
            else Graphics::draw(View(), band(), *material, {});
        } else if (auto* shader = dynamic_cast<Shader*>(target)) {
            if (!onlyPictures && isNew(shader)) Graphics::draw(View(), band(), Material("warm up", *shader), {});
        }
    }

    void picture(Texture& texture) {
        if (onlyPictures) pictures.emplace_back(texture);
        else Device::makeReady(texture);
    }
    // Takes the place of drawing in the Pictures walk: it looks up a texture for each property of
    // the shader, so a material without a shader yields none.
    void picturesOf(const Material& material) {
        if (!material.shader()) return;
        for (const Shader::Property& property : material.shader()->properties())
            if (Texture* texture = material.texture(property.name); texture && isNew(texture)) picture(*texture);
    }

    void figure(const Figure& figure) {
        if (!figure.model) return;
        for (const Model::Part& part : figure.model->parts) {
            draw(part.mesh.get(), part.materials);
            draw(part.mesh.get(), figure.extra);
        }
        // Software renderers compile another shader variant for textures with mipmaps. Some models get their first such
        // texture during the game, so one mesh is drawn with mipmaps here.
        static Material& painted = *[] {
            Material* material = loadAsset<Material>("lit")->copy().release();
            material->setMainTexture(new Texture("warm up", Image(4, 4)));
            return material;
        }();
        // The key is the shared material alone, so this extra draw happens for one figure per
        // walker, not for each model.
        if (!figure.model->parts.empty() && isNew(&painted)) draw(figure.model->parts.front().mesh.get(), {painted});
    }

    void draw(const Mesh* mesh, const std::vector<Ref<Material>>& materials) {
        if (!mesh) return;
        for (const Ref<Material>& material : materials)
            if (material && isNew(mesh, material.get())) {
                if (onlyPictures) picturesOf(*material);
                else MeshDrawing::draw(View(), *mesh, {0, 3}, *material, {});
            }
    }

    // Returns a triangle with vertices like those of particles, trails and lines, for materials without a mesh.
    static const Geometry& band() {
        static Geometry& only = *new Geometry(RibbonVertex::parts());
        if (only.vertexCount() == 0) only.setVertices(std::vector<RibbonVertex>(3, {{}, {}, {}}));
        return only;
    }

    const bool onlyPictures, onlyFigures;
    bool areMaterialsDrawn = false; // true: reference() skips materials, since they were drawn with their mesh
    std::set<std::pair<const void*, const void*>> met;
};

} // namespace

// Selects the variant of the shaders that is compiled next: with or without shadows. SceneLight sets this value again
// when a frame is drawn.
static void expectShadows(bool on) { Device::sceneValues.set("_SunShadow", on ? 1.0f : 0.0f); }

static void beginPixel() {
    Device::beginPixel();
    expectShadows(Graphics::quality() == Graphics::highestQuality);
}

void warmUp(const Object& source) {
    if (!Device::isOpen()) return;
    beginPixel();
    WarmUp().object(source);
}

bool warmUp(Texture& picture) { return Device::uploadSlice(picture); }

void warmUp(const Mesh& mesh, const Material& material) {
    if (!Device::isOpen() || mesh.triangles().empty()) return;
    beginPixel();
    MeshDrawing::draw(View(), mesh, {0, 3}, material, {});
}

// The list is taken by value because the coroutine still uses it after the caller's arguments are
// gone. Null entries are skipped.
Task<> warmUpAll(std::vector<Ref<Object>> templates) {
    if (!Device::isOpen()) co_return;
    using Clock = std::chrono::steady_clock;
    // At 60 frames per second this is 0.7 / 60 s, or about 11.7 ms. The limit is checked between
    // steps, so one big template can exceed it.
    const auto timePerFrame = std::chrono::duration<double>(0.7 / World::targetFrameRate());
    if (templates.empty())
        for (Asset* asset : content::loaded())
            if (auto* loaded = dynamic_cast<Template*>(asset)) templates.emplace_back(loaded->root);
    auto start = Clock::now();
    beginPixel();
    const auto isLate = [&start, timePerFrame] { return Clock::now() - start > timePerFrame; };
    // Drawing the frame in between sets _SunShadow anew, so the shadow choice must be made again
    // along with the new start time.
    const auto begin = [&start] {
        start = Clock::now();
        beginPixel();
    };

    // Finds all pictures first. Other threads then decode them, a few at a time because each takes up to 20 MB until it
    // is uploaded.
    WarmUp finding(WarmUp::What::Pictures);
    for (const Ref<Object>& source : templates) {
        if (isLate()) {
            co_await nextFrame();
            begin();
        }
        if (source) finding.object(*source);
    }
    constexpr size_t ahead = 8;
    const std::vector<Ref<Texture>>& pictures = finding.pictures;
    for (size_t i = 0, next = 0; i < pictures.size(); i++) {
        // Keeps at most 8 pictures started and not yet uploaded. With 10 pictures, i = 0 starts 0
        // to 7, i = 1 starts 8, i = 2 starts 9, and later rounds start none.
        for (; next < std::min(i + ahead, pictures.size()); next++)
            if (pictures[next]) pictures[next]->decodeAhead();
        if (isLate() || (pictures[i] && !pictures[i]->decodeAhead())) {
            co_await nextFrame();
            begin();
        } // makeReady() waits for the decoding if necessary, so each frame finishes at least one picture
        if (pictures[i]) Device::makeReady(*pictures[i]);
    }

    // Needs a walker of its own: `finding` has already met these objects and would skip them.
    WarmUp all;
    for (int step = 0; warmUpCanvases(step); step++) {
        if (!isLate()) continue;
        co_await nextFrame();
        begin();
    }
    for (const Ref<Object>& source : templates) {
        if (isLate()) {
            co_await nextFrame();
            begin();
        }
        if (source) all.object(*source);
    }

    // Some screens draw characters without shadows into a RenderTexture. Only software renderers and the highest
    // quality need other shader variants for that.
    if (!Device::isSoftware() && Graphics::quality() < Graphics::highestQuality) co_return;
    static RenderTexture& picture = *new RenderTexture("warm up", 1, 1);
    WarmUp figures(WarmUp::What::Figures);
    for (const Ref<Object>& source : templates) {
        if (isLate()) {
            co_await nextFrame();
            // beginPixel() is not needed here, since each round below chooses the texture as
            // target and switches shadows off itself.
            start = Clock::now();
        }
        Device::beginTexture(picture, {});
        expectShadows(false);
        if (source) figures.object(*source);
    }
    // Makes the single pixel the target again, so that later draws do not go into `picture`.
    Device::beginPixel();
}

} // namespace engine

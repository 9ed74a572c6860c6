/*
 * Feeds the renderer from two sources: the enabled ObjectRenderers and the meshes passed to
 * drawMesh() for a single frame. For each view, both add what the view can see to its draw list,
 * together with the queue or distance used there. The meshes for one frame wait in `next` until
 * the first view of a new frame moves them to `now`. The rest manages materials: a renderer can
 * replace a shared material by a copy of its own, and a set of all such copies shows when a clone
 * still uses the copy of another renderer.
 */
#include "engine/draw/ObjectRenderer.h"

#include <algorithm>
#include <unordered_set>

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Mesh.h"

namespace engine {
namespace {

std::vector<ObjectRenderer*>& active() {
    static auto* list = new std::vector<ObjectRenderer*>;
    return *list;
}
std::unordered_set<const Material*>& copies() { // all copies that ownMaterial() has made for any renderer
    static auto* all = new std::unordered_set<const Material*>;
    return *all;
}

void collectAll(const View& view, DrawList& list) {
    for (const ObjectRenderer* renderer : active()) fetch(renderer, sizeof(ObjectRenderer));
    for (ObjectRenderer* renderer : active()) {
        if (!renderer->runs() || renderer->materials.empty() || !view.sees(renderer->object().layer())) continue;
        const Box& bounds = renderer->drawnBounds();
        // Tests a sphere around the box, with half the diagonal as its radius: a box of size (2,
        // 2, 1) has the diagonal 3 and the radius 1.5.
        if (view.sees(bounds.centre(), bounds.size().length() / 2))
            renderer->collect(view, list, distance(bounds.centre(), view.place));
    }
}

// ---- Meshes for one frame ----

class OneFrameMeshes final : public Drawable {
public:
    struct Entry {
        Ref<Mesh> mesh;
        Ref<Material> material;
        Matrix world;
        int layer;
        uint32_t frame;
    };
    std::vector<Entry> next, now;
    uint32_t frame = 0; // number of the frame that draws the meshes in `now`

    void add(Entry one) {
        // Without graphics, collect() never empties the list. So the first mesh of each frame removes the old entries.
        if (!next.empty() && next.back().frame != one.frame)
            std::erase_if(next, [&](Entry& old) { return old.frame + 1 < one.frame; });
        next.push_back(one);
    }
    void draw(const View& view, int part) override {
        const Entry& one = now[static_cast<size_t>(part)];
        Graphics::draw(view, one.mesh->geometry(), *one.material, one.world);
    }
    static OneFrameMeshes& all() {
        static auto* only = new OneFrameMeshes;
        return *only;
    }
    static void collect(const View& view, DrawList& to) {
        OneFrameMeshes& self = all();
        // Only the first view of a frame takes over the waiting meshes. Further views find the
        // same frame number and list the same meshes again. The part number in the list is the
        // index in `now`.
        if (self.frame != frameNumber()) self.now = std::exchange(self.next, {});
        self.frame = frameNumber();
        for (size_t i = 0; i < self.now.size(); i++) {
            const Entry& one = self.now[i];
            if (one.mesh && one.material && view.sees(one.layer))
                to.add(self, static_cast<int>(i), one.material->queue(), distance(one.world.place(), view.place));
        }
    }
};

[[maybe_unused]] const bool enlisted = [] {
    Renderer::addSource(collectAll);
    Renderer::addSource(OneFrameMeshes::collect);
    World::addReset([] {
        OneFrameMeshes& all = OneFrameMeshes::all();
        all.next.clear();
        all.now.clear();
        all.frame = 0; // frameNumber() also starts at 0 again
    });
    return true;
}();

} // namespace

void drawMesh(const Mesh& mesh, const Material& material, const Matrix& world, int layer) {
    OneFrameMeshes::all().add({const_cast<Mesh&>(mesh), const_cast<Material&>(material), world, layer, frameNumber()});
}

// Calls bounds() only if Renderer::number has changed since the last call; otherwise the stored
// box is returned.
const Box& ObjectRenderer::drawnBounds() {
    if (std::exchange(drawnIn, Renderer::number) != Renderer::number) drawnBounds_ = bounds();
    return drawnBounds_;
}

// ---- Materials ----

Material* ObjectRenderer::material(int index) const {
    // A negative index becomes a huge number here and gives null.
    auto at = static_cast<size_t>(index);
    return at < materials.size() ? materials[at].get() : nullptr;
}

void ObjectRenderer::setMaterial(Material* shared, int index) {
    auto at = static_cast<size_t>(index);
    // Indices skipped by the growth hold null, which material() passes on.
    if (at >= materials.size()) materials.resize(at + 1);
    materials[at] = shared;
}

bool ObjectRenderer::isUsed(const Material* material) const {
    return std::any_of(materials.begin(), materials.end(), [&](auto& one) { return one.get() == material; });
}

// Returns a material that this renderer can change without affecting others. A current material
// that is already its copy is returned as it is; otherwise a copy takes its place in the list.
Material* ObjectRenderer::ownMaterial(int index) {
    Material* now = material(index);
    if (!now) return nullptr;
    for (Own& known : own)
        if (known.copy.get() == now) return now;
    for (Own& known : own)
        if (known.source.get() == now && !isUsed(known.copy.get())) {
            // The copy may still have changes from its earlier use, so it takes on the source's
            // present state.
            known.copy->become(*now);
            setMaterial(known.copy.get(), index);
            return known.copy.get();
        }
    // An unused copy is kept as long as its source exists. If the source is set again, the loop above reuses the copy.
    std::erase_if(own, [&](Own& known) {
        // Erasing from copies() comes last in the condition, so that it happens only for a copy
        // that is really removed.
        return !known.source && !isUsed(known.copy.get()) && copies().erase(known.copy.get()) > 0;
    });
    Own& made = own.emplace_back(Own{now, now->copy()});
    copies().insert(made.copy.get());
    setMaterial(made.copy.get(), index);
    return made.copy.get();
}

std::vector<Material*> ObjectRenderer::ownMaterials() {
    std::vector<Material*> list;
    for (size_t i = 0; i < materials.size(); i++)
        if (Material* one = ownMaterial(static_cast<int>(i))) list.push_back(one);
    return list;
}

ObjectRenderer::~ObjectRenderer() {
    // An address left in the set could later belong to another material, which would then pass for
    // a copy.
    for (Own& known : own) copies().erase(known.copy.get());
}

void ObjectRenderer::onCreated() {
    // The fields include `materials` but not `own`, so a clone starts with the other renderer's
    // copies and does not know them as its own.
    for (size_t i = 0; i < materials.size(); i++)
        if (copies().contains(materials[i].get())) ownMaterial(static_cast<int>(i)); // a clone needs its own copy
}

const std::vector<ObjectRenderer*>& ObjectRenderer::shown() { return active(); }

void ObjectRenderer::onEnabled() { active().push_back(this); }
void ObjectRenderer::onDisabled() { std::erase(active(), this); }

REGISTER(ObjectRenderer, Component) { FIELDS(materials, order, shadow); }

} // namespace engine

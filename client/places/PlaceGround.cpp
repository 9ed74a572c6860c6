/*
 * Merges the pieces of a place into a few meshes, shows them, and answers questions about the
 * ground and about what hides the fighters. beginMerging() copies the pieces for a background
 * thread; prepare() can be called repeatedly to upload the results in small portions, and show()
 * turns them into renderers on the first frame, waiting for the thread if need be. `merging` is
 * set from beginMerging() until the end of show(), and from then on `meshes` is not empty;
 * prepare() and onFrame() tell the stages apart by this. Afterwards, openTo(), set() and
 * colorSigns() change just the materials of the renderers.
 */
#include "client/places/PlaceGround.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <utility>

#include "client/places/PieceBuilder.h"
#include "client/places/PlaceFloor.h"
#include "engine/core/Object.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/WarmUp.h"
#include "engine/store/Content.h"

namespace game {

// Builds a grid of 65 x 65 vertices that follows the height of the soil. Rows behind `back` are
// all pulled to `back`: with side 40 and back 10, these are the rows with v above 0.75. Their
// triangles have no area, but the indices stay regular.
static void makeGround(Mesh& mesh, SOIL soil, Color tint, float side, float back,
                       const std::vector<PlaceMeshes::Spot>& spots) {
    constexpr int cells = 64;
    std::vector<Mesh::Vertex> vertices;
    std::vector<uint32_t> triangles;
    for (int row = 0; row <= cells; row++)
        for (int column = 0; column <= cells; column++) {
            const float u = static_cast<float>(column) / cells, v = static_cast<float>(row) / cells;
            const float x = (u - 0.5f) * side, z = std::min((v - 0.5f) * side, back);
            float bright = 1; // the ground is darker around pieces
            // A spot dims its centre to 0.55, half its reach to 0.89, and its edge not at all.
            // Overlapping spots multiply, so the ground never gets fully black.
            for (auto& [at, reach] : spots)
                if (const float share = std::hypot(at.x - x, at.z - z) / reach; share < 1)
                    bright *= 1 - 0.45f * (1 - share) * (1 - share);
            // Texture coordinates come from the position, not from the row, so the texture keeps
            // its scale for any `side` and isn't squeezed at `back`.
            vertices.push_back({{x, soilOf(soil).height(x, z), z},
                                {},
                                {x / SoilSide + 0.5f, z / SoilSide + 0.5f},
                                dimmed(tint, bright)});
        }
    constexpr auto width = static_cast<uint32_t>(cells + 1);
    for (uint32_t row = 0; row + 1 < width; row++)
        for (uint32_t column = 0; column + 1 < width; column++) {
            const uint32_t a = row * width + column;
            // Two triangles for each cell, in the order that makes their fronts point up. The
            // first cell gives 0, 1, 66 and 0, 66, 65.
            triangles.insert(triangles.end(), {a, a + 1, a + width + 1, a, a + width + 1, a + width});
        }
    mesh.set(std::move(vertices), std::move(triangles));
    mesh.smooth();
}

// Removes triangles that no camera within `radius` of the middle can see from the front. In a room, these are almost
// half of all triangles: the backs of the walls.
static void dropBacks(PlaceShapes& shapes, Vector3 origin, float radius) {
    constexpr float lowest = 0.5f, highest = 6; // heights of the camera in the world, in metres
    std::vector<uint32_t> seen;
    for (size_t i = 0; i < shapes.triangles.size(); i += 3) {
        const Vector3 a = shapes.vertices[shapes.triangles[i]].place;
        // Points out of the front of the triangle. Its length doesn't matter, because it scales
        // both sides of the comparison below.
        const Vector3 front = cross(shapes.vertices[shapes.triangles[i + 2]].place - a,
                                    shapes.vertices[shapes.triangles[i + 1]].place - a);
        // The largest dot(front, camera) for any camera in the allowed cylinder; the front is
        // visible if this exceeds dot(front, a). With radius 8, a wall at x = 10 that faces
        // outwards gives 8 against 10 and is dropped; facing inwards, it gives 8 against -10 and
        // stays.
        const float farthest = radius * std::hypot(front.x, front.z) +
                               std::max(front.y * (lowest - origin.y), front.y * (highest - origin.y));
        if (farthest > dot(front, a))
            seen.insert(seen.end(), shapes.triangles.begin() + static_cast<std::ptrdiff_t>(i),
                        shapes.triangles.begin() + static_cast<std::ptrdiff_t>(i) + 3);
    }
    shapes.triangles = std::move(seen);
}

// ---- Merging ----

struct MergedKind {
    const char *name, *material;
    // Selects the list in PlaceMeshes, so that run() can treat all kinds alike.
    PlaceShapes PlaceMeshes::* shapes;
    // `casts` turns the shadow on; extras are disabled at the lowest graphics quality.
    bool casts, isExtra;
    bool hides; // can hide fighters from the camera
    const char* opening = nullptr; // shader that openTo() sets while it hides pieces; null: keeps the usual shader
};
// Group::meshes has the same order as this table. Each mesh also bears the name of its entry, by
// which openTo() and countHidden() find the entry again, so names must be unique and differ from
// "Ground".
static constexpr MergedKind mergedKinds[] = {
    {"Solid", "place", &PlaceMeshes::solid, true, false, true, "placeOpening"},
    {"Leaves", "greenery", &PlaceMeshes::leaves, true, false, true, "greeneryOpening"},
    {"Grass", "greenery", &PlaceMeshes::grass, false, true, false},
    {"Far", "greenery", &PlaceMeshes::far, false, false, true, "greeneryOpening"},
    {"Lights", "bright", &PlaceMeshes::lights, false, false, true},
    {"Signs", "bright", &PlaceMeshes::signs, false, false, true},
    {"Water", "water", &PlaceMeshes::water, false, false, false},
    {"Shafts", "shaft", &PlaceMeshes::shafts, false, true, false},
};

// Merges the pieces on a background thread. Uses copies of them, because the scene can change or end meanwhile.
struct PlaceGround::Merging {
    // The pieces that end up below the same object: a PlacePart, or the PlaceGround itself.
    struct Group {
        // Can become null while the thread works, if the object is destroyed; show() then skips
        // the group.
        Ref<Object> holder;
        std::vector<const PlacePiece*> pieces;
        PlaceMeshes merged;
        std::vector<std::unique_ptr<Mesh>> meshes; // one for each entry of mergedKinds
    };
    SOIL soil;
    Color tint;
    float side, back, seenWithin;
    Vector3 origin;
    // Parent of all copied pieces. Group::pieces points into it, so it must live until run() has
    // ended.
    Object& copies = World::makeTemplate("Pieces");
    std::vector<Group> groups;
    std::unique_ptr<Mesh> ground = std::make_unique<Mesh>("Ground");

    // Takes over all values that run() needs, so that the thread never reads the PlaceGround.
    explicit Merging(const PlaceGround& of)
        : soil(of.soil),
          tint(of.tint),
          side(of.side),
          back(of.back),
          seenWithin(of.seenWithin),
          origin(of.transform().position()) {}
    ~Merging() { copies.destroy(); }
    // A second Merging with the same `copies` would destroy them twice.
    Merging(const Merging&) = delete;

    void add(const PlacePiece& piece, Object& holder) {
        auto group = std::ranges::find_if(groups, [&](Group& each) { return each.holder.get() == &holder; });
        if (group == groups.end()) {
            group = groups.insert(group, Group{.holder = holder, .merged = {.soil = soil, .origin = origin}});
            for (const MergedKind& kind : mergedKinds) group->meshes.push_back(std::make_unique<Mesh>(kind.name));
        }
        Object& copy = World::makeTemplate("Piece", &copies);
        Transform& to = copy.transform();
        // The copy has none of the original's parents, so it gets the position and rotation in the
        // world. The scale is the piece's own, without that of its parents.
        to.setLocalPosition(piece.transform().position());
        to.setLocalRotation(piece.transform().rotation());
        to.setLocalScale(piece.transform().localScale());
        group->pieces.push_back(static_cast<const PlacePiece*>(&copyComponent(piece, copy)));
    }

    void run() {
        std::vector<PlaceMeshes::Spot> spots;
        for (Group& group : groups) {
            for (const PlacePiece* piece : group.pieces) build(group.merged, *piece);
            // Must come before fill(), which passes the triangles on. Leaves are spared, since
            // they are drawn from both sides.
            if (seenWithin > 0) dropBacks(group.merged.solid, origin, seenWithin);
            spots.insert(spots.end(), group.merged.spots.begin(), group.merged.spots.end());
            for (size_t i = 0; i < std::size(mergedKinds); i++) {
                (group.merged.*mergedKinds[i].shapes).fill(*group.meshes[i]);
                group.meshes[i]->geometry(); // computed here, so that the main thread need not do it
            }
            // Frees the shapes before the next group is built. The spots have been saved above, as
            // the ground needs them.
            group.merged = {};
        }
        // Comes last, because pieces of every group darken the same ground.
        makeGround(*ground, soil, tint, side, back, spots);
        ground->geometry();
    }
};

void PlaceGround::beginMerging() {
    merging = std::make_shared<Merging>(*this);
    for (const PlacePiece* piece : object().allBelow<PlacePiece>(Hidden::Include)) {
        // Pieces below a PlacePart get meshes of their own below that part, and their signs take
        // its colour.
        const PlacePart* part = piece->object().above<PlacePart>();
        merging->add(*piece, part ? part->object() : object());
    }
    // The lambda shares ownership, so the Merging stays alive for the thread even if the
    // PlaceGround is destroyed.
    work = Background([merging = merging] { merging->run(); });
    picture = loadAsset<Texture>("places/" + enumText(soil));
    if (picture) picture->decodeAhead();
}

// Returns false as long as there is more to do; the next call goes on from there. The 5 ms limit
// is checked between uploads, so a single large one can exceed it.
bool PlaceGround::prepare() {
    if (Graphics::mode() == Graphics::Mode::None) return true;
    if (!merging && meshes.empty()) beginMerging();
    using Clock = std::chrono::steady_clock;
    const auto until = Clock::now() + std::chrono::milliseconds(5);
    if (picture && !picture->decodeAhead()) return false;
    while (picture && !warmUp(*picture))
        if (Clock::now() > until) return false;
    if (!meshes.empty()) return true; // the place was shown before: only its texture had left the GPU
    if (!work.isDone()) return false;
    work.wait();
    const size_t kinds = std::size(mergedKinds), all = merging->groups.size() * kinds;
    // `uploaded` survives between calls and counts through all groups: with 8 kinds, 19 means
    // group 2, kind 3, which is "Far".
    for (; uploaded < all; uploaded++) {
        if (Clock::now() > until) return false;
        const size_t kind = uploaded % kinds;
        // Null if the material is missing. The place is shown nevertheless, without this warm-up.
        const auto material = loadAsset<Material>(mergedKinds[kind].material);
        if (material) warmUp(*merging->groups[uploaded / kinds].meshes[kind], *material);
    }
    // A copy, because the texture of this place must not get into the shared material.
    const auto floor = loadAsset<Material>("place")->copy();
    floor->setMainTexture(picture.get());
    warmUp(*merging->ground, *floor);
    return true;
}

// Frees one mesh after each frame: freeing all meshes of a large place at once would take as long as a frame.
static void freeInTurn(const std::shared_ptr<std::vector<std::unique_ptr<Mesh>>>& meshes) {
    if (meshes->empty()) return;
    World::post([meshes] {
        meshes->pop_back();
        freeInTurn(meshes);
    });
}
// The posted functions own the vector, so the meshes can outlive the PlaceGround.
PlaceGround::~PlaceGround() { freeInTurn(std::make_shared<std::vector<std::unique_ptr<Mesh>>>(std::move(meshes))); }

// ---- What is seen ----

void PlaceGround::show() {
    if (!merging) beginMerging();
    // Returns quickly after a successful prepare(). Without one, this frame waits for the whole
    // merging.
    work.wait();
    for (Merging::Group& group : merging->groups)
        for (size_t i = 0; i < std::size(mergedKinds); i++) {
            if (!group.holder || group.meshes[i]->triangles().empty()) continue;
            const MergedKind& kind = mergedKinds[i];
            auto& renderer = show(*group.holder, *group.meshes[i], kind.material, kind.casts);
            if (kind.isExtra) extras.emplace_back(renderer);
            if (kind.shapes == &PlaceMeshes::signs) signsShown.emplace_back(renderer);
            // Moves just the pointer: the mesh stays where it is, and the renderer can go on using
            // it.
            meshes.push_back(std::move(group.meshes[i]));
        }
    show(object(), *merging->ground, "place", false).ownMaterial()->setMainTexture(picture.get());
    // Added even if the place has no pieces, so `meshes` is never empty after show().
    meshes.push_back(std::move(merging->ground));
    merging.reset();
    // The lambda in `work` shares the Merging too, so both are let go.
    work = {};
}

MeshRenderer& PlaceGround::show(Object& holder, Mesh& mesh, const char* material, bool casts) {
    Object& part = World::make(mesh.name(), &holder);
    // Vertices are relative to the PlaceGround, wherever the holder stands.
    part.transform().setPosition(transform().position());
    part.setLayer(layerNumber("Background"));
    auto& renderer = part.add<MeshRenderer>();
    renderer.mesh = mesh;
    renderer.materials = {loadAsset<Material>(material)};
    renderer.shadow = casts ? ObjectRenderer::Shadow::Always : ObjectRenderer::Shadow::Never;
    parts.emplace_back(renderer);
    return renderer;
}

void PlaceGround::set(Name value, Vector4 to) {
    // Materials without this value are skipped, and equal values are not written again.
    for (auto& part : parts)
        if (Material* material = part ? part->ownMaterial() : nullptr; material && material->has(value))
            if (material->vector(value) != to) material->set(value, to);
}

void PlaceGround::openTo(Vector3 point, float share) {
    const bool wasOpen = std::exchange(isOpen, share > 0);
    // When `share` falls from 0.5 to 0, one more pass runs, which restores the usual shaders.
    // Further calls with 0 end here.
    if (!wasOpen && !isOpen) return;
    for (auto& part : parts) {
        if (!part || !part->mesh) continue;
        const auto kind = std::ranges::find(mergedKinds, part->mesh->name(), &MergedKind::name);
        Material* material = kind != std::end(mergedKinds) && kind->hides ? part->ownMaterial() : nullptr;
        if (!material) continue;
        // Shaders are switched just when opening starts or ends, while the point and share below
        // are updated on each call.
        if (isOpen != wasOpen && kind->opening)
            material->setShader(isOpen ? *loadAsset<Shader>(kind->opening)
                                       : *loadAsset<Material>(kind->material)->shader());
        if (material->has("_Seen")) material->set("_Seen", Vector4{point.x, point.y, point.z, share});
    }
}

float PlaceGround::heightAt(Vector3 point) const {
    const Vector3 origin = transform().position(), from = point - origin;
    return origin.y + soilOf(soil).height(from.x, from.z);
}

float PlaceGround::highestAt(Vector3 place) {
    // Starting at 0 means that hollows count as 0, and so does a world without any PlaceGround.
    float height = 0;
    for (const PlaceGround& ground : componentsOf<PlaceGround>()) height = std::max(height, ground.heightAt(place));
    return height;
}

// Never below 0.5, the lowest camera for which dropBacks() keeps triangles. If one of these
// numbers changes, the other must follow.
float PlaceGround::lowestEye(Vector3 place) { return highestAt(place) + 0.5f; }

void PlaceGround::measureFloors() {
    for (PlaceGround& ground : componentsOf<PlaceGround>())
        if (!ground.floor) ground.floor = std::make_shared<PlaceFloor>(ground);
}

Vector3 PlaceGround::reachable(Vector3 from, Vector3 to) {
    for (const PlaceGround& ground : componentsOf<PlaceGround>()) {
        const Vector3 origin = ground.transform().position();
        // Each ground can shorten the way further, as the next one starts from the shortened `to`.
        if (ground.floor) to = ground.floor->reachable(from - origin, to - origin) + origin;
    }
    return to;
}

// Whether the line from `from` to `from + way` goes through the triangle.
static bool crosses(Vector3 from, Vector3 way, Vector3 a, Vector3 b, Vector3 c) {
    const Vector3 ab = b - a, ac = c - a, side = cross(way, ac);
    const float volume = dot(ab, side);
    // The line runs parallel to the triangle, or the triangle has no area; dividing by `volume`
    // would give useless numbers.
    if (std::abs(volume) < 1e-9f) return false;
    const Vector3 to = from - a, other = cross(to, ab);
    const float u = dot(to, side) / volume, v = dot(way, other) / volume, along = dot(ac, other) / volume;
    // u and v locate the hit within the triangle, `along` on the line: a triangle 1 m away on a
    // line of 4 m gives 0.25. Hits exactly at either end don't count, and both sides of the
    // triangle do.
    return u >= 0 && v >= 0 && u + v <= 1 && along > 0 && along < 1;
}

int PlaceGround::countHidden(Vector3 eye, const std::vector<Vector3>& points) const {
    const Vector3 origin = transform().position();
    Box reach{eye, eye}; // contains the lines from the eye to all points
    for (const Vector3& point : points) reach = reach.with(point);
    std::vector<bool> hidden(points.size());
    for (auto& part : parts) {
        if (!part || !part->isActive() || !part->mesh) continue;
        const auto kind = std::ranges::find(mergedKinds, part->mesh->name(), &MergedKind::name);
        if (kind == std::end(mergedKinds) || !kind->hides) continue; // the ground itself is not in mergedKinds
        const auto& vertices = part->mesh->vertices();
        const auto& triangles = part->mesh->triangles();
        for (size_t i = 0; i < triangles.size(); i += 3) {
            const Vector3 a = vertices[triangles[i]].place + origin, b = vertices[triangles[i + 1]].place + origin,
                          c = vertices[triangles[i + 2]].place + origin;
            // Skips triangles beside the box, which no line can cross. This cheap test spares most
            // of the exact ones.
            if (std::max({a.x, b.x, c.x}) < reach.low.x || std::min({a.x, b.x, c.x}) > reach.high.x ||
                std::max({a.z, b.z, c.z}) < reach.low.z || std::min({a.z, b.z, c.z}) > reach.high.z)
                continue;
            for (size_t k = 0; k < points.size(); k++)
                if (!hidden[k]) hidden[k] = crosses(eye, points[k] - eye, a, b, c);
        }
    }
    return static_cast<int>(std::ranges::count(hidden, true));
}

void PlaceGround::colorSigns() {
    static const Name color("_Color");
    for (auto& shown : signsShown) {
        if (!shown) continue;
        const PlacePart* part = shown->object().above<PlacePart>();
        // Read anew on each frame, so a scene can change the colours while the place is shown. The
        // alpha of the colour is ignored.
        const Color now = part ? part->signs : signs;
        const Vector4 wanted{now.r, now.g, now.b, 1};
        if (Material* material = shown->ownMaterial(); material && material->vector(color) != wanted)
            material->set(color, wanted);
    }
}

void PlaceGround::onFrame() {
    if (Graphics::mode() == Graphics::Mode::None) return;
    if (meshes.empty()) show();
    if (picture) picture->keep(); // keeps the texture on the GPU while a screen covers the place
    colorSigns();
    for (auto& extra : extras) setEnabled(extra, Graphics::quality() > 0);
}

REGISTER(PlacePart, Component) { FIELDS(signs); }
REGISTER(PlaceGround, Component) { FIELDS(soil, side, back, seenWithin, tint, signs); }

} // namespace game

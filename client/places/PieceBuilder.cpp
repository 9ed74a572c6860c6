#include "client/places/PieceBuilder.h"

#include <array>
#include <cmath>

#include "engine/core/Name.h"
#include "engine/core/Object.h"

namespace game {

// ---- The kinds ----

static std::vector<PieceKinds::Kind>& allKinds() {
    static std::vector<PieceKinds::Kind> all;
    return all;
}

PieceKinds::PieceKinds(std::initializer_list<Kind> kinds) {
    allKinds().insert(allKinds().end(), kinds.begin(), kinds.end());
}

const char* enumMembers(PieceKind) {
    static const std::string names = [] {
        std::string text;
        for (auto& kind : allKinds()) text += (text.empty() ? "" : ", ") + kind.name;
        return text;
    }();
    return names.c_str();
}

// Returns the seed for the random numbers of a kind: a hash of its name. The kinds in `older` use their position in
// that list instead, because another seed would change the look of existing places.
uint64_t PieceKinds::Kind::seedOf(const std::string& kind) {
    static const EnumTable older(
        "older kind",
        "Tree, Fir, FarTree, Bush, Rock, Rubble, Wall, Column, BrokenColumn, Arch, Banner, Barrel, Crate, Mushroom, "
        "Basin, Torch, Crystals, Log, Tent, Ridge, Grass, Flowers, Shaft, Tower, GreatTree, Trunk, Fungus, Reeds, "
        "Bridge, Water, Fountain, Statue, Face, Steps, Throne, Window, Candles, Shelf, Turret, Pipe, Drain, Spikes, "
        "Laundry, Battlement, Bastion, Grille, Stairs, Feast, Kettle, Hearth, Globe, Hoard, Treasures, Cat, Stand, "
        "Palisade, Pavilion, Catapult, Horn, Skull, CloudSea, Volcano, Monolith, Cliff, Well, Oven, House, Lantern, "
        "Willow, Boat, Jetty, Fence, Table, Cart, Bed, Gable, Cloud, Hedge, Stars, Moon, Ship, PaperLight");
    const auto position = older.exact(kind);
    return position ? static_cast<uint64_t>(*position) : Name(kind).hash();
}

static const PieceKinds::Kind& kindOf(const PlacePiece& piece) {
    return allKinds().at(static_cast<size_t>(piece.kind));
}

// ---- For all kinds ----

PieceBuilder::PieceBuilder(PlaceMeshes& into, const PlacePiece& piece, float usualHeight, float usualWidth)
    : into(into),
      piece(piece),
      height(piece.height > 0 ? piece.height : usualHeight),
      width(piece.width > 0 ? piece.width : usualWidth) {}

PieceColors PieceBuilder::ownStone() const {
    return soilOf(into.soil).indoors ? colorsOf("6A6070", "A89A98") : colorsOf("7C6E74", "D8C6AC");
}

void PieceBuilder::beam(Vector3 from, Vector3 to, float thick) {
    const Vector3 along = to - from;
    solid.box((from + to) * 0.5f, {thick, thick, along.length() / 2}, Quaternion::looking(along));
}

void PieceBuilder::block(Vector3 at, Vector3 half, Quaternion turn, float bright) {
    const size_t from = solid.here();
    const PieceColors colors = ownStone();
    solid.paint(dimmed(colors.dark, bright), dimmed(colors.light, bright), 0.08f);
    solid.ball({}, half, 8, 7);
    solid.dent(from, 0.035f, 3);
    solid.lay(from, at, turn, Vector3::one());
}

void PieceBuilder::hewn(Vector3 at, Vector3 half, Quaternion turn, Color low, Color high) {
    const float bright = solid.between(0.86f, 1.08f);
    solid.paint(dimmed(low, bright), dimmed(high, bright), 0.06f);
    solid.ball(at, half, 8, 7, turn);
}

void PieceBuilder::shine(Vector3 at, Vector3 half, Color color, Quaternion turn) {
    lights.paint(dimmed(color, 0.86f), color);
    lights.box(at, half, turn);
}

void PieceBuilder::pennant(Vector3 at, float length, float high, Color cloth) {
    leaves.paint(dimmed(cloth, 0.7f), cloth);
    leaves.sheet(1, 5, [&](float along, float across) {
        return at + Vector3{length * across, high * ((along - 0.5f) * (1 - 0.9f * across)) - 0.08f * across,
                            0.07f * std::sin(6 * across)};
    });
}

void PieceBuilder::finish() {
    const auto first = static_cast<uint32_t>(far.here());
    glow.shade(0, glowing);
    far.vertices.insert(far.vertices.end(), glow.vertices.begin(), glow.vertices.end());
    for (uint32_t corner : glow.triangles) far.triangles.push_back(first + corner);
}

// ---- Putting pieces into their places ----

Scatter::Scatter(const PlaceMeshes& into, const PlacePiece& piece)
    : random(static_cast<uint64_t>(piece.seed) * 31 + kindOf(piece).seed),
      piece(piece),
      middle(piece.transform().position() - into.origin) {}

Vector3 Scatter::next() {
    if (piece.count <= 1) return middle;
    const Vector3 reach = piece.spread;
    const Vector3 apart{random.range(-reach.x, reach.x), random.range(-reach.y, reach.y),
                        random.range(-reach.z, reach.z)};
    Vector3 at = middle + apart;
    if (reach.z < 0.5f) { // a row: each copy gets a section of its own, to keep the copies apart
        const float share = (static_cast<float>(done++) + random.range(0.2f, 0.8f)) / static_cast<float>(piece.count);
        at.x = middle.x + reach.x * (share * 2 - 1);
    }
    return at;
}

static std::array<PlaceShapes*, 6> begin(PlaceMeshes& into, const PlacePiece& piece) {
    const std::array shapes{&into.solid, &into.leaves, &into.far, &into.water, &into.lights, &into.signs};
    const uint64_t seed = static_cast<uint64_t>(piece.seed) * 977 + kindOf(piece).seed;
    for (PlaceShapes* each : shapes) each->random.seed(seed);
    // build() moves all `shapes`. Grass is left out, since it is created at its final position.
    into.grass.random.seed(seed);
    return shapes;
}

void buildAlone(PlaceMeshes& into, const PlacePiece& piece) {
    begin(into, piece);
    kindOf(piece).make(into, piece);
}

// Stores the position of a tree or house in the texture coordinates of all its vertices, so that shaders can hide the
// whole tree or house. In pieces longer than `longest`, each vertex stores its own position, so that shaders can hide a
// part of a wall.
static void mark(const std::array<PlaceShapes*, 6>& shapes, const std::array<size_t, 6>& from, Vector3 at) {
    constexpr float longest = 7; // metres
    Box reach{at, at};
    const auto each = [&](auto look) {
        for (size_t k = 0; k < shapes.size(); k++)
            for (size_t i = from[k]; i < shapes[k]->vertices.size(); i++) look(shapes[k]->vertices[i]);
    };
    each([&](const Mesh::Vertex& vertex) { reach = reach.with(vertex.place); });
    const bool isLong = std::max(reach.size().x, reach.size().z) > longest;
    each([&](Mesh::Vertex& vertex) {
        const Vector3 stand = isLong ? vertex.place : at;
        vertex.uv = {stand.x, stand.z};
    });
}

void build(PlaceMeshes& into, const PlacePiece& piece) {
    const PieceKinds::Kind& kind = kindOf(piece);
    const auto shapes = begin(into, piece);
    if (kind.stands == Stands::WhereItLikes) return kind.make(into, piece);
    const Vector3 scale = piece.transform().localScale();
    Scatter scatter(into, piece);
    for (int i = 0; i < piece.count; i++) {
        Vector3 at = scatter.next();
        if (piece.onGround && kind.stands == Stands::OnGround)
            at.y += soilOf(into.soil).height(at.x, at.z) - piece.sink;
        std::array<size_t, 6> from;
        for (size_t k = 0; k < shapes.size(); k++) from[k] = shapes[k]->here();
        const size_t spot = into.spots.size();
        kind.make(into, piece);
        const float angle = piece.count > 1 ? scatter.random.range(0.0f, 360.0f) : 0;
        const Quaternion turn = piece.transform().rotation() * Quaternion::euler(0, angle, 0);
        const float size = scatter.random.range(piece.sizes.x, piece.sizes.y);
        for (size_t k = 0; k < shapes.size(); k++) shapes[k]->lay(from[k], at, turn, scale * size);
        mark(shapes, from, at);
        for (size_t k = spot; k < into.spots.size(); k++) {
            auto& [place, reach] = into.spots[k];
            place = at + turn * (place * scale * size);
            reach *= size * scale.x;
        }
    }
}

} // namespace game

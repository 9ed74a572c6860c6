/*
 * Samples the surfaces of a place's pieces into a flat grid of cells, and answers from it where a
 * fighter can stand. The constructor builds the pieces once more, except grass, and marks the
 * cells that they fill, carry or flood; their triangles are then dropped. faultAt() combines the
 * cell at a point with the height of the soil there, and reachable() asks faultAt() about points
 * along a line. All points are relative to the PlaceGround, so its position must be subtracted
 * first.
 */
#include "client/places/PlaceFloor.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "client/places/PieceBuilder.h"
#include "client/places/PlaceGround.h"
#include "engine/core/Object.h"

namespace game {

// Heights in metres, measured from the feet of the fighters.
static constexpr float deep = -0.35f; // nobody can stand on surfaces below this height
static constexpr float step = 0.35f; // surfaces above this height are obstacles
static constexpr float head = 1.2f; // surfaces above this height are ignored
// Pieces with a smaller diagonal (in metres) don't count as obstacles.
static constexpr float wide = 1.8f;

// Calls `look` with points all over the triangle, at most `apart` metres from each other.
template <class Look>
static void sample(Vector3 a, Vector3 b, Vector3 c, float apart, Look look) {
    // The longest side sets the steps for both directions: 0.95 m at 0.1 m apart gives 10 steps
    // and 66 points. Even a tiny triangle gets one step, and so its three corners.
    const float longest = std::max({distance(a, b), distance(b, c), distance(c, a)});
    const int steps = std::max(1, static_cast<int>(std::ceil(longest / apart)));
    for (int i = 0; i <= steps; i++)
        for (int k = 0; i + k <= steps; k++) {
            const float toB = static_cast<float>(i) / static_cast<float>(steps),
                        toC = static_cast<float>(k) / static_cast<float>(steps);
            look(a + (b - a) * toB + (c - a) * toC);
        }
}

PlaceFloor::PlaceFloor(const PlaceGround& ground) : soil(ground.soil), cells(static_cast<size_t>(side) * side) {
    const Vector3 origin = ground.transform().position();
    // Grass is left out: it stops nobody, and building it would take longer than building all other pieces.
    static const auto grass = toEnum<PieceKind>("Grass");
    // The rock of a cliff is in PlaceMeshes::leaves, all other obstacles are in PlaceMeshes::solid.
    static const auto cliff = toEnum<PieceKind>("Cliff");
    for (const PlacePiece* piece : ground.object().allBelow<PlacePiece>(Hidden::Include)) {
        if (piece->kind == grass) continue;
        // A fresh PlaceMeshes for each piece, so that its triangles can't be confused with those
        // of other pieces.
        PlaceMeshes made{.soil = ground.soil, .origin = origin};
        build(made, *piece);
        const int number = static_cast<int>(pieces.size());
        pieces.push_back(piece->object().name());
        auto each = [&](const PlaceShapes& shapes, auto look) {
            for (size_t i = 0; i < shapes.triangles.size(); i += 3) {
                const Vector3 a = shapes.vertices[shapes.triangles[i]].place,
                              b = shapes.vertices[shapes.triangles[i + 1]].place,
                              c = shapes.vertices[shapes.triangles[i + 2]].place;
                const auto [low, high] = std::minmax({a.y, b.y, c.y});
                const bool isFar = std::min({a.x, b.x, c.x}) > reach || std::max({a.x, b.x, c.x}) < -reach ||
                                   std::min({a.z, b.z, c.z}) > reach || std::max({a.z, b.z, c.z}) < -reach;
                // Half a cell apart, so that a surface leaves no gaps between the cells it covers.
                // Single points can still lie outside the map, where at() returns null.
                if (high >= deep && low <= head && !isFar) sample(a, b, c, cell / 2, look);
            }
        };
        // Cells wait here until the whole piece is sampled, because its width decides whether they
        // count. A cell may be listed repeatedly; it then just gets the same number again.
        std::vector<Cell*> filled;
        Box filledBox;
        each(piece->kind == cliff ? made.leaves : made.solid, [&](Vector3 point) {
            Cell* there = at(point.x, point.z);
            if (!there || point.y < deep || point.y > head) return;
            if (point.y <= step) {
                there->carries = true;
                return;
            }
            filledBox = filled.empty() ? Box{point, point} : filledBox.with(point);
            if (filled.empty() || filled.back() != there) filled.push_back(there);
        });
        const Vector3 size = filledBox.size();
        // Measures the part between `step` and `head`, seen from above: 1.6 x 0.9 m has a diagonal
        // of 1.84 m and is an obstacle, 1.5 x 0.9 m has 1.75 m and is not. With several copies,
        // the box would span all of them and say nothing about one.
        if (piece->count == 1 && std::hypot(size.x, size.z) >= wide)
            for (Cell* cell : filled) cell->piece = number;
        each(made.water, [&](Vector3 point) {
            if (Cell* there = at(point.x, point.z)) there->hasWater = true;
        });
    }
}

const PlaceFloor::Cell* PlaceFloor::at(float x, float z) const {
    // The middle of the map is at 0,0: x = 0.1 gives 13.1 / 0.2 = 65.5, column 65. floor() rather
    // than a plain cast, which would round -0.5 to column 0.
    const int column = static_cast<int>(std::floor((x + reach) / cell)),
              row = static_cast<int>(std::floor((z + reach) / cell));
    const bool isKnown = column >= 0 && column < side && row >= 0 && row < side;
    return isKnown ? &cells[static_cast<size_t>(row) * side + static_cast<size_t>(column)] : nullptr;
}
PlaceFloor::Cell* PlaceFloor::at(float x, float z) { return const_cast<Cell*>(std::as_const(*this).at(x, z)); }

std::string PlaceFloor::faultAt(Vector3 point) const {
    const Cell* there = at(point.x, point.z);
    if (!there) return {};
    if (there->piece >= 0) return "through " + pieces[static_cast<size_t>(there->piece)];
    const float ground = soilOf(soil).height(point.x, point.z);
    if (ground > step) return earth;
    // Over low soil, a surface near foot height is enough, such as a bridge, even if there is
    // water below it.
    if (ground >= deep || there->carries) return {};
    return there->hasWater ? water : air;
}

Vector3 PlaceFloor::reachable(Vector3 from, Vector3 to) const {
    constexpr float body = 0.35f;
    const auto hasRoom = [&](Vector3 at) {
        return std::ranges::all_of(std::array{Vector3(), Vector3{body, 0, 0}, Vector3{-body, 0, 0}, Vector3{0, 0, body},
                                              Vector3{0, 0, -body}},
                                   [&](Vector3 beside) { return faultAt(at + beside).empty(); });
    };
    const Vector3 way = to - from;
    // Tries 0.5, 0.3 and 0.1 m from `from` if `to` is 0.5 m away. If both points are equal, the
    // loop doesn't run, and no zero vector is normalized.
    for (float left = way.length(); left > 0; left -= cell)
        if (const Vector3 at = from + way.normalized() * left; hasRoom(at)) return at;
    return from;
}

} // namespace game

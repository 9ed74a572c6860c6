/*
 * Turns a figure in its bind pose into a grid of cells that store their signed distance to the
 * surface and the bone they follow, then answers for any pose how deep a place lies in each part
 * of the body. The constructor sizes the grid, fill() marks the surface, findInside() sets the
 * signs and measure() the distances, in this order, as each step builds on the one before. Posed
 * does not rebuild the grid: it carries a place back into the bind pose, bone by bone, and looks
 * it up there.
 */
#include "tools/figures/Body.h"

#include <algorithm>
#include <cmath>
#include <optional>

using namespace engine;

// The order of the tests matters: head, neck and limbs also start with "Bip001", so the trunk may
// only take what is left of these bones. Bones without a part are left out of the grid.
static std::optional<Body::Part> partOf(const std::string& bone) {
    if (bone == "Bip001 Head" || bone == "Bip001 Neck" || bone.starts_with("Hair")) return Body::Head;
    const bool isRight = bone.starts_with("Bip001 R "), isLeft = bone.starts_with("Bip001 L ");
    if (isRight || isLeft) {
        const bool isArm = bone.ends_with("UpperArm") || bone.ends_with("Forearm") || bone.ends_with("Hand");
        return !isArm ? Body::Legs : isRight ? Body::RightArm : Body::LeftArm;
    }
    if (bone.starts_with("Bip001")) return Body::Trunk;
    if (bone == "Weapon") return Body::InRightHand;
    if (bone == "Shield") return Body::InLeftHand;
    return std::nullopt; // capes, tails and wings
}

// Returns the bone with the greatest weight; if weights are equal, the first of them.
static uint8_t boneOf(const Mesh::Vertex& vertex) {
    return vertex.bones[static_cast<size_t>(std::ranges::max_element(vertex.weights) - vertex.weights.begin())];
}

Body::Body(const Sculptor& figure) {
    low = {1e9f, 1e9f, 1e9f};
    Vector3 high = low * -1;
    for (const Mesh::Vertex& vertex : figure.vertices) {
        if (!partOf(figure.bones[boneOf(vertex)].name)) continue;
        const Vector3 at = vertex.place;
        low = {std::min(low.x, at.x), std::min(low.y, at.y), std::min(low.z, at.z)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y), std::max(high.z, at.z)};
    }
    // The margin leaves space for distances down to -`farthest` around the figure. It also keeps
    // cell 0 clear of the surface, and findInside() starts its search there.
    const Vector3 room = Vector3::one() * (farthest + width);
    low -= room;
    high += room;
    // The cast rounds down, so one more cell covers the rest: 0.75 / 0.02 = 37.5 gives 38 columns.
    columns = static_cast<int>((high.x - low.x) / width) + 1;
    rows = static_cast<int>((high.y - low.y) / width) + 1;
    layers = static_cast<int>((high.z - low.z) / width) + 1;
    cells.resize(static_cast<size_t>(columns * rows * layers));
    fill(figure);
}

size_t Body::cellOf(Vector3 place) const {
    const Vector3 at = (place - low) * (1 / width);
    // Must be tested before the casts, which round towards zero and would move a place just below
    // the edge into cell 0.
    if (at.x < 0 || at.y < 0 || at.z < 0) return cells.size();
    const int x = static_cast<int>(at.x), y = static_cast<int>(at.y), z = static_cast<int>(at.z);
    if (x >= columns || y >= rows || z >= layers) return cells.size();
    return static_cast<size_t>((z * rows + y) * columns + x);
}

void Body::fill(const Sculptor& figure) {
    std::vector<bool> isSurface(cells.size());
    std::vector<Vector3> lows(figure.bones.size(), {1e9f, 1e9f, 1e9f}),
        highs(figure.bones.size(), {-1e9f, -1e9f, -1e9f});
    for (size_t i = 0; i + 2 < figure.triangles.size(); i += 3) {
        const Mesh::Vertex* corners[3];
        bool counts = true;
        for (size_t k = 0; k < 3; k++) {
            corners[k] = &figure.vertices[figure.triangles[i + k]];
            counts &= partOf(figure.bones[boneOf(*corners[k])].name).has_value();
        }
        // A triangle counts only if all its corners have a part. Its samples then lie within the
        // bounds from the constructor, so cellOf() finds a valid cell for each of them.
        if (!counts) continue;
        const Vector3 a = corners[0]->place, b = corners[1]->place, c = corners[2]->place;
        const float longest = std::max({distance(a, b), distance(b, c), distance(c, a)});
        // Keeps neighbouring samples on the edges at most 0.6 of a cell apart, since findInside()
        // could leak through gaps in the surface. An edge of 0.05 gives 4 + 1 = 5 steps.
        const int steps = static_cast<int>(longest / (width * 0.6f)) + 1;
        for (int u = 0; u <= steps; u++)
            for (int v = 0; u + v <= steps; v++) {
                const float p = static_cast<float>(u) / static_cast<float>(steps),
                            q = static_cast<float>(v) / static_cast<float>(steps);
                const Vector3 at = a + (b - a) * p + (c - a) * q;
                // `p` and `q` are the shares of the second and third corner. A corner with more
                // than half gives its bone, otherwise the first one does, even at p = q = 0.4.
                const uint8_t bone = boneOf(*corners[p > 0.5f ? 1 : q > 0.5f ? 2 : 0]);
                const size_t cell = cellOf(at);
                isSurface[cell] = true;
                cells[cell].bone = bone;
                lows[bone] = {std::min(lows[bone].x, at.x), std::min(lows[bone].y, at.y), std::min(lows[bone].z, at.z)};
                highs[bone] = {std::max(highs[bone].x, at.x), std::max(highs[bone].y, at.y),
                               std::max(highs[bone].z, at.z)};
            }
    }
    // Bones without samples still have their low above their high and get no piece. The reach is
    // half the diagonal of the box plus `farthest`, so places outside but near the part are still
    // looked up.
    for (size_t bone = 0; bone < figure.bones.size(); bone++)
        if (lows[bone].x <= highs[bone].x)
            pieces.push_back({bone, *partOf(figure.bones[bone].name), (lows[bone] + highs[bone]) / 2,
                              distance(lows[bone], highs[bone]) / 2 + farthest});
    findInside(isSurface);
    measure(isSurface);
}

// Finds out which cells are inside the figure: those that cannot be reached from a corner of the grid without crossing
// the surface. Sets their depth to 1, that of the surface to 0, and that of the cells outside to -1.
void Body::findInside(const std::vector<bool>& isSurface) {
    std::vector<bool> isOutside(cells.size());
    std::vector<size_t> open{0};
    isOutside[0] = true;
    const auto row = static_cast<size_t>(columns), layer = static_cast<size_t>(columns * rows);
    while (!open.empty()) {
        const size_t at = open.back();
        open.pop_back();
        const size_t x = at % row, y = at / row % static_cast<size_t>(rows), z = at / layer;
        // Tests `isThere` first, because `next` has wrapped around or points beyond the grid when
        // there is no such neighbour. Only neighbours that share a side are visited; diagonal
        // steps could slip through a thin surface.
        const auto visit = [&](bool isThere, size_t next) {
            if (!isThere || isOutside[next] || isSurface[next]) return;
            isOutside[next] = true;
            open.push_back(next);
        };
        visit(x > 0, at - 1);
        visit(x + 1 < row, at + 1);
        visit(y > 0, at - row);
        visit(y + 1 < static_cast<size_t>(rows), at + row);
        visit(z > 0, at - layer);
        visit(z + 1 < static_cast<size_t>(layers), at + layer);
    }
    for (size_t i = 0; i < cells.size(); i++) cells[i].depth = isSurface[i] ? 0 : isOutside[i] ? -1 : 1;
}

// Sets the depth of each cell to its distance from the surface; findInside() has already set the sign. The distances
// spread from cell to cell, once forwards and once backwards through the grid.
void Body::measure(const std::vector<bool>& isSurface) {
    std::vector<float> far(cells.size(), 1e9f);
    for (size_t i = 0; i < cells.size(); i++)
        if (isSurface[i]) far[i] = 0;
    const auto spread = [&](int x, int y, int z, int direction) {
        const auto at = static_cast<size_t>((z * rows + y) * columns + x);
        // Visits the 13 neighbours that this pass has already dealt with: nine in the layer
        // before, three in the row before and one beside the cell. A `direction` of -1 mirrors
        // them for the way back.
        for (int dz = -1; dz <= 0; dz++)
            for (int dy = -1; dy <= (dz ? 1 : 0); dy++)
                for (int dx = -1; dx <= (dz || dy ? 1 : -1); dx++) {
                    const int nx = x + dx * direction, ny = y + dy * direction, nz = z + dz * direction;
                    if (nx < 0 || ny < 0 || nz < 0 || nx >= columns || ny >= rows || nz >= layers) continue;
                    const auto next = static_cast<size_t>((nz * rows + ny) * columns + nx);
                    // A step costs 0.02, 0.028 or 0.035, depending on how diagonal it is. Sums of
                    // such steps can slightly exceed the straight distance: two cells across and
                    // one up give 0.048 instead of 0.045.
                    const float through =
                        far[next] + width * std::sqrt(static_cast<float>(dx * dx + dy * dy + dz * dz));
                    if (through >= far[at]) continue;
                    far[at] = through;
                    // The bone travels with the distance, so cells off the surface follow the bone
                    // of the surface cell from which their distance came.
                    cells[at].bone = cells[next].bone;
                }
    };
    for (int z = 0; z < layers; z++)
        for (int y = 0; y < rows; y++)
            for (int x = 0; x < columns; x++) spread(x, y, z, 1);
    for (int z = layers - 1; z >= 0; z--)
        for (int y = rows - 1; y >= 0; y--)
            for (int x = columns - 1; x >= 0; x--) spread(x, y, z, -1);
    // Only the outside is limited: 0.16 away becomes -0.1, while 0.16 deep stays 0.16.
    for (size_t i = 0; i < cells.size(); i++) cells[i].depth = std::max(cells[i].depth * far[i], -farthest);
}

// Keeps a reference to `body`, which must outlive this object. The turned axes are stored so that
// depths() can undo the turn with three dot products.
Body::Posed::Posed(const Body& body, const Skeleton& pose) : body(body) {
    for (const Body::Piece& piece : body.pieces) {
        const Quaternion turn = pose.turnOf(piece.bone);
        pieces.push_back({piece.part, static_cast<uint8_t>(piece.bone), piece.reach * piece.reach, piece.middle,
                          pose.moved(piece.bone, piece.middle), turn * Vector3::right(), turn * Vector3::up(),
                          turn * Vector3::forward()});
    }
}

std::array<float, Body::PartCount> Body::Posed::depths(Vector3 place) const {
    std::array<float, PartCount> all;
    all.fill(-farthest);
    for (const Piece& piece : pieces) {
        const Vector3 offset = place - piece.middle;
        if (dot(offset, offset) > piece.squaredReach) continue;
        // Measures the offset along the turned axes, which gives the offset in the bind pose: if
        // `right` now points up, a place 0.05 above the middle is looked up 0.05 to the right of
        // `atRest`.
        const size_t at = body.cellOf(
            piece.atRest + Vector3{dot(offset, piece.right), dot(offset, piece.up), dot(offset, piece.forward)});
        if (at == body.cells.size()) continue;
        const Cell& cell = body.cells[at];
        // Cells of other bones are skipped, since they move with their own bone and are looked up
        // through its piece. A part can have several bones, so the deepest value counts.
        if (cell.bone == piece.bone) all[piece.part] = std::max(all[piece.part], cell.depth);
    }
    return all;
}

/*
 * Turns one PlacePiece into geometry: buildThing picks a builder by the piece's kind, hands it the
 * usual size, and the builder appends boxes, balls, tubes, sheets and triangles to the caller's
 * meshes. Colour is shared state: a mesh is painted before the shapes meant to have that colour,
 * and helpers such as window, roof and lamp repaint meshes they use, so their callers must paint
 * again before adding more. Where shapes are bent, dented or shaded afterwards, here() is called
 * first to mark where they begin, so that earlier contents of the mesh stay untouched. The front
 * of a thing is at negative z.
 */
#include <algorithm>
#include <cmath>
#include <numbers>

#include "client/presentation/PlacePieces.h"

namespace game {
namespace {

// Needed for the sines and cosines worked out by hand below, which take radians. Quaternion::euler
// and the ways around a ring are given in degrees, so a mixed use such as a * pi / 180 beside -a
// is intended.
constexpr float pi = std::numbers::pi_v<float>;

// What people have built or set up. All of it looks towards the camera and stands on 0,0,0.
struct Thing {
    // Only references are kept, so the meshes and the piece must outlive the Thing. This member
    // has to stay declared before solid, leaves and lights, because their initializers read it and
    // members are initialized in order of declaration.
    PlaceMeshes& into;
    const PlacePiece& piece;
    PlaceShapes &solid = into.solid, &leaves = into.leaves, &lights = into.lights;
    float height, width;

    // A size of zero or less in the piece means "not given" and is replaced by the usual one. A
    // monolith with height 0 and width 2, for example, becomes 3 high and 2 wide.
    Thing(PlaceMeshes& meshes, const PlacePiece& what, float usualHeight, float usualWidth)
        : into(meshes),
          piece(what),
          height(what.height > 0 ? what.height : usualHeight),
          width(what.width > 0 ? what.width : usualWidth) {}

    // A colour counts as given when its alpha is above zero, so a fully transparent one falls back
    // to the usual tint, just as a missing size does.
    Color dark(const char* usual) const { return piece.dark.a > 0 ? piece.dark : tinted(usual); }
    Color light(const char* usual) const { return piece.light.a > 0 ? piece.light : tinted(usual); }
    // The place is left at its default and only the reach varies from builder to builder, mostly
    // following the width of the thing.
    void spot(float reach) { into.spots.push_back({{}, reach}); }

    // The box lies at the midpoint with its z axis turned along the beam. Its sizes are halves, so
    // thick is half the thickness: a post from y 0 to 2.3 with 0.08 is centred at 1.15, reaches
    // 1.15 both ways and is 0.16 thick. The two ends must differ, or there is no direction to look
    // along.
    void timber(Vector3 from, Vector3 to, float thick) { // a beam
        const Vector3 along = to - from;
        solid.box((from + to) * 0.5f, {thick, thick, along.length() / 2}, Quaternion::looking(along));
    }
    // Paints the lights mesh on each call, so a caller that goes on adding to lights has to set
    // its own colours again.
    void shine(Vector3 at, Vector3 half, Color color, Quaternion turn = {}) {
        lights.paint(dimmed(color, 0.86f), color);
        lights.box(at, half, turn);
    }

    // ---- Stone ----

    void monolith() { // a standing stone; a sign in its light shines on it
        const Color stone = dark("6E6A72"), sign = light("9CE8F0");
        const size_t from = solid.here();
        solid.paint(dimmed(stone, 0.62f), mixed(stone, tinted("FFFFFF"), 0.22f), 0.1f);
        // The centre is lowered and the radius enlarged by the same 0.15, which keeps the top at
        // height but sinks the foot to -0.3. For a height of 3 the centre is at 1.35 and the
        // radius 1.65, so it spans -0.3 to 3.
        solid.ball({0, height / 2 - 0.15f, 0}, {width / 2, height / 2 + 0.15f, 0.3f}, 14, 5, {}, true);
        // Drawn once and kept, because the strokes of the sign must follow the same lean as the
        // stone they lie on.
        const float lean = solid.around(0.1f);
        for (size_t i = from; i < solid.vertices.size(); i++) {
            Vector3& place = solid.vertices[i].place;
            // Clamped so that the buried part below y 0 counts as the ground and isn't widened any
            // further.
            const float up = std::clamp(place.y / height, 0.0f, 1.0f);
            // Narrows the stone from 1.08 of its width at the ground to 0.78 at the top and shifts
            // it sideways by the lean. The slant two lines below reads this new x, so the order
            // matters.
            place.x = place.x * (1.08f - 0.3f * up) + lean * up;
            place.z *= 1.1f - 0.3f * up;
            // An odd seed raises the side at positive x, an even one the other side. At the top, a
            // point at x 0.3 moves by 0.09, so one shoulder can end above height.
            place.y += 0.3f * place.x * up * (piece.seed % 2 ? 1.0f : -1.0f); // a slanted top
        }
        solid.dent(from, 0.22f, 1.3f);
        spot(1.2f);
        // A sign appears only if the piece brings a light colour of its own; the usual colour
        // alone doesn't switch it on.
        if (piece.light.a <= 0) return;
        const auto stroke = [&](float x, float y, float long_, float turn) {
            // Repeats the lean and the taper in depth used for the stone, then adds 0.05 to stay
            // in front of the surface. At the middle, up is 0.56, so z is -0.3 * 0.932 - 0.05,
            // about -0.33. If the taper above changes, this has to change with it.
            const float up = y / height;
            shine({x + lean * up, y, -0.3f * (1.1f - 0.3f * up) - 0.05f}, {0.028f, long_ / 2, 0.03f}, sign,
                  Quaternion::euler(0, 0, turn));
        };
        const float middle = 0.56f * height;
        stroke(0, middle, 0.8f, 0);
        // The upright stroke is common to all signs, and the seed adds one of four pairs of side
        // strokes. Seed 5 gives case 1, and being odd it also raises the top at positive x.
        switch (piece.seed % 4) {
            case 0: stroke(0.11f, middle + 0.26f, 0.3f, 45), stroke(0.11f, middle + 0.02f, 0.3f, 45); break;
            case 1: stroke(-0.11f, middle + 0.28f, 0.32f, 45), stroke(0.11f, middle + 0.28f, 0.32f, -45); break;
            case 2: stroke(0, middle + 0.1f, 0.4f, 62), stroke(0, middle - 0.14f, 0.4f, -62); break;
            default: stroke(0.1f, middle - 0.26f, 0.3f, 40), stroke(-0.1f, middle - 0.26f, 0.3f, -40); break;
        }
    }

    void cliff() { // layers of rock with ledges, round at both ends
        const Color low = dark("4A4658"), high = light("8E8494");
        const float seed = static_cast<float>(piece.seed) * 7.3f, half = width / 2, thick = 1.05f;
        // At least two layers, however low the cliff. The usual height of 6 gives 6 / 1.05 = 5.7,
        // rounded to 6 layers and so 12 rows.
        const int layers = std::max(2, static_cast<int>(std::lround(height / thick)));
        const int rows = 2 * layers, columns = std::max(8, static_cast<int>(width * 2.1f));
        const size_t from = leaves.here();
        // White, because the loop below multiplies each vertex colour by the colour of its rock;
        // any other tint here would stain the result.
        leaves.paint("FFFFFF", "FFFFFF", 0.1f);
        leaves.sheet(
            rows, columns,
            [&](float along, float across) {
                // The sheet hands over a share from 0 to 1, and rounding brings back the whole row
                // number. Two rows make a layer: the even one is its foot, the odd one its upper
                // edge at 0.86 of the thickness. The narrow strip from there to the next foot
                // becomes the ledge.
                const int row = static_cast<int>(std::lround(along * static_cast<float>(rows)));
                const auto layer = static_cast<float>(row / 2);
                const float x = across * 2 - 1, column = x * half, up = layer / static_cast<float>(layers);
                // Numbers the blocks within a layer, each about 1.15 wide. The shift of 0.37 per
                // layer keeps the joints from lining up, and the noise makes the widths uneven.
                const float block = std::floor(column / 1.15f + 0.37f * layer + 0.3f * noise(column, seed));
                // How far the rock comes forward: a broad swell along the cliff plus a step for
                // each block. It depends on the layer and not on the row, so foot and upper edge
                // of a layer move together and the face between them stays steep.
                const float out = 2.2f * (cloud(0.3f * column + seed, 1.7f * layer) - 0.5f) +
                                  0.9f * (noise(block + seed, 2.3f * layer) - 0.5f);
                const float top = 1 + 0.35f * (noise(0.5f * column + seed, 3) - 0.5f) * up;
                // Higher layers are narrower and further back. The cube of x bends the ends away
                // from the camera: by 0.275 halfway to an end, but by 2.2 at the end itself. The
                // foot starts 0.6 below the ground, and the last row is pushed back by 2 to close
                // the top.
                return Vector3{column * (1 - 0.12f * up) + 0.25f * (noise(2 * column + seed, layer * 3) - 0.5f),
                               (layer + (row % 2 ? 0.86f : 0.0f)) * thick * top - 0.6f +
                                   0.22f * (noise(1.4f * column, layer + seed) - 0.5f),
                               1.3f * up + 2.2f * std::pow(std::abs(x), 3.0f) - out + (row == rows ? 2.0f : 0.0f)};
            },
            true);
        for (size_t i = from; i + 2 < leaves.vertices.size(); i += 3) { // each face has corners of its own
            const Vector3 middle =
                (leaves.vertices[i].place + leaves.vertices[i + 1].place + leaves.vertices[i + 2].place) / 3.0f;
            // Undoes the y formula above to find the layer of a face. A middle at y 2 gives 2.6 /
            // 1.05 = 2.5, so layer 2. Whoever changes the thickness or the offset of 0.6 has to do
            // it in both places.
            const float layer = std::floor((middle.y + 0.6f) / thick);
            // One share per triangle gives the whole face a single tint of rock: a part chosen by
            // its layer and a part that brightens with height.
            const float share = 0.1f + 0.45f * noise(layer * 1.9f, seed) + 0.4f * middle.y / height;
            for (size_t k = i; k < i + 3; k++) {
                Mesh::Vertex& vertex = leaves.vertices[k];
                // First turns faces that look away from the camera, then those that look down. The
                // order lets ledges end up lit from above: a normal of about (0, 0.9, 0.4) is
                // flipped here to (0, -0.9, -0.4), and the next line flips it back.
                if (vertex.normal.z > 0.4f * std::abs(vertex.normal.y)) vertex.normal = -vertex.normal;
                if (vertex.normal.y < -0.6f) vertex.normal = -vertex.normal;
                vertex.color = vertex.color * mixed(low, high, share);
            }
        }
        spot(1.6f);
    }

    // Lays count stones on an arc between two angles in degrees, each in the middle of its own
    // share, so a full circle closes without a double stone. count must be above zero.
    void hewnRing(float radius, float y, float high, int count, float from = 0, float to = 360) {
        for (int i = 0; i < count; i++) {
            const float way = std::lerp(from, to, (static_cast<float>(i) + 0.5f) / static_cast<float>(count));
            // Half of the arc that belongs to one stone. The ring of the well has radius 0.82 and
            // 11 stones, which makes 0.234; the factors 1.04 and 0.52 below then let neighbours
            // and rows overlap slightly, so no gaps show.
            const float half = radius * pi * (to - from) / 360 / static_cast<float>(count);
            const size_t first = solid.here();
            solid.ball(aside(way, radius, y), {half * 1.04f, high * 0.52f, 0.17f}, 8, 6,
                       Quaternion::euler(solid.around(2), way, solid.around(2)));
            // Shades only the stone just added, so each one gets a brightness of its own within
            // the paint the caller chose.
            solid.shade(first, dimmed(Color{1, 1, 1, 1}, solid.between(0.84f, 1.08f)));
        }
    }

    void well() { // with a roof, a beam and a bucket
        solid.paint(dark("5E6670"), light("B4BCC0"), 0.08f);
        // Every second row is turned by 16 degrees. With 11 stones of 32.7 degrees each that is
        // about half a stone, so the joints are staggered like masonry.
        for (int row = 0; row < 3; row++)
            hewnRing(0.82f, 0.15f + 0.3f * static_cast<float>(row), 0.3f, 11, row % 2 ? 16.0f : 0.0f,
                     row % 2 ? 376.0f : 360.0f);
        // The water is a square plate in a round well. Its corners reach 0.85 from the centre and
        // vanish in the stones, which span about 0.65 to 0.99, while its edges stay just short of
        // their middle.
        shine({0, 0.62f, 0}, {0.6f, 0.02f, 0.6f}, tinted("6CE4F4"));
        solid.paint("4A3226", "8E6644", 0.1f);
        for (float x : {-0.86f, 0.86f}) timber({x, 0, 0}, {x, 2.3f, 0}, 0.08f);
        timber({-1, 1.75f, 0}, {1, 1.75f, 0}, 0.07f);
        // The rope runs from the beam down to 1.25, exactly where the upper rim of the bucket is.
        timber({0.1f, 1.75f, 0}, {0.1f, 1.25f, 0}, 0.012f);
        solid.tube({{0.13f, {0.1f, 0.98f, 0}}, {0.17f, {0.1f, 1.25f, 0}}}, 10);
        roof(2.2f, 2.15f, 0.85f, 0.75f, tinted("3E5E78"), tinted("7CA8BC"));
        spot(1.4f);
    }

    void oven() { // a dome of stones with embers in its mouth
        const Color stone = dark("54404A"), bright = light("B48A78");
        const float radius = width / 2;
        // A dark core, a little smaller than the dome, fills the mouth and whatever shows between
        // the stones.
        solid.paint("1A0C0C", "2A1210");
        solid.ball({0, 0.2f, 0}, {radius * 0.92f, radius * 1.0f, radius * 0.92f}, 16);
        solid.paint(stone, bright, 0.06f);
        const int rows = 8;
        for (int row = 0; row < rows; row++) {
            // The angle of the row above the horizon, in radians. The eight rows sit between about
            // 5 and 77 degrees, which leaves the very top open for the chimney.
            const float up = (static_cast<float>(row) + 0.5f) / static_cast<float>(rows) * 82 * pi / 180;
            const float out = radius * std::cos(up), y = 0.2f + radius * 1.08f * std::sin(up);
            // The ring below starts and ends this far from 180 degrees, the side of the camera.
            // The three lowest rows leave 66 degrees open, the fourth 44, and those above are
            // closed.
            const float open = row < 4 ? (row == 3 ? 22.0f : 33.0f) : 0; // half of the mouth, in degrees
            // The count follows the size of the row. With a radius of 1.5 the lowest row gets 13
            // stones; the highest would get 3 and is raised to 4.
            hewnRing(out, y, radius * 0.215f, std::max(4, static_cast<int>(out * 9)), -180 + open, 180 - open);
        }
        for (int i = 0; i < 9; i++) { // the arch around the mouth
            // Nine stones at steps of 22.2 degrees, from -88.9 to 88.9, where 0 is the top of the
            // arch. Each box is turned by -a, so it follows the curve.
            const float a = (static_cast<float>(i) + 0.5f) / 9 * 200 - 100;
            solid.box({std::sin(a * pi / 180) * 0.66f * radius,
                       0.22f * radius + std::cos(a * pi / 180) * 0.66f * radius, -0.94f * radius},
                      {0.13f * radius, 0.12f * radius, 0.2f * radius}, Quaternion::euler(0, 0, -a));
        }
        solid.tube({{0.3f * radius, {0, radius * 1.1f, 0}}, {0.24f * radius, {0, radius * 1.9f, 0}}}, 8, true);
        solid.tube({{0.32f * radius, {0, radius * 1.86f, 0}}, {0.32f * radius, {0, radius * 2.0f, 0}}}, 8, true);
        // Two glowing bodies: the smaller, brighter one lies in front and low, the larger, redder
        // one behind it, so the fire darkens towards the back.
        lights.paint("FF5A14", "FFD060", 0.3f);
        lights.ball({0, 0.1f * radius, -0.72f * radius}, {0.5f * radius, 0.34f * radius, 0.24f * radius}, 12, 2, {},
                    true);
        lights.paint("C03408", "FF9A30", 0.2f);
        lights.ball({0, 0.3f * radius, -0.55f * radius}, {0.56f * radius, 0.52f * radius, 0.2f * radius}, 12);
        spot(1.3f * radius + 0.6f);
    }

    // ---- Houses ----

    // Two slopes of tiles along x over half the depth, from the eaves at a height up to the ridge.
    void roof(float wide, float eaves, float deep, float rise, Color low, Color high) {
        // The number of rows comes from the length of the slope, the number of columns from the
        // width, so tiles keep about the same size on any roof. The well has a slope of 1.13 and
        // gets 3 rows of 6 columns. The minimums also keep the divisions below away from zero.
        const int rows = std::max(3, static_cast<int>(std::hypot(deep, rise) / 0.3f));
        const int columns = std::max(4, static_cast<int>(wide / 0.34f));
        // One step of a row along the slope; out, below, is at right angles to it and points away
        // from the roof towards the camera.
        const Vector3 up = Vector3{0, rise, deep} / static_cast<float>(rows);
        const Vector3 out = Vector3{0, deep, -rise}.normalized();
        const Vector3 side{wide / static_cast<float>(columns) / 2, 0, 0};
        for (int row = 0; row < rows; row++)
            for (int column = 0; column <= columns; column++) {
                const float x =
                    (static_cast<float>(column) + (row % 2 ? 0.5f : 0.0f)) / static_cast<float>(columns) - 0.5f;
                // Odd rows are shifted by half a tile, so their last one would stand beyond the
                // edge and is dropped. Even rows keep it, since there x * wide is just half the
                // width; the 0.01 absorbs rounding.
                if (x * wide > wide / 2 + 0.01f) continue;
                const Vector3 foot = Vector3{x * wide, eaves, -deep} + up * static_cast<float>(row) +
                                     out * leaves.between(0.05f, 0.075f);
                const Vector3 normal = (out + Vector3{leaves.around(0.12f), leaves.around(0.1f), 0}).normalized();
                const float bright = leaves.between(0.84f, 1.12f);
                const Color color =
                    dimmed(mixed(low, high, static_cast<float>(row) / static_cast<float>(rows)), bright);
                // The head reaches a quarter of a row into the next one and is sunk by 0.06, so it
                // disappears under the tile above. The lower corners lie 0.28 up from the foot,
                // which gives each tile a pointed end.
                const Vector3 corner = foot + up * 0.28f, head = foot + up * 1.25f - out * 0.06f, left = side * 0.97f;
                leaves.triangle(corner - left, corner + left, head + left, normal, color, dimmed(color, 0.8f));
                leaves.triangle(corner - left, head - left, head + left, normal, color, dimmed(color, 0.8f));
                leaves.triangle(corner - left, corner + left, foot, normal, color, dimmed(color, 1.12f));
                const Color edge = dimmed(color, 0.5f); // its thickness
                leaves.triangle(corner - left, foot, foot - out * 0.06f, Vector3{0, -0.5f, -1}, edge, edge);
                leaves.triangle(corner + left, foot, foot - out * 0.06f, Vector3{0, -0.5f, -1}, edge, edge);
            }
        const Color shade = dimmed(low, 0.55f); // below the tiles, and the slope behind
        // The two lower points are moved back by twice the depth for the second slope, while ridge
        // and begin stay at z 0, so both slopes meet in the same line.
        const Vector3 left{-wide / 2, eaves, -deep}, right{wide / 2, eaves, -deep}, ridge{wide / 2, eaves + rise, 0};
        const Vector3 begin{-wide / 2, eaves + rise, 0}, far{0, 0, 2 * deep};
        for (const Vector3& away : {Vector3{}, far}) {
            leaves.triangle(left + away, right + away, ridge, away.z > 0 ? -out : out, shade, shade);
            leaves.triangle(left + away, begin, ridge, away.z > 0 ? -out : out, shade, shade);
        }
        // The walls stand at 0.46 of the width and not at 0.5, so the tiles overhang them at both
        // ends.
        for (float end : {-0.46f, 0.46f}) { // the wall below the ridge
            const Vector3 at{end * wide, eaves, 0};
            leaves.triangle(at - Vector3{0, 0, deep}, at + Vector3{0, 0, deep}, at + Vector3{0, rise, 0},
                            {end > 0 ? 1.0f : -1.0f, 0, 0}, shade, high);
        }
        solid.paint(dimmed(low, 0.8f), high);
        timber({-wide / 2 - 0.05f, eaves + rise + 0.04f, 0}, {wide / 2 + 0.05f, eaves + rise + 0.04f, 0}, 0.08f);
    }

    // half and high are half sizes, and z is the depth of the pane. Frame and bars lie 0.03 nearer
    // to the camera, and the cross in the middle is half as thick as the frame. Leaves its wood
    // colour on solid.
    void window(float x, float y, float z, float half, float high, Color glow) {
        shine({x, y, z}, {half, high, 0.03f}, glow);
        solid.paint("4A2E20", "7A5236");
        for (float side : {-1.0f, 1.0f}) {
            timber({x + side * half, y - high, z - 0.03f}, {x + side * half, y + high, z - 0.03f}, 0.045f);
            timber({x - half, y + side * high, z - 0.03f}, {x + half, y + side * high, z - 0.03f}, 0.045f);
        }
        timber({x, y - high, z - 0.03f}, {x, y + high, z - 0.03f}, 0.022f);
        timber({x - half, y, z - 0.03f}, {x + half, y, z - 0.03f}, 0.022f);
    }

    void house() { // timbers and plaster on a foot of stone; a door, and windows with light behind them
        const Color plaster = light("EAD6B4"), tiles = dark("9A4A3A"), glow = tinted("FFD27A");
        const float half = width / 2, deep = 1.6f, eaves = height, foot = 0.55f;
        solid.paint(dimmed(plaster, 0.72f), plaster, 0.04f);
        solid.box({0, eaves / 2, 0}, {half, eaves / 2, deep});
        solid.paint("5E5660", "A89C98", 0.14f);
        // Two courses of stones along the front, shifted against each other by 0.18. A width of 5
        // gives 9 stones in each.
        for (int i = 0; i < static_cast<int>(width / 0.55f); i++)
            for (int row = 0; row < 2; row++) {
                const float x = -half + 0.28f + 0.55f * static_cast<float>(i) + (row ? 0.12f : -0.06f);
                solid.ball({x, 0.14f + 0.27f * static_cast<float>(row), -deep}, {0.29f, 0.145f, 0.13f}, 8, 6,
                           Quaternion::euler(0, solid.around(3), solid.around(2)));
            }
        const float front = -deep - 0.02f;
        solid.paint("402A20", "70482E", 0.1f);
        for (float y : {foot + 0.04f, eaves - 0.08f}) timber({-half, y, front}, {half, y, front}, 0.075f);
        // Above 3.4 the house gets a beam at 0.55 of its height and a second floor. Both loops
        // below use that same share, so beam and fields have to change together.
        const bool isTall = eaves > 3.4f;
        if (isTall) timber({-half, eaves * 0.55f, front}, {half, eaves * 0.55f, front}, 0.085f);
        // Fields are the spaces between the upright posts, at least two. A width of 5 gives four
        // fields of 1.25, with the door in field 2. Its middle is then at x 0.625, so with an even
        // number the door stands beside the centre.
        const int fields = std::max(2, static_cast<int>(width / 1.25f));
        for (int i = 0; i <= fields; i++) {
            const float x = std::lerp(-half, half, static_cast<float>(i) / static_cast<float>(fields));
            timber({x, foot, front}, {x, eaves, front}, 0.075f);
        }
        const float each = width / static_cast<float>(fields);
        const int door = fields / 2;
        for (int floor = 0; floor < (isTall ? 2 : 1); floor++)
            for (int i = 0; i < fields; i++) {
                const float x = -half + each * (static_cast<float>(i) + 0.5f);
                const float low = floor ? eaves * 0.55f : foot, high = isTall && !floor ? eaves * 0.55f : eaves;
                if (!floor && i == door) continue;
                // Crossed beams or a window, chosen so that neighbours and floors differ. With
                // seed 0 and four fields, 0 and 3 are crossed, 1 has a window and 2 is the door.
                if ((i + floor + piece.seed) % 3 == 0) {
                    // Painted again each time, because a window before this one has left its own
                    // wood colour on solid.
                    solid.paint("402A20", "70482E", 0.1f);
                    timber({x - each / 2, low, front}, {x + each / 2, high, front}, 0.055f);
                    timber({x + each / 2, low, front}, {x - each / 2, high, front}, 0.05f);
                } else {
                    window(x, (low + high) / 2, front - 0.02f, 0.27f, 0.33f, glow);
                }
            }
        const float x = -half + each * (static_cast<float>(door) + 0.5f);
        solid.paint("3A2018", "8A5232", 0.1f);
        solid.box({x, 0.85f, front - 0.06f}, {0.42f, 0.85f, 0.06f});
        // A flattened ball at the upper edge of the door rounds it off to an arch.
        solid.ball({x, 1.7f, front - 0.06f}, {0.42f, 0.24f, 0.06f}, 12);
        solid.paint("8E8480", "C4B8AC");
        solid.box({x, 0.04f, front - 0.35f}, {0.62f, 0.07f, 0.35f});
        // The roof starts 0.1 below the top of the wall and juts out by 0.5 in front. Houses wider
        // than 5.2 get a steeper one, so the slope doesn't look flat over a long front.
        roof(width + 0.7f, eaves - 0.1f, deep + 0.5f, 0.5f * width > 2.6f ? 1.9f : 1.5f, dimmed(tiles, 0.75f),
             mixed(tiles, tinted("FFD0A0"), 0.25f));
        solid.paint("5E5660", "A89C98", 0.1f);
        // Spans from 0.1 to 2.5 above the eaves. The ridge is at 1.4 or 1.8, so the chimney grows
        // out of the tiles and stands clear of both kinds of roof.
        solid.box({half * 0.55f, eaves + 1.3f, 0.3f}, {0.28f, 1.2f, 0.28f});
        solid.box({half * 0.55f, eaves + 2.5f, 0.3f}, {0.35f, 0.09f, 0.35f});
        spot(half + 1);
    }

    // ---- Things ----

    void lantern() { // on a post; a Lamp gives its light
        solid.paint("33262A", "6A4E42");
        solid.tube({{0.09f, {0, -0.2f, 0}}, {0.06f, {0, 0.1f, 0}}, {0.045f, {0, height, 0}}}, 7);
        timber({-0.06f, height - 0.08f, 0}, {0.42f, height - 0.08f, 0}, 0.03f);
        timber({0, height - 0.42f, 0}, {0.26f, height - 0.1f, 0}, 0.022f);
        // The cord in lamp ends 0.34 higher, at height - 0.1, just inside the arm, whose underside
        // is at height - 0.11. Moving the arm means moving this too.
        lamp({0.36f, height - 0.44f, 0});
        spot(0.5f);
    }
    void lamp(Vector3 at) { // hangs from 0.34 metres above
        shine(at, {0.095f, 0.125f, 0.095f}, light("FFD27A"));
        solid.paint("2A2026", "5A4640");
        timber(at + Vector3{0, 0.13f, 0}, at + Vector3{0, 0.34f, 0}, 0.01f);
        solid.tube({{0.17f, at + Vector3{0, 0.13f, 0}}, {0.03f, at + Vector3{0, 0.25f, 0}}}, 4, true);
        solid.box(at - Vector3{0, 0.145f, 0}, {0.12f, 0.025f, 0.12f});
        // The corner bars stand at 0.1 and the glowing body ends at 0.095, so they frame the light
        // instead of being swallowed by it.
        for (float x : {-0.1f, 0.1f})
            for (float z : {-0.1f, 0.1f}) timber(at + Vector3{x, -0.13f, z}, at + Vector3{x, 0.13f, z}, 0.014f);
    }

    // Leaves on the upper side of an ellipsoid.
    void foliage(Vector3 middle, Vector3 radius, int count, float size, Color low, Color high) {
        for (int i = 0; i < count; i++) {
            // The lower limit of -0.4 keeps most leaves on the top and the sides, where they can
            // be seen from above and in front.
            const Vector3 out = Vector3{leaves.around(1), leaves.between(-0.4f, 1), leaves.around(1)}.normalized();
            const Vector3 at = middle + out * radius * leaves.between(0.96f, 1.06f);
            const Vector3 to = at + Vector3{out.x, -0.7f, out.z} * (size * leaves.between(1.8f, 3.2f));
            // Level and at right angles to the way out, so a leaf lies across the surface and its
            // tip, a little outward and down, makes it hang.
            const Vector3 half = cross(out, Vector3::up()).normalized() * size;
            const Color color = mixed(low, high, 0.45f + 0.5f * out.y + leaves.around(0.2f));
            const Vector3 normal = (out + Vector3{0, 0.4f, 0}).normalized();
            leaves.triangle(at - half, at + half, to, normal, color, dimmed(color, 1.08f));
            // The second tip is the first one mirrored through the middle, at - (to - at), so the
            // two triangles share a base and form a diamond.
            leaves.triangle(at - half, at + half, at * 2.0f - to, normal, color, color);
        }
    }

    void hedge() { // with a gate that looks like a mouth, below two eyes
        const Color low = dark("2C5434"), high = light("9CCC4A");
        const float half = width / 2, mouth = 0.95f;
        // Mass first, then leaves on a surface 1.02 times as large, so they lie on the ball. The
        // index is taken before the ball so that dent doesn't touch the clumps already there.
        const auto clump = [&](Vector3 at, Vector3 radius) {
            const size_t from = solid.here();
            solid.paint(dimmed(low, 0.6f), mixed(low, high, 0.35f), 0.12f);
            solid.ball(at, radius, 14, 2.6f);
            solid.dent(from, 0.16f, 2.6f);
            foliage(at, radius * 1.02f, 130, 0.055f, low, high);
        };
        solid.paint("0A140E", "0E2014");
        solid.box({0, 0.9f, 0.25f}, {mouth + 0.1f, 1, 0.1f});
        for (float side : {-1.0f, 1.0f}) {
            // Columns of two clumps from beside the gate outwards. At the usual width of 5 they
            // stand at 1.5 and 2.35 on each side; with a width of 3 or less there are none, and
            // only the gate remains.
            for (float x = mouth + 0.55f; x < half; x += 0.85f) {
                clump({side * x, 0.6f, 0}, {0.62f, 0.85f, 0.6f});
                clump({side * x, 1.7f, 0}, {0.6f, 0.75f, 0.55f});
            }
            clump({side * mouth, 2.5f, 0}, {0.75f, 0.62f, 0.55f});
            clump({side * (half - 0.2f), 2.4f, 0}, {0.5f, 0.5f, 0.5f});
            lights.paint("E8E070", "FCFAC0");
            lights.ball({side * 0.62f, 2.36f, -0.56f}, {0.21f, 0.19f, 0.06f}, 14);
            lights.paint("16281A", "16281A");
            // The pupil reaches forward to -0.65 and the eye only to -0.62, so it isn't hidden. It
            // sits nearer to the middle than the eye, which makes the two look inward.
            lights.ball({side * 0.56f, 2.31f, -0.62f}, {0.07f, 0.1f, 0.03f}, 10);
            solid.paint(dimmed(low, 0.7f), low);
            solid.ball({side * 0.64f, 2.56f, -0.6f}, {0.32f, 0.09f, 0.14f}, 10, 2.6f,
                       Quaternion::euler(0, 0, side * 20));
        }
        clump({0, 2.55f, 0.05f}, {0.62f, 0.5f, 0.5f});
        solid.paint("D8D0A8", "FFF8DC");
        for (int i = 0; i < 5; i++) { // thorns for teeth
            // The roots follow the arch of the gate: 1.98 in the middle, about 1.75 for the
            // outermost at x 0.68. Each thorn begins with its fine tip 0.34 lower.
            const float x = 0.34f * static_cast<float>(i - 2), y = 1.98f - 0.5f * x * x;
            solid.tube({{0.005f, {x, y - 0.34f, -0.32f}}, {0.085f, {x, y, -0.3f}}}, 6, true);
        }
        spot(half);
    }

    void paperLight() { // a small light that swims on a lake
        const Color color = light("FFC878");
        solid.paint("4A3A34", "7A6250");
        solid.box({0, 0.02f, 0}, {0.17f, 0.03f, 0.17f});
        lights.paint(color, mixed(color, tinted("FFFFFF"), 0.45f));
        lights.tube({{0.11f, {0, 0.05f, 0}}, {0.15f, {0, 0.18f, 0}}, {0.12f, {0, 0.32f, 0}}}, 8);
    }

    void willow() { // a pale trunk under a veil of leaves
        // Reads the piece directly, as buildThing gives no usual height for this kind. Without one
        // in the piece, each willow draws its own, and the proportions below are taken from h, not
        // from the member height.
        const float h = piece.height > 0 ? piece.height : solid.between(4.6f, 5.6f);
        const Color low = dark("3E6A78"), high = light("C8E8E0");
        solid.paint("8A8C9C", "E4E6EC", 0.16f);
        const Vector3 top{solid.around(0.35f), 0.6f * h, solid.around(0.2f)};
        solid.tube(
            {{0.36f, {0, -0.2f, 0}}, {0.24f, {0, 0.2f, 0}}, {0.17f, top * 0.5f + Vector3{0.12f, 0, 0}}, {0.12f, top}},
            9);
        for (int i = 0; i < 4; i++) {
            const float way = 92.0f * static_cast<float>(i) + solid.between(0, 30);
            solid.tube({{0.13f, {0, 0.22f, 0}}, {0.09f, aside(way, 0.34f, 0.05f)}, {0.01f, aside(way, 0.7f, -0.06f)}},
                       6);
        }
        // Nine boughs, 40 degrees apart with some scatter, go all around. Each rises from the top
        // of the trunk to a crown and mostly sinks again to its end, with a clump of leaves
        // halfway between the two.
        for (int i = 0; i < 9; i++) {
            const float way = 40.0f * static_cast<float>(i) + solid.between(0, 24), far = solid.between(0.2f, 0.3f) * h;
            const Vector3 crown = top + aside(way, far * 0.6f, solid.between(0.2f, 0.3f) * h);
            const Vector3 end = top + aside(way, far, solid.between(0.12f, 0.22f) * h);
            solid.paint("8A8C9C", "D4D8E2", 0.1f);
            solid.tube({{0.07f, top - Vector3{0, 0.1f, 0}}, {0.045f, crown}, {0.01f, end}}, 5);
            const size_t from = solid.here();
            solid.paint(dimmed(low, 0.7f), mixed(low, high, 0.5f), 0.12f);
            solid.ball((crown + end) * 0.5f, Vector3{0.15f, 0.1f, 0.15f} * h * solid.between(0.8f, 1.1f), 12);
            solid.dent(from, 0.3f, 2.2f);
            foliage((crown + end) * 0.5f, Vector3{0.16f, 0.11f, 0.16f} * h, 70, 0.06f, low, high);
            for (int k = 0; k < 24; k++) { // strands that hang down
                const Vector3 root =
                    (crown + end) * 0.5f + aside(leaves.between(0, 360), leaves.between(0.03f, 0.17f) * h);
                const float length = leaves.between(0.14f, 0.42f) * h, sway = leaves.around(0.16f);
                const Vector3 normal = ((root - top).normalized() + Vector3{0, 0.5f, 0}).normalized();
                const Vector3 across = aside(leaves.between(0, 360), leaves.between(0.05f, 0.085f));
                Vector3 last = root;
                for (int part = 1; part <= 4; part++) {
                    const float f = static_cast<float>(part) / 4;
                    // The fall grows evenly, the sway with the square of f. Halfway down, a strand
                    // has half its length but only a quarter of its sway, so it leaves the bough
                    // straight and bends at its end.
                    const Vector3 next = root + Vector3{sway * f * f, -length * f, 0};
                    const Color color = mixed(high, low, 0.2f + 0.75f * f + leaves.around(0.2f));
                    // The widest point of each leaf is nearer to its upper end. The upper tip is
                    // raised by 0.04 into the leaf before, which keeps the strand from falling
                    // apart into pieces.
                    const Vector3 belly = mix(last, next, 0.4f);
                    leaves.triangle(belly - across, belly + across, last + Vector3{0, 0.04f, 0}, normal, color, color);
                    leaves.triangle(belly - across, belly + across, next, normal, color, dimmed(color, 0.9f));
                    last = next;
                }
            }
        }
        into.spots.push_back({{}, 1.7f});
    }

    void boat() { // along x
        const Color wood = light("A8784C");
        const auto hull = [&](float shrink) {
            // Captures by value, because the returned function is used after hull has ended and a
            // reference to shrink would then dangle.
            return [=, this](float along, float across) {
                const float x = across * 2 - 1, side = along * 2 - 1; // side: from one gunwale to the other
                // Half the width at this point, 0.52 amidships and zero at bow and stern. The max
                // guards the root against a tiny negative number from rounding.
                const float beam = 0.52f * std::sqrt(std::max(0.0f, 1 - std::pow(std::abs(x), 2.6f))) * shrink;
                // Depth below the edge, deepest in the middle and zero at both gunwales, so every
                // cross section is a curve.
                const float keel = 0.46f * (1 - std::abs(side) * std::abs(side)) * (1 - 0.4f * x * x);
                return Vector3{x * width / 2 * shrink, 0.5f + 0.28f * x * x * x * x - keel * shrink, beam * side};
            };
        };
        leaves.paint(dimmed(wood, 0.5f), wood, 0.12f);
        leaves.sheet(8, 14, hull(1));
        leaves.paint(dimmed(wood, 0.4f), dimmed(wood, 0.7f), 0.12f);
        // The inside is the same form at 0.93, darker. Its bottom amidships is at 0.5 - 0.428 =
        // 0.07, above the outer one at 0.04, so the two don't cut through each other there.
        leaves.sheet(6, 12, hull(0.93f));
        solid.paint(dimmed(wood, 0.6f), wood);
        for (float x : {-0.5f, 0.35f}) solid.box({x * width / 2, 0.42f, 0}, {0.11f, 0.02f, 0.36f});
    }

    void jetty() { // planks from 0,0,0 away from the camera, height above the water
        // A length of 5 gives 20 planks; the rest of 0.2 is left out. Each takes 0.24 and is 0.21
        // deep, so a gap of 0.03 stays open.
        const int planks = static_cast<int>(height / 0.24f); // its length
        for (int i = 0; i < planks; i++) {
            const float bright = solid.between(0.78f, 1.08f);
            solid.paint(dimmed(dark("5A4438"), bright), dimmed(light("9A7C62"), bright));
            solid.box({solid.around(0.05f), 0.02f + solid.around(0.012f), 0.12f + 0.24f * static_cast<float>(i)},
                      {width / 2 * solid.between(0.96f, 1.05f), 0.035f, 0.105f},
                      Quaternion::euler(0, solid.around(2), 0));
        }
        // A pair of posts every 1.5, from 1.4 below to above the planks. For a length of 5 they
        // stand at 0.3, 1.8, 3.3 and 4.8.
        for (float z = 0.3f; z < height; z += 1.5f)
            for (float side : {-1.0f, 1.0f}) {
                solid.paint("3A2C28", "866A54");
                solid.tube({{0.09f, {side * (width / 2 + 0.04f), -1.4f, z}},
                            {0.08f, {side * (width / 2 + 0.04f), 0.34f, z}}},
                           7);
            }
    }

    void fence() { // along x
        solid.paint(dark("5A3E2C"), light("A87C54"), 0.14f);
        // Counts the spaces, so there is one post more. A width of 4 gives 3.6, rounded to 4
        // spaces and 5 posts. At least one space is kept, which also prevents a division by zero
        // below.
        const int posts = std::max(1, static_cast<int>(std::lround(width / 1.1f)));
        for (int i = 0; i <= posts; i++) {
            const float x = width * (static_cast<float>(i) / static_cast<float>(posts) - 0.5f);
            timber({x, -0.2f, 0}, {x + solid.around(0.04f), 0.92f + solid.around(0.05f), solid.around(0.03f)}, 0.06f);
            // The last post has no neighbour for rails to run to.
            if (i == posts) continue;
            for (float y : {0.38f, 0.72f})
                timber({x - 0.1f, y + solid.around(0.05f), -0.06f},
                       {x + width / static_cast<float>(posts) + 0.1f, y + solid.around(0.05f), -0.06f}, 0.04f);
        }
    }

    void table() { // with benches and mugs
        solid.paint("5A3A26", "B0804E", 0.1f);
        for (int i = 0; i < 3; i++)
            solid.box({0, 0.74f, 0.24f * static_cast<float>(i - 1)}, {width / 2, 0.035f, 0.112f});
        for (float x : {-0.36f, 0.36f}) {
            timber({x * width, 0, -0.28f}, {x * width, 0.72f, 0.2f}, 0.04f);
            timber({x * width, 0, 0.28f}, {x * width, 0.72f, -0.2f}, 0.04f);
            for (float z : {-0.66f, 0.66f}) timber({x * width, 0, z}, {x * width, 0.4f, z}, 0.045f);
        }
        for (float z : {-0.66f, 0.66f}) solid.box({0, 0.42f, z}, {width / 2, 0.03f, 0.13f});
        for (int i = 0; i < 4; i++) {
            // Four mugs spread evenly along the table, at -0.36 to 0.36 of its width and scattered
            // across it. They start at 0.77, a hair below the board's upper side at 0.775, so none
            // floats.
            const Vector3 at{width * (0.24f * static_cast<float>(i) - 0.36f), 0.77f, solid.around(0.22f)};
            solid.paint("7A4E30", "C08A54");
            solid.tube({{0.06f, at}, {0.055f, at + Vector3{0, 0.14f, 0}}}, 8);
            solid.paint("FFF4DC", "FFF8E8");
            solid.ball(at + Vector3{0, 0.15f, 0}, {0.06f, 0.035f, 0.06f}, 8);
        }
        spot(1.1f);
    }

    void cart() { // two wheels and a load of hay
        solid.paint("5A3A26", "A87448", 0.1f);
        solid.box({0, 0.62f, 0}, {0.85f, 0.05f, 0.5f});
        // The factor turns z into a tilt of 8 degrees with the sign of its side, so both sides of
        // the cart lean in opposite ways.
        for (float z : {-0.5f, 0.5f})
            for (float y : {0.78f, 0.98f}) solid.box({0, y, z}, {0.88f, 0.07f, 0.03f}, Quaternion::euler(z * 16, 0, 0));
        for (float z : {-0.28f, 0.28f}) timber({0.8f, 0.6f, z}, {2.0f, 0.12f, z}, 0.04f);
        for (float z : {-0.62f, 0.62f}) {
            // Twelve pieces make the rim, each long enough to overlap the next, and every second
            // one gets a spoke, which makes six.
            for (int i = 0; i < 12; i++) {
                const float a = 30.0f * static_cast<float>(i);
                solid.box({std::sin(a * pi / 180) * 0.46f, 0.48f + std::cos(a * pi / 180) * 0.46f, z},
                          {0.13f, 0.045f, 0.04f}, Quaternion::euler(0, 0, -a));
                if (i % 2 == 0)
                    timber({0, 0.48f, z}, {std::sin(a * pi / 180) * 0.44f, 0.48f + std::cos(a * pi / 180) * 0.44f, z},
                           0.022f);
            }
            solid.ball({0, 0.48f, z}, {0.09f, 0.09f, 0.07f}, 8);
        }
        const size_t from = solid.here();
        solid.paint("A8843C", "F0D484", 0.2f);
        solid.ball({0, 0.95f, 0}, {0.8f, 0.42f, 0.44f}, 14, 2.6f, {}, true);
        solid.dent(from, 0.22f, 3);
        spot(1.2f);
    }

    void bed() { // somebody has forgotten it, and somebody lives below it
        const Color wood = dark("4A2E3A"), cloth = light("7A58C0");
        const float half = width / 2;
        solid.paint(dimmed(wood, 0.7f), mixed(wood, tinted("FFC8A0"), 0.3f), 0.08f);
        for (float x : {-half, half})
            for (float z : {-0.75f, 0.75f}) {
                // The posts at negative x are the taller ones: that is the head, where the high
                // board and the pillow are.
                const float h = x < 0 ? 2.15f : 1.5f;
                solid.tube(
                    {{0.1f, {x, -0.1f, z}}, {0.08f, {x, 0.8f, z}}, {0.09f, {x, h - 0.15f, z}}, {0.06f, {x, h, z}}}, 8);
                solid.ball({x, h + 0.08f, z}, {0.12f, 0.12f, 0.12f}, 10);
            }
        solid.box({0, 0.86f, -0.75f}, {half, 0.12f, 0.05f});
        solid.box({0, 0.86f, 0.75f}, {half, 0.12f, 0.05f});
        solid.box({-half, 1.4f, 0}, {0.06f, 0.5f, 0.72f});
        solid.box({half, 1.12f, 0}, {0.06f, 0.28f, 0.72f});
        solid.paint("B8A8D0", "F4ECFF");
        solid.ball({-half + 0.5f, 1.28f, 0}, {0.36f, 0.17f, 0.55f}, 14, 3);
        solid.paint(dimmed(cloth, 0.5f), cloth, 0.05f);
        const size_t from = solid.here();
        solid.ball({0.22f, 1.04f, 0}, {half - 0.28f, 0.25f, 0.82f}, 18, 5);
        solid.dent(from, 0.1f, 2.4f);
        leaves.paint(dimmed(cloth, 0.4f), dimmed(cloth, 0.95f));
        // At along 1 the cloth leaves the bed at 1.05; at along 0 it is the hem. The factor 1 -
        // along lets the folds start at nothing and grow downwards. The hem never hangs below
        // 0.59, and the eyes end at about 0.47, so they stay in sight.
        leaves.sheet(4, 22, [&](float along, float across) { // the blanket hangs down in front
            const float x = -half + 0.5f + (width - 0.75f) * across;
            return Vector3{x, 1.05f - (1 - along) * (0.34f + 0.12f * std::sin(3.1f * x) * std::sin(7 * x)),
                           -0.84f - 0.05f * std::sin(9 * x) * (1 - along)};
        });
        solid.paint("08060E", "08060E"); // the dark below, and who looks out of it
        solid.box({0, 0.36f, 0.1f}, {half - 0.12f, 0.4f, 0.55f});
        for (float x : {-0.42f, 0.5f})
            for (float side : {-0.13f, 0.13f}) {
                lights.paint("FFE070", "FFF4B0");
                // The front of the dark box is at z -0.45. The eyes lie at -0.5 and the pupils at
                // -0.53, so each is seen before the one behind it.
                lights.ball({x + side, 0.34f + 0.05f * x, -0.5f}, {0.085f, 0.1f, 0.03f}, 12);
                lights.paint("140A20", "140A20");
                lights.ball({x + side - 0.015f, 0.33f + 0.05f * x, -0.53f}, {0.03f, 0.055f, 0.02f}, 8);
            }
        spot(half + 0.5f);
    }

    void gable() { // the window of an attic that stands alone, with noon behind it
        const Color stone = light("F0E2C4");
        const float half = width / 2;
        // Half the width of the wall at a height: full in the lower half, then shrinking evenly to
        // a point. With the usual 4.6 by 4 it is 2 up to y 2.3 and 1 at y 3.45.
        const auto outline = [&](float y) { return half * std::min(1.0f, (height - y) / (0.5f * height)); };
        solid.paint("B09C80", "FFF4DC", 0.06f);
        for (float y = 0.17f; y < height; y += 0.34f) {
            const float to = outline(y);
            // The square of half the opening at this height, for a round window of radius 0.95.
            // Zero or less means the row passes above or below it and runs through in one piece.
            const float hole = 0.95f * 0.95f - (y - 0.56f * height) * (y - 0.56f * height);
            const float open = hole > 0 ? std::sqrt(hole) : 0;
            const auto row = [&](float from, float end) {
                for (float x = from; end - x > 0.05f;) {
                    float length = solid.between(0.42f, 0.7f);
                    // A rest shorter than 0.2 is added to the stone before it. That avoids slivers
                    // and makes the row end exactly at its edge, which also ends the loop.
                    if (end - x - length < 0.2f) length = end - x;
                    const size_t first = solid.here();
                    solid.ball({x + length / 2, y, 0}, {length * 0.515f, 0.177f, 0.2f}, 8, 7,
                               Quaternion::euler(solid.around(2), solid.around(2), solid.around(2)));
                    solid.shade(first, stone * dimmed(Color{1, 1, 1, 1}, solid.between(0.84f, 1.06f)));
                    x += length;
                }
            };
            // Two separate runs leave the window free. A run without room, or with its end before
            // its start, lays no stones.
            if (open > 0) row(-to, -open), row(open, to);
            else row(-to, to);
        }
        solid.paint("8A6A3A", "F2CE74");
        for (int i = 0; i < 18; i++) {
            const float a = 20.0f * static_cast<float>(i);
            solid.box({std::sin(a * pi / 180) * 0.97f, 0.56f * height + std::cos(a * pi / 180) * 0.97f, -0.12f},
                      {0.18f, 0.07f, 0.16f}, Quaternion::euler(0, 0, -a));
        }
        timber({-0.95f, 0.56f * height, 0}, {0.95f, 0.56f * height, 0}, 0.04f);
        timber({0, 0.56f * height - 0.95f, 0}, {0, 0.56f * height + 0.95f, 0}, 0.04f);
        for (float side : {-1.0f, 1.0f})
            timber({side * (half + 0.22f), 0.46f * height, 0}, {0, height + 0.1f, 0}, 0.13f);
        lights.paint("FFE9A0", "FFFBE8");
        // A thin disc behind the bars, slightly smaller than the opening, so its rim is covered by
        // the ring of stones.
        lights.ball({0, 0.56f * height, 0.12f}, {0.93f, 0.93f, 0.02f}, 20);
        spot(half + 0.6f);
    }

    // ---- Far away ----

    void puffs() {
        PlaceShapes& far = into.far;
        const Color low = dark("B8CCE8"), high = light("FFFFFF");
        for (int i = 0; i < 6; i++) {
            far.paint(low, high);
            // x goes from -1 to 1 over the six balls. They are largest in the middle, 1.1 before
            // the random part, and 0.4 at both ends, and the factor width / 5 scales the whole
            // cloud.
            const float x = static_cast<float>(i) / 5 * 2 - 1, size = (1.1f - 0.7f * x * x) * far.between(0.8f, 1.15f);
            far.ball({x * width / 2, 0.3f * size, far.around(0.5f)}, Vector3{1.1f, 0.72f, 0.9f} * size * (width / 5),
                     12);
        }
    }

    void stars() { // on one side of the sky
        for (int i = 0; i < 180; i++) {
            // The power crowds the stars towards the horizon: a draw of 0.25 gives a height of 4 +
            // 42 * 0.125 = 9.25, where an even spread would give 14.5.
            const Vector3 at = aside(lights.around(66), 85, 4 + 42 * std::pow(lights.random.unit(), 1.5f));
            // The cube makes large stars rare; a draw of 0.5 still gives only 0.115.
            const float size = 0.09f + 0.2f * std::pow(lights.random.unit(), 3.0f);
            const Vector3 side = cross(at, Vector3::up()).normalized() * size, up{0, size * 1.2f, 0};
            const Color color =
                dimmed(mixed(light("C8D4FF"), tinted("FFF4DC"), lights.random.unit()), lights.between(0.7f, 1));
            lights.triangle(at - side, at + side, at + up, {0, 0, -1}, color, color);
            lights.triangle(at + side, at - side, at - up, {0, 0, -1}, color, color);
        }
    }

    void moon() { // full, with its spots; for a height of its own
        const Color color = light("FFF6DC");
        lights.paint(dimmed(color, 0.94f), color);
        lights.ball({}, {width / 2, width / 2, 0.02f}, 40);
        for (int i = 0; i < 5; i++) {
            // Slightly in front of the disc. A spot's middle is at most 0.28 * 1.414 = 0.396 of
            // the width from the centre and its size at most 0.1, together 0.496, so it can't
            // stick out over the edge at 0.5.
            const Vector3 at = aside(0, -0.1f) + Vector3{lights.around(0.28f), lights.around(0.28f), 0} * width;
            const float size = width * lights.between(0.04f, 0.1f);
            lights.paint(dimmed(color, 0.86f), dimmed(color, 0.9f));
            lights.ball(at, {size, size * 0.9f, 0.02f}, 14);
        }
    }

    void ship() { // at anchor, seen from its side
        PlaceShapes& far = into.far;
        const Color wood = dark("5A3C34"), sail = light("F0DCC0");
        const float half = width / 2, mast = height;
        far.paint(dimmed(wood, 0.6f), mixed(wood, tinted("FFD0A0"), 0.3f), 0.08f);
        // Only the side towards the camera is built. The hull is narrower and shorter at the
        // bottom than at the rail, and the rail rises towards bow and stern with the square of x.
        far.sheet(6, 18, [&](float along, float across) {
            const float x = across * 2 - 1, up = along;
            const float beam = 0.9f * std::sqrt(std::max(0.0f, 1 - std::pow(std::abs(x), 3.0f))) * (0.45f + 0.55f * up);
            return Vector3{x * half * (0.82f + 0.18f * up), -0.5f + (1.6f + 0.7f * x * x) * up, -beam};
        });
        far.sheet(1, 8, [&](float along, float across) {
            const float x = across * 2 - 1;
            return Vector3{x * half * 0.9f, 1 + 0.5f * x * x, along - 0.5f};
        });
        for (float x : {-0.42f, 0.3f}) {
            // The mast at negative x is the shorter one. At the usual height of 7 the two reach
            // 6.02 and 7.
            const float h = mast * (x < 0 ? 0.86f : 1.0f);
            far.paint(wood, mixed(wood, tinted("FFD0A0"), 0.3f));
            far.tube({{0.13f, {x * half, 0.6f, 0}}, {0.07f, {x * half, h, 0}}}, 6);
            for (int i = 0; i < 2; i++) {
                const float y = h * (i ? 0.9f : 0.56f), wide = half * (i ? 0.28f : 0.38f),
                            low = h * (i ? 0.62f : 0.27f);
                far.paint(wood, wood);
                far.tube({{0.05f, {x * half - wide, y, 0}}, {0.05f, {x * half - wide, y + 0.1f, 0}}}, 4);
                far.box({x * half, y + 0.05f, 0}, {wide * 1.1f, 0.06f, 0.06f});
                far.paint(dimmed(sail, 0.72f), sail);
                const size_t cloth = far.here();
                far.sheet(5, 6, [&](float along, float across) {
                    const float side = across * 2 - 1;
                    // The sine is zero at foot and yard, so the sail is held there and bulges
                    // towards the camera between them, less at its sides. The foot is 12 percent
                    // wider than the top.
                    return Vector3{x * half + side * wide * (1 + 0.12f * (1 - along)), std::lerp(low, y, along),
                                   -0.45f * std::sin(along * pi) * (1 - 0.4f * side * side) - 0.05f};
                });
                // Pulls the normals mostly upwards, keeping a third of their own direction, so the
                // curve shows only faintly in the light. It starts at the index taken before the
                // sheet and leaves mast and yard alone.
                for (size_t k = cloth; k < far.vertices.size(); k++) // the sun shines through
                    far.vertices[k].normal = (Vector3::up() + far.vertices[k].normal * 0.35f).normalized();
            }
            far.paint("C04A3A", "E86A4A");
            far.sheet(1, 5, [&](float along, float across) {
                // The flag starts at the top of the mast and tapers from 0.25 at the mast to 0.1
                // at its end, with a ripple along its length.
                return Vector3{x * half + 0.7f * across,
                               h + 0.25f * along * (1 - 0.6f * across) + 0.06f * std::sin(6 * across), 0};
            });
        }
    }
};

} // namespace

// Appends to into and never clears it, so many pieces can share the same meshes. A kind that isn't
// listed adds nothing.
void buildThing(PlaceMeshes& into, const PlacePiece& piece) {
    using Kind = PlacePiece::Kind;
    // The arguments are the usual height and width. A zero marks a size the builder doesn't read,
    // or, for the willow, one it picks itself; a builder that starts to use such a size needs a
    // real value here. The temporary lives until the builder has returned.
    const auto thing = [&](float height, float width) { return Thing(into, piece, height, width); };
    switch (piece.kind) {
        case Kind::Monolith: return thing(3, 0.95f).monolith();
        case Kind::Cliff: return thing(6, 5).cliff();
        case Kind::Well: return thing(0, 0).well();
        case Kind::Oven: return thing(0, 3).oven();
        case Kind::House: return thing(2.6f, 5).house();
        case Kind::Lantern: return thing(2.1f, 0).lantern();
        case Kind::PaperLight: return thing(0, 0).paperLight();
        case Kind::Willow: return thing(0, 0).willow();
        case Kind::Boat: return thing(0, 2.6f).boat();
        case Kind::Jetty: return thing(5, 1.3f).jetty();
        case Kind::Fence: return thing(0, 4).fence();
        case Kind::Table: return thing(0, 1.7f).table();
        case Kind::Cart: return thing(0, 0).cart();
        case Kind::Bed: return thing(0, 3.2f).bed();
        case Kind::Gable: return thing(4.6f, 4).gable();
        case Kind::Cloud: return thing(0, 5).puffs();
        case Kind::Hedge: return thing(0, 5).hedge();
        case Kind::Stars: return thing(0, 0).stars();
        case Kind::Moon: return thing(0, 8).moon();
        case Kind::Ship: return thing(7, 8).ship();
        default: return;
    }
}

} // namespace game

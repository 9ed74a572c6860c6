/*
 * Builds a house, a well, an oven, a gable wall, a fence and a clothes line out of balls, boxes,
 * tubes, beams and triangles. The table at the end pairs names with member functions, which append
 * their shapes to the meshes `solid`, `leaves` and `lights`, sized by the piece's `width` and
 * `height` where they use them. Paint is shared state: a `paint` call holds for the shapes that
 * follow on the same mesh, so the order of calls matters, and the helpers `roof` and `window`
 * leave `solid` with their own colours. The front of a piece faces -z, and y grows upwards from
 * the ground.
 */
#include <algorithm>
#include <cmath>

#include "client/places/PieceBuilder.h"

namespace game {
namespace {

struct Houses : PieceBuilder {
    // Lays `count` stones along the arc from `from` to `to` (degrees), one in the middle of each
    // equal share. It keeps the paint that the caller has set on `solid`; a count of 0 adds
    // nothing.
    void hewnRing(float radius, float y, float high, int count, float from = 0, float to = 360) {
        for (int i = 0; i < count; i++) {
            const float angle = std::lerp(from, to, (static_cast<float>(i) + 0.5f) / static_cast<float>(count));
            // Half the length of a stone: the arc 2 * pi * radius * (to - from) / 360, shared
            // among the stones and halved. A full ring of radius 0.82 with 11 stones gives 0.234.
            // The factors 1.04 and 0.52 below make a stone slightly larger than its share, so that
            // neighbours overlap.
            const float half = radius * pi * (to - from) / 360 / static_cast<float>(count);
            // Remembers where this stone starts, so that the random shade falls on it alone and
            // not on earlier shapes.
            const size_t first = solid.here();
            solid.ball(aside(angle, radius, y), {half * 1.04f, high * 0.52f, 0.17f}, 8, 6,
                       Quaternion::euler(solid.around(2), angle, solid.around(2)));
            solid.shade(first, dimmed(Color{1, 1, 1, 1}, solid.between(0.84f, 1.08f)));
        }
    }

    // Adds a roof whose ridge runs along x. `eaves` is the height of its lower edges, `rise` the height from there to
    // the ridge, `deep` half of the roof's depth. Only the front has tiles.
    void roof(float wide, float eaves, float deep, float rise, Color low, Color high) {
        // Tiles measure about 0.3 by 0.34. The well's roof (2.2 wide, 0.85 deep, rise 0.75) has a
        // slope 1.13 long and gets 3 rows and 6 columns.
        const int rows = std::max(3, static_cast<int>(std::hypot(deep, rise) / 0.3f));
        const int columns = std::max(4, static_cast<int>(wide / 0.34f));
        // `up` climbs the front slope by one row, from the eaves at z = -deep to the ridge at z =
        // 0; `out` is perpendicular to it and points away from the roof.
        const Vector3 up = Vector3{0, rise, deep} / static_cast<float>(rows);
        const Vector3 out = Vector3{0, deep, -rise}.normalized();
        const Vector3 side{wide / static_cast<float>(columns) / 2, 0, 0};
        for (int row = 0; row < rows; row++)
            for (int column = 0; column <= columns; column++) {
                const float x =
                    (static_cast<float>(column) + (row % 2 ? 0.5f : 0.0f)) / static_cast<float>(columns) - 0.5f;
                // Odd rows are shifted by half a tile, which would put their last tile beyond the
                // roof's end, so it is dropped. Even rows keep columns + 1 tiles; the 0.01 stops
                // rounding from dropping their last one.
                if (x * wide > wide / 2 + 0.01f) continue;
                const Vector3 foot = Vector3{x * wide, eaves, -deep} + up * static_cast<float>(row) +
                                     out * leaves.between(0.05f, 0.075f);
                const Vector3 normal = (out + Vector3{leaves.around(0.12f), leaves.around(0.1f), 0}).normalized();
                const float bright = leaves.between(0.84f, 1.12f);
                const Color color =
                    dimmed(mixed(low, high, static_cast<float>(row) / static_cast<float>(rows)), bright);
                // `foot` is the tile's pointed tip. The head reaches 1.25 rows up, under the tips
                // of the next row: it sinks to between -0.01 and 0.015 off the slope, while those
                // tips stand out by at least 0.05.
                const Vector3 corner = foot + up * 0.28f, head = foot + up * 1.25f - out * 0.06f, left = side * 0.97f;
                leaves.triangle(corner - left, corner + left, head + left, normal, color, dimmed(color, 0.8f));
                leaves.triangle(corner - left, head - left, head + left, normal, color, dimmed(color, 0.8f));
                leaves.triangle(corner - left, corner + left, foot, normal, color, dimmed(color, 1.12f));
                const Color edge = dimmed(color, 0.5f); // the front edge of the tile
                leaves.triangle(corner - left, foot, foot - out * 0.06f, Vector3{0, -0.5f, -1}, edge, edge);
                leaves.triangle(corner + left, foot, foot - out * 0.06f, Vector3{0, -0.5f, -1}, edge, edge);
            }
        const Color shade = dimmed(low, 0.55f); // colour of the roof's underside, back and end walls
        const Vector3 left{-wide / 2, eaves, -deep}, right{wide / 2, eaves, -deep}, ridge{wide / 2, eaves + rise, 0};
        const Vector3 begin{-wide / 2, eaves + rise, 0}, far{0, 0, 2 * deep};
        // The first pass backs the tiles with a plain front slope. The second moves only the lower
        // edge by 2 * deep, to z = +deep, and keeps the ridge, which gives the back.
        for (const Vector3& away : {Vector3{}, far}) {
            leaves.triangle(left + away, right + away, ridge, away.z > 0 ? -out : out, shade, shade);
            leaves.triangle(left + away, begin, ridge, away.z > 0 ? -out : out, shade, shade);
        }
        for (float end : {-0.46f, 0.46f}) { // the walls below both ends of the ridge
            const Vector3 at{end * wide, eaves, 0};
            leaves.triangle(at - Vector3{0, 0, deep}, at + Vector3{0, 0, deep}, at + Vector3{0, rise, 0},
                            {end > 0 ? 1.0f : -1.0f, 0, 0}, shade, high);
        }
        // These colours stay on `solid` after the return, so a caller that goes on building must
        // paint again, as `house` does for its chimney.
        solid.paint(dimmed(low, 0.8f), high);
        beam({-wide / 2 - 0.05f, eaves + rise + 0.04f, 0}, {wide / 2 + 0.05f, eaves + rise + 0.04f, 0}, 0.08f);
    }

    // `half` and `high` are half sizes around the centre. The frame and bars sit 0.03 nearer to
    // the front than the pane, which would otherwise swallow the thin bars.
    void window(float x, float y, float z, float half, float high, Color glow) {
        shine({x, y, z}, {half, high, 0.03f}, glow);
        solid.paint("4A2E20", "7A5236");
        for (float side : {-1.0f, 1.0f}) {
            beam({x + side * half, y - high, z - 0.03f}, {x + side * half, y + high, z - 0.03f}, 0.045f);
            beam({x - half, y + side * high, z - 0.03f}, {x + half, y + side * high, z - 0.03f}, 0.045f);
        }
        beam({x, y - high, z - 0.03f}, {x, y + high, z - 0.03f}, 0.022f);
        beam({x - half, y, z - 0.03f}, {x + half, y, z - 0.03f}, 0.022f);
    }

    void house() { // a house of timber and plaster on a stone base, with a door and lit windows
        const Color plaster = light("EAD6B4"), tiles = dark("9A4A3A"), glow = tinted("FFD27A");
        const float half = width / 2, deep = 1.6f, eaves = height, foot = 0.55f;
        solid.paint(dimmed(plaster, 0.72f), plaster, 0.04f);
        solid.box({0, eaves / 2, 0}, {half, eaves / 2, deep});
        solid.paint("5E5660", "A89C98", 0.14f);
        for (int i = 0; i < static_cast<int>(width / 0.55f); i++)
            for (int row = 0; row < 2; row++) {
                const float x = -half + 0.28f + 0.55f * static_cast<float>(i) + (row ? 0.12f : -0.06f);
                solid.ball({x, 0.14f + 0.27f * static_cast<float>(row), -deep}, {0.29f, 0.145f, 0.13f}, 8, 6,
                           Quaternion::euler(0, solid.around(3), solid.around(2)));
            }
        const float front = -deep - 0.02f;
        solid.paint("402A20", "70482E", 0.1f);
        for (float y : {foot + 0.04f, eaves - 0.08f}) beam({-half, y, front}, {half, y, front}, 0.075f);
        const bool isTall = eaves > 3.4f;
        if (isTall) beam({-half, eaves * 0.55f, front}, {half, eaves * 0.55f, front}, 0.085f);
        // A width of 5 gives 4 fields of 1.25 between 5 posts. The door then takes field 2, the
        // third, with its middle at x = 0.625.
        const int fields = std::max(2, static_cast<int>(width / 1.25f));
        for (int i = 0; i <= fields; i++) {
            const float x = std::lerp(-half, half, static_cast<float>(i) / static_cast<float>(fields));
            beam({x, foot, front}, {x, eaves, front}, 0.075f);
        }
        const float each = width / static_cast<float>(fields);
        const int door = fields / 2;
        for (int floor = 0; floor < (isTall ? 2 : 1); floor++)
            for (int i = 0; i < fields; i++) {
                const float x = -half + each * (static_cast<float>(i) + 0.5f);
                // With eaves at 4 the house is tall: the ground floor spans 0.55 to 2.2 and the
                // upper floor 2.2 to 4. With eaves at 3 the only floor spans 0.55 to 3.
                const float low = floor ? eaves * 0.55f : foot, high = isTall && !floor ? eaves * 0.55f : eaves;
                if (!floor && i == door) continue;
                // The seed decides which fields get crossed timbers, and adding `floor` moves the
                // pattern by one field upstairs. With seed 0 and 4 fields, crosses fill fields 0
                // and 3 below and field 2 above.
                if ((i + floor + piece.seed) % 3 == 0) {
                    // Painted again for each cross, because a window in an earlier field leaves
                    // its frame colours on `solid`.
                    solid.paint("402A20", "70482E", 0.1f);
                    beam({x - each / 2, low, front}, {x + each / 2, high, front}, 0.055f);
                    beam({x + each / 2, low, front}, {x - each / 2, high, front}, 0.05f);
                } else {
                    window(x, (low + high) / 2, front - 0.02f, 0.27f, 0.33f, glow);
                }
            }
        const float x = -half + each * (static_cast<float>(door) + 0.5f);
        solid.paint("3A2018", "8A5232", 0.1f);
        solid.box({x, 0.85f, front - 0.06f}, {0.42f, 0.85f, 0.06f});
        solid.ball({x, 1.7f, front - 0.06f}, {0.42f, 0.24f, 0.06f}, 12);
        solid.paint("8E8480", "C4B8AC");
        solid.box({x, 0.04f, front - 0.35f}, {0.62f, 0.07f, 0.35f});
        // The roof juts out by 0.35 at the sides and 0.5 at front and back. Its rise changes at a
        // width of 5.2: 5 gives 1.5, 6 gives 1.9.
        roof(width + 0.7f, eaves - 0.1f, deep + 0.5f, 0.5f * width > 2.6f ? 1.9f : 1.5f, dimmed(tiles, 0.75f),
             mixed(tiles, tinted("FFD0A0"), 0.25f));
        solid.paint("5E5660", "A89C98", 0.1f);
        // Chimney and cap end 2.59 above the eaves, clear of the ridge, which is at most 1.8 above
        // them.
        solid.box({half * 0.55f, eaves + 1.3f, 0.3f}, {0.28f, 1.2f, 0.28f});
        solid.box({half * 0.55f, eaves + 2.5f, 0.3f}, {0.35f, 0.09f, 0.35f});
        spot(half + 1);
    }

    void well() { // a well with a roof, a beam and a bucket
        solid.paint(dark("5E6670"), light("B4BCC0"), 0.08f);
        // A stone takes 360 / 11 = 32.7 degrees, so turning the middle row by 16 puts its joints
        // over the middles of the stones below.
        for (int row = 0; row < 3; row++)
            hewnRing(0.82f, 0.15f + 0.3f * static_cast<float>(row), 0.3f, 11, row % 2 ? 16.0f : 0.0f,
                     row % 2 ? 376.0f : 360.0f);
        shine({0, 0.62f, 0}, {0.6f, 0.02f, 0.6f}, tinted("6CE4F4"));
        solid.paint("4A3226", "8E6644", 0.1f);
        for (float x : {-0.86f, 0.86f}) beam({x, 0, 0}, {x, 2.3f, 0}, 0.08f);
        beam({-1, 1.75f, 0}, {1, 1.75f, 0}, 0.07f);
        beam({0.1f, 1.75f, 0}, {0.1f, 1.25f, 0}, 0.012f);
        solid.tube({{0.13f, {0.1f, 0.98f, 0}}, {0.17f, {0.1f, 1.25f, 0}}}, 10);
        roof(2.2f, 2.15f, 0.85f, 0.75f, tinted("3E5E78"), tinted("7CA8BC"));
        spot(1.4f);
    }

    void oven() { // a dome of stones with embers in its opening
        const Color stone = dark("54404A"), bright = light("B48A78");
        const float radius = width / 2;
        // A dark core, a little smaller than the dome, shows through the opening and between the
        // stones.
        solid.paint("1A0C0C", "2A1210");
        solid.ball({0, 0.2f, 0}, {radius * 0.92f, radius * 1.0f, radius * 0.92f}, 16);
        solid.paint(stone, bright, 0.06f);
        const int rows = 8;
        for (int row = 0; row < rows; row++) {
            // The rows climb in equal angles from 5.1 to 76.9 degrees, with cosine for the ring's
            // radius and sine for its height. They stop before 90, where a ring would shrink to
            // nothing.
            const float up = (static_cast<float>(row) + 0.5f) / static_cast<float>(rows) * 82 * pi / 180;
            const float out = radius * std::cos(up), y = 0.2f + radius * 1.08f * std::sin(up);
            const float open = row < 4 ? (row == 3 ? 22.0f : 33.0f) : 0; // half the width of the opening, in degrees
            // The gap lies around 180 degrees, the side facing -z. With a radius of 1.5 the lowest
            // ring has 13 stones; the topmost would have 3 and is raised to 4.
            hewnRing(out, y, radius * 0.215f, std::max(4, static_cast<int>(out * 9)), -180 + open, 180 - open);
        }
        for (int i = 0; i < 9; i++) { // the arch around the oven's opening
            // The angles run from -88.9 to 88.9 in steps of 22.2, with the fifth block at 0, the
            // top of the arch.
            const float a = (static_cast<float>(i) + 0.5f) / 9 * 200 - 100;
            solid.box({std::sin(a * pi / 180) * 0.66f * radius,
                       0.22f * radius + std::cos(a * pi / 180) * 0.66f * radius, -0.94f * radius},
                      {0.13f * radius, 0.12f * radius, 0.2f * radius}, Quaternion::euler(0, 0, -a));
        }
        solid.tube({{0.3f * radius, {0, radius * 1.1f, 0}}, {0.24f * radius, {0, radius * 1.9f, 0}}}, 8, true);
        solid.tube({{0.32f * radius, {0, radius * 1.86f, 0}}, {0.32f * radius, {0, radius * 2.0f, 0}}}, 8, true);
        lights.paint("FF5A14", "FFD060", 0.3f);
        lights.ball({0, 0.1f * radius, -0.72f * radius}, {0.5f * radius, 0.34f * radius, 0.24f * radius}, 12, 2, {},
                    true);
        lights.paint("C03408", "FF9A30", 0.2f);
        lights.ball({0, 0.3f * radius, -0.55f * radius}, {0.56f * radius, 0.52f * radius, 0.2f * radius}, 12);
        spot(1.3f * radius + 0.6f);
    }

    void gable() { // the end wall of an attic, with daylight behind its round window
        const Color stone = light("F0E2C4");
        const float half = width / 2;
        // Half the wall's width at height `y`: full up to the middle, then shrinking evenly to 0
        // at the top. At three quarters of the height it is half of `half`.
        const auto outline = [&](float y) { return half * std::min(1.0f, (height - y) / (0.5f * height)); };
        solid.paint("B09C80", "FFF4DC", 0.06f);
        for (float y = 0.17f; y < height; y += 0.34f) {
            const float to = outline(y);
            // Pythagoras for a round hole of radius 0.95; the result is negative for rows that
            // miss it. With height 4 its centre is at 2.24: the row at 0.17 stays closed, the one
            // at 2.21 opens by about 0.95 to both sides.
            const float hole = 0.95f * 0.95f - (y - 0.56f * height) * (y - 0.56f * height);
            const float open = hole > 0 ? std::sqrt(hole) : 0;
            const auto row = [&](float from, float end) {
                for (float x = from; end - x > 0.05f;) {
                    float length = solid.between(0.42f, 0.7f);
                    // A remainder under 0.2 is added to this stone, and a stone too long for the
                    // row is cut to fit. With 0.8 left, a length of 0.65 becomes 0.8.
                    if (end - x - length < 0.2f) length = end - x;
                    const size_t first = solid.here();
                    solid.ball({x + length / 2, y, 0}, {length * 0.515f, 0.177f, 0.2f}, 8, 7,
                               Quaternion::euler(solid.around(2), solid.around(2), solid.around(2)));
                    solid.shade(first, stone * dimmed(Color{1, 1, 1, 1}, solid.between(0.84f, 1.06f)));
                    x += length;
                }
            };
            if (open > 0) row(-to, -open), row(open, to);
            else row(-to, to);
        }
        solid.paint("8A6A3A", "F2CE74");
        // A block's share of the circle is 0.339 and its length 0.36, so the blocks overlap and
        // close the ring.
        for (int i = 0; i < 18; i++) {
            const float a = 20.0f * static_cast<float>(i);
            solid.box({std::sin(a * pi / 180) * 0.97f, 0.56f * height + std::cos(a * pi / 180) * 0.97f, -0.12f},
                      {0.18f, 0.07f, 0.16f}, Quaternion::euler(0, 0, -a));
        }
        beam({-0.95f, 0.56f * height, 0}, {0.95f, 0.56f * height, 0}, 0.04f);
        beam({0, 0.56f * height - 0.95f, 0}, {0, 0.56f * height + 0.95f, 0}, 0.04f);
        for (float side : {-1.0f, 1.0f}) beam({side * (half + 0.22f), 0.46f * height, 0}, {0, height + 0.1f, 0}, 0.13f);
        lights.paint("FFE9A0", "FFFBE8");
        lights.ball({0, 0.56f * height, 0.12f}, {0.93f, 0.93f, 0.02f}, 20);
        spot(half + 0.6f);
    }

    void fence() { // a fence along x
        solid.paint(dark("5A3E2C"), light("A87C54"), 0.14f);
        // At least one section, which also keeps the divisions below from dividing by 0. A width
        // of 4 gives 4 sections and 5 posts.
        const int posts = std::max(1, static_cast<int>(std::lround(width / 1.1f)));
        for (int i = 0; i <= posts; i++) {
            const float x = width * (static_cast<float>(i) / static_cast<float>(posts) - 0.5f);
            beam({x, -0.2f, 0}, {x + solid.around(0.04f), 0.92f + solid.around(0.05f), solid.around(0.03f)}, 0.06f);
            if (i == posts) continue;
            // Rails run 0.1 past both posts, so that neighbouring sections overlap although their
            // heights differ slightly.
            for (float y : {0.38f, 0.72f})
                beam({x - 0.1f, y + solid.around(0.05f), -0.06f},
                     {x + width / static_cast<float>(posts) + 0.1f, y + solid.around(0.05f), -0.06f}, 0.04f);
        }
    }

    void laundry() { // a clothes line between two posts, along x
        const float half = width / 2, h = height;
        solid.paint("5A3C28", "9A7048", 0.1f);
        for (float side : {-1.0f, 1.0f}) {
            solid.tube({{0.05f, {side * half, -0.1f, 0}}, {0.04f, {side * half, h + 0.1f, 0}}}, 8);
            solid.branch({{0.03f, {side * half, h, -0.25f}}, {0.03f, {side * half, h, 0.25f}}}, 6);
        }
        // A parabola with no sag at the posts and 0.22 in the middle. Rope and cloths both take
        // their height from it, which keeps them together.
        auto line = [&](float x) { return h - 0.22f * (1 - x * x / (half * half)); };
        solid.paint("C8B48A", "E0D0A8");
        std::vector<Ring> rope;
        for (int i = 0; i <= 10; i++) {
            const float x = (static_cast<float>(i) / 5 - 1) * half;
            rope.push_back({0.012f, {x, line(x), 0}});
        }
        solid.branch(rope, 5);
        const char* const cloths[] = {"F4EEE0", "C8505A", "F0D8A0", "6E9ABE", "F4EEE0", "8ABE8E", "E8A0A8"};
        float x = -half + 0.25f;
        for (size_t i = 0; x < half - 0.5f; i++) {
            const float w = solid.between(0.4f, 0.75f), tall = solid.between(0.5f, 1.05f), start = solid.between(0, 6);
            const Color cloth = tinted(cloths[i % std::size(cloths)]);
            leaves.paint(dimmed(cloth, 0.8f), cloth);
            leaves.sheet(5, 8, [&](float along, float across) { // `along`: 0 at the hem, 1 at the line
                // `down` is 0 at the line, so sway, folds and backward lean vanish there and the
                // cloth stays attached; they grow towards the hem. `start` gives each cloth its
                // own phase.
                const float down = 1 - along, at = x + w * across;
                return Vector3{at + 0.05f * down * std::sin(start), line(at) - tall * down,
                               0.07f * down * std::sin(9 * across + start + 2 * down) + 0.12f * down * down};
            });
            x += w + 0.1f;
        }
    }
};

// `oven` and `fence` do not read `height` and have 0 as their first number; `well` has fixed sizes
// and gives no numbers.
const PieceKinds kinds{
    {"House", &Houses::house, 2.6f, 5}, {"Well", &Houses::well},         {"Oven", &Houses::oven, 0, 3},
    {"Gable", &Houses::gable, 4.6f, 4}, {"Fence", &Houses::fence, 0, 4}, {"Laundry", &Houses::laundry, 2.1f, 4},
};

} // namespace
} // namespace game

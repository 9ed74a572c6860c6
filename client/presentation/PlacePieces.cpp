/*
 * Turns a PlacePiece into triangles in the meshes of a PlaceMeshes. build() hands the piece to a
 * Builder, whose all() seeds the random numbers and then goes through the copies. For each copy it
 * picks a spot, notes where the meshes end, lets one() shape the kind around 0,0,0 and moves just
 * the new vertices to the spot. Grass, flowers and shafts skip that move and are written at their
 * final place. Shapes draw their random numbers in a fixed order, so an added or moved draw
 * changes the look of pieces that are already placed.
 */
#include "client/presentation/PlacePieces.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Object.h"

namespace game {

static constexpr float pi = std::numbers::pi_v<float>;

// ---- For all kinds ----

Vector3 aside(float degrees, float far, float up) {
    // 0 degrees points along +z and 90 along +x, so aside(90, 2, 1) is 2,1,0.
    return {std::sin(degrees * pi / 180) * far, up, std::cos(degrees * pi / 180) * far};
}

PieceColors colorsOf(const PlacePiece& piece, const char* dark, const char* light) {
    // Each colour falls back by itself, so a piece may set only one of the two. Alpha decides, so
    // a colour given without alpha counts as not set.
    return {piece.dark.a > 0 ? piece.dark : tinted(dark), piece.light.a > 0 ? piece.light : tinted(light)};
}

PieceColors stoneOf(SOIL soil, const PlacePiece& piece) {
    return isIndoors(soil) ? colorsOf(piece, "6A6070", "A89A98") : colorsOf(piece, "7C6E74", "D8C6AC");
}

void hewn(PlaceShapes& into, PieceColors colors, Vector3 at, Vector3 half, Quaternion turn, float bright) {
    // Remembers where the mesh ends, so that dent() and lay() work on this block alone and leave
    // what was built before it as it is.
    const size_t from = into.here();
    into.paint(dimmed(colors.dark, bright), dimmed(colors.light, bright), 0.08f);
    into.ball({}, half, 8, 7);
    into.dent(from, 0.035f, 3);
    into.lay(from, at, turn, Vector3::one());
}

namespace {

using Colors = PieceColors;
using Ring = PlaceShapes::Ring;

// A piece is built around 0,0,0 and moved to its place afterwards, in all meshes alike.
struct Builder {
    PlaceMeshes& into;
    const PlacePiece& piece;
    // These are initialised from `into`, so it has to stay declared above them. The meshes for
    // water, lights, grass and shafts are reached through `into` itself.
    PlaceShapes &solid = into.solid, &leaves = into.leaves, &far = into.far;

    // ---- Plants ----

    // Diamonds around a ball. They take the light of the whole crown.
    void leavesAround(Vector3 heart, Vector3 at, float radius, int count, float size, float height, Colors colors) {
        // `at` and `radius` describe one ball, while `heart` and `height` describe the whole
        // crown. Places come from the ball, light and colour from the crown, so neighbouring balls
        // blend into one.
        for (int i = 0; i < count; i++) {
            const Vector3 out = Vector3{leaves.around(1), leaves.between(-0.8f, 1), leaves.around(1)}.normalized();
            const Vector3 place = at + out * (radius * leaves.between(0.94f, 1.18f));
            const float half = size * leaves.between(0.6f, 1), length = size * leaves.between(1.1f, 1.7f);
            const Vector3 side = cross(out, Vector3{leaves.around(1), 1, leaves.around(1)}).normalized();
            // `side` is at right angles to `out`, and so is the cross product here. A leaf
            // therefore lies mostly flat on the ball, and the random part of `out` lifts its tip a
            // little.
            const Vector3 along = (cross(side, out) + out * leaves.between(-0.1f, 0.5f)).normalized();
            const Vector3 normal = ((place - heart).normalized() + out * 0.6f + Vector3{0, 0.25f, 0}).normalized();
            // The share of the light colour grows with height above the heart: 0.5 level with it,
            // 0.75 at half of `height` above and 1 at the full `height`, before the random part.
            const Color color =
                mixed(colors.dark, colors.light, 0.5f + 0.5f * (place.y - heart.y) / height + leaves.around(0.25f));
            const Vector3 root = place - along * length, tip = place + along * length;
            leaves.triangle(root, place - side * half, place + side * half, normal, color, color);
            // Both halves list their corners in the same turning direction, facing along `out`.
            // Swapping two corners in one of them would make it face the other way.
            leaves.triangle(place + side * half, place - side * half, tip, normal, color, dimmed(color, 1.08f));
        }
    }

    void crownBall(Vector3 at, float radius, Colors colors) {
        const size_t from = solid.here();
        // The core is darker than the leaves around it, so gaps between them look like depth. The
        // dent below grows with the radius, so small and large balls are equally uneven.
        solid.paint(mixed(colors.dark, tinted("102018"), 0.25f), mixed(colors.dark, colors.light, 0.45f), 0.16f);
        solid.ball(at, Vector3{1, 0.82f, 1} * radius, 14);
        solid.dent(from, 0.35f * radius, 2.2f);
    }

    void tree() {
        const float h = piece.height > 0 ? piece.height : solid.between(4.6f, 6.2f);
        const Colors colors = colorsOf(piece, "2F5E3A", "B6CF5A");
        // The trunk ends at 0.62 h and the crown's heart lies 0.18 h higher, at 0.8 h. With h=5
        // that is 3.1 and 4 metres. The height is a guide, not a limit: an outer ball can reach
        // 0.8 h + 0.22 h + 0.82 * 0.2 h, about 1.18 h, even before it is dented.
        const Vector3 top{solid.around(0.2f), 0.62f * h, solid.around(0.2f)};
        solid.paint("4A3428", "86664A", 0.2f);
        // The trunk starts 0.2 below the ground, so it still stands in it where the ground falls
        // away. The small sideways shift of `top` makes it lean, and the branches and the crown
        // follow, as they are placed from `top`.
        solid.tube({{0.34f, {0, -0.2f, 0}}, {0.24f, {0, 0.15f, 0}}, {0.17f, top * 0.5f}, {0.11f, top}}, 9);
        for (int i = 0; i < 4; i++) {
            const float way = 92.0f * static_cast<float>(i) + solid.between(0, 34);
            solid.tube({{0.12f, {0, 0.22f, 0}}, {0.09f, aside(way, 0.32f, 0.05f)}, {0.01f, aside(way, 0.62f, -0.05f)}},
                       6);
        }
        for (int i = 0; i < 3; i++) {
            const float way = 120.0f * static_cast<float>(i) + solid.around(50);
            solid.tube({{0.08f, top * 0.72f},
                        {0.06f, top * 0.9f + aside(way, 0.4f, 0.1f)},
                        {0.02f, top + aside(way, 0.8f, 0.5f)}},
                       6);
        }
        const Vector3 heart = top + Vector3{0, 0.18f * h, 0};
        // `heart` stays the same for all eight balls, which is what lets leavesAround() light them
        // as one crown.
        auto ball = [&](Vector3 at, float radius) {
            crownBall(at, radius, colors);
            leavesAround(heart, at, radius, 110, 0.12f, 0.3f * h, colors);
        };
        ball(heart, 0.26f * h);
        for (int i = 0; i < 7; i++)
            ball(heart + aside(52.0f * static_cast<float>(i) + solid.between(0, 29), 0.24f * h,
                               solid.between(-0.1f, 0.22f) * h),
                 solid.between(0.13f, 0.2f) * h);
        // The reach in metres for a copy of size 1. The place stays empty here, because all()
        // fills it in and scales the reach.
        into.spots.push_back({{}, 1.7f});
    }

    // Keeps the crown height, the main ball and the default colours of tree(), so that both kinds
    // fit together, but has four balls and no leaves. In tree(), eight balls with 110 leaves of
    // two triangles make 1760 triangles for leaves alone.
    void farTree() {
        const float h = piece.height > 0 ? piece.height : far.between(4.6f, 6.2f);
        const Colors colors = colorsOf(piece, "2F5E3A", "B6CF5A");
        far.paint("4A3428", "7A5C44");
        far.tube({{0.3f, {0, -0.4f, 0}}, {0.13f, {0, 0.6f * h, 0}}}, 6);
        auto ball = [&](Vector3 at, float radius) {
            // Taken anew for each ball. With one start for the whole crown, the first balls would
            // be dented again with every later one.
            const size_t from = far.here();
            far.paint(colors.dark, mixed(colors.dark, colors.light, 0.6f), 0.25f);
            far.ball(at, Vector3{1, 0.82f, 1} * radius, 8);
            far.dent(from, 0.4f * radius, 2.2f);
        };
        ball({0, 0.8f * h, 0}, 0.26f * h);
        for (int i = 0; i < 3; i++)
            ball(aside(120.0f * static_cast<float>(i) + far.around(30), 0.22f * h, far.between(0.68f, 0.9f) * h),
                 far.between(0.15f, 0.2f) * h);
    }

    void fir() {
        const float h = piece.height > 0 ? piece.height : far.between(5, 7);
        const Colors colors = colorsOf(piece, "23493C", "6E9A56");
        far.paint("3A2A22", "6E5440");
        far.tube({{0.2f, {0, -0.2f, 0}}, {0.13f, {0, 0.3f * h, 0}}}, 8);
        const float start = far.between(0, 6);
        // Five cones, one above the other, each narrower and lighter than the one below. With h=6
        // the lowest has a rim of about 1.56 metres and the highest one of about 0.59; the last
        // tip ends at 1.02 h, or 6.12.
        for (int i = 0; i < 5; i++) {
            const float f = static_cast<float>(i) / 5;
            far.paint(colors.dark, mixed(colors.dark, colors.light, 0.4f + 0.6f * f), 0.12f);
            far.sheet(4, 36, [&](float t, float across) {
                // Nine points around the rim, which fade towards the tip and are shifted from cone
                // to cone. The 9 has to stay a whole number, or the edges at across=0 and across=1
                // would not meet.
                const float a = across * 2 * pi,
                            jag = 1 + 0.16f * std::cos(9 * a + start + static_cast<float>(i)) * (1 - t);
                const float radius = 0.26f * h * (1 - 0.78f * f) * (1 - t) * jag;
                // t=0 is the rim and t=1 the tip. The squared term pulls the rim down, and the
                // last one lets the points hang lower than the notches between them.
                return Vector3{std::sin(a) * radius,
                               h * (0.16f + 0.7f * f + 0.3f * t - 0.08f * (1 - t) * (1 - t) - 0.05f * (jag - 1)),
                               std::cos(a) * radius};
            });
        }
    }

    void bush() {
        const Colors colors = colorsOf(piece, "2F5E3A", "B6CF5A");
        struct {
            float radius;
            Vector3 at;
        } balls[] = {{0.42f, {0, 0.35f, 0}},
                     {0.3f, {0.4f, 0.25f, 0.1f}},
                     {0.3f, {-0.38f, 0.22f, 0}},
                     {0.28f, {0.1f, 0.2f, -0.3f}}};
        // The balls have fixed places; copies differ by their dents and leaves, and by the turn
        // and size from all().
        for (auto& [radius, at] : balls) {
            const size_t from = solid.here();
            solid.paint(mixed(colors.dark, tinted("102018"), 0.25f), mixed(colors.dark, colors.light, 0.35f), 0.16f);
            solid.ball(at, Vector3{1, 0.85f, 1} * radius, 12);
            solid.dent(from, 0.08f, 4);
            leavesAround({0, 0.1f, 0}, at, radius, 46, 0.07f, 0.5f, colors);
        }
        into.spots.push_back({{}, 0.9f});
    }

    void mushroom() {
        solid.paint("CDB99A", "F5EBD6");
        solid.tube({{0.05f, {0, -0.02f, 0}}, {0.035f, {0, 0.16f, 0}}}, 8);
        // Only `light` counts here: it colours the cap, whose shaded side is derived from it. The
        // stem and the dots keep their colours.
        const Color cap = piece.light.a > 0 ? piece.light : tinted("D9503C");
        solid.paint(cap * Color{0.6f, 0.5f, 0.6f, 1}, cap);
        solid.ball({0, 0.19f, 0}, {0.13f, 0.08f, 0.13f}, 12);
        solid.paint("FFF6E4", "FFF6E4");
        for (int i = 0; i < 5; i++)
            solid.ball(aside(72.0f * static_cast<float>(i), 0.08f, 0.245f), Vector3::one() * 0.018f, 6);
    }

    // ---- Stone ----

    Colors stone() const { return stoneOf(into.soil, piece); }
    void hewn(Vector3 at, Vector3 half, Quaternion turn, float bright) { // a block with worn edges
        game::hewn(solid, stone(), at, half, turn, bright);
    }

    void rock() {
        // Has default colours of its own instead of stone(), so a rock looks the same indoors and
        // outdoors.
        const Colors colors = colorsOf(piece, "5E6660", "B9B8A0");
        const size_t from = solid.here();
        solid.paint(colors.dark, colors.light, 0.1f);
        const float start = solid.between(0, 360);
        solid.ball({0, 0.25f, 0}, {0.5f, 0.42f, 0.45f}, 10, 2.8f,
                   Quaternion::euler(solid.around(12), start, solid.around(12)), true);
        solid.dent(from, 0.3f, 2.7f);
        into.spots.push_back({{}, 1.1f});
    }

    void rubble() { // a fallen block
        const float up = solid.between(0.07f, 0.21f);
        // The middle lies at 0.7 of the half height, so the block is partly sunk. With up=0.2 the
        // middle is at 0.14 and the underside at -0.06, before the tilt.
        hewn({0, up * 0.7f, 0}, Vector3{1.4f, 1, 1} * up,
             Quaternion::euler(solid.around(20), solid.around(180), solid.around(20)), 1);
        into.spots.push_back({{}, 0.6f});
    }

    void wall() { // along x, with a ragged top
        const float wide = piece.width > 0 ? piece.width : 3, high = piece.height > 0 ? piece.height : 2;
        const bool ragged = !isIndoors(into.soil);
        // The size of a block; a row is 0.72 of it high, so about 0.3 metres outdoors and 0.36
        // indoors.
        const float b = ragged ? 0.42f : 0.5f;
        if (!ragged) { // nothing shines through the joints
            const Color joint = dimmed(stone().dark, 0.4f);
            // A row is laid if its middle lies below `high`, hence the rounding. With high=2 that
            // is 2 / 0.36 = 5.56, so 6 rows or 2.16 metres, and the joint's box ends at 2.04,
            // hidden behind the top row.
            const float top = std::floor(high / (0.72f * b) + 0.5f) * 0.72f * b - 0.12f; // of the rows below
            solid.paint(joint, joint);
            solid.box({0, top / 2, 0}, {wide / 2 - 0.06f, top / 2, 0.1f});
        }
        for (int row = 0; static_cast<float>(row) * 0.72f * b < high; row++) {
            const float y = (static_cast<float>(row) + 0.5f) * 0.72f * b;
            // Odd rows begin 0.6 of a block further left, so that joints do not stand above each
            // other.
            for (float x = -wide / 2 - (row % 2 ? 0.6f * b : 0); x < wide / 2;) {
                const float length = b * solid.between(0.95f, 1.7f), middle = x + length / 2;
                // Has to come before the `continue` below, or the loop would not move on past a
                // block that is left out.
                x += length;
                // The outline swings between 0.1 and 1 of `high`, so a ragged wall of 2 metres is
                // 0.2 to 2 metres high. The seed shifts the wave along the wall.
                const float outline =
                    ragged ? high * (0.55f + 0.45f * std::sin(1.9f * middle + static_cast<float>(piece.seed) * 2.1f))
                           : high;
                if (y > outline + solid.around(0.05f) || std::abs(middle) > wide / 2) continue;
                // Half a length would be 0.5; the 0.515 makes neighbours overlap a little. The
                // last factor darkens the foot of the wall: 0.72 at the ground, 0.86 at 0.4 metres
                // and 1 from 0.8 metres up.
                hewn({middle, y, 0}, Vector3{length * 0.515f, 0.375f * b, 0.2f * solid.between(0.95f, 1.1f)},
                     Quaternion::euler(solid.around(2), solid.around(2), solid.around(2)),
                     solid.between(0.84f, 1.1f) * (0.72f + 0.28f * std::clamp(y / 0.8f, 0.0f, 1.0f)));
            }
        }
    }

    void column(bool broken) {
        const float h = piece.height > 0 ? piece.height : broken ? 2.4f : 4;
        const Colors colors = stone();
        solid.paint(colors.dark, colors.light, 0.05f);
        solid.ball({0, 0.12f, 0}, {0.46f, 0.14f, 0.46f}, 12, 7);
        // Rounded to whole drums, so the height is met only roughly. With h=4 there are 6 drums,
        // which reach from 0.26 to 3.92, and the two slabs on top end at about 4.24.
        const int drums = std::max(1, static_cast<int>(std::lround(h / 0.62f)));
        float y = 0.26f;
        for (int i = 0; i < drums; i++, y += 0.61f) {
            const float radius = 0.31f - 0.012f * static_cast<float>(i);
            const Vector3 at{solid.around(0.02f), y, solid.around(0.02f)};
            const bool last = broken && i == drums - 1;
            const size_t from = solid.here();
            solid.sheet(6, 24, [&](float along, float across) {
                const float a = across * 2 * pi;
                const float fluted = radius * (1 - 0.05f * (0.5f + 0.5f * std::cos(12 * a)));
                const float rim = along < 0.1f || along > 0.9f ? 0.93f : 1;
                // The first and the last row of points fall onto the axis and so close the drum
                // below and above.
                const float out = along == 0 || along == 1 ? 0 : fluted * rim;
                // `along` goes in steps of a sixth: the side starts at 1/6 with a height of 0,
                // reaches 0.61 at 5/6 and stays there, so that the lid is flat.
                float up = std::clamp((along - 1.0f / 6) * 1.5f, 0.0f, 1.0f) * 0.61f;
                // Cuts the last drum at a slant, between 0.4 and 1 of its height.
                if (last) up *= 0.7f + 0.3f * std::sin(a + 1);
                return at + Vector3{std::sin(a) * out, up, std::cos(a) * out};
            });
            solid.dent(from, broken ? 0.06f : 0.02f, 4);
        }
        // The loop has moved y to the top of the last drum, so both endings are placed from there.
        if (broken) {
            solid.ball({0, y - 0.1f, 0}, {0.28f, 0.1f, 0.28f}, 10, 2, {}, true);
        } else {
            solid.ball({0, y + 0.04f, 0}, {0.37f, 0.1f, 0.37f}, 12);
            solid.ball({0, y + 0.2f, 0}, {0.5f, 0.12f, 0.5f}, 8, 7);
        }
        into.spots.push_back({{}, 1.1f});
    }

    void arch() {
        const float wide = piece.width > 0 ? piece.width : 2.6f, high = piece.height > 0 ? piece.height : 2.4f;
        for (float side : {-0.5f, 0.5f})
            for (int i = 0; static_cast<float>(i) * 0.4f < high; i++)
                hewn({side * wide, 0.2f + 0.4f * static_cast<float>(i), 0}, {i % 2 ? 0.32f : 0.28f, 0.205f, 0.3f},
                     Quaternion::euler(0, solid.around(3), 0), solid.between(0.86f, 1.05f));
        for (int i = 0; i < 11; i++) {
            // Runs from about -82 to 82 degrees, and i=5 gives 0, the keystone, which is taller
            // than the others.
            const float a = (static_cast<float>(i) + 0.5f) / 11 * 180 - 90;
            // Each stone turns by -a, so that its own up points away from the middle of the arch.
            // Half its length is 0.094 of `wide` and half its share of the curve 0.071, so the
            // stones overlap and leave no gap.
            hewn(Vector3{std::sin(a * pi / 180) * wide / 2, high + std::cos(a * pi / 180) * wide / 2, 0},
                 {0.0855f * wide * 1.1f, i == 5 ? 0.36f : 0.28f, 0.31f}, Quaternion::euler(0, 0, -a),
                 solid.between(0.86f, 1.05f));
        }
    }

    // The front of a round tower. Each floor is 2.05 metres high and has a door, to the left and to the right in turn.
    void tower() {
        constexpr float floorHeight = 2.05f, row = floorHeight / 6, side = 24, sill = 0.06f; // side: in degrees
        constexpr float doorWide = 0.37f, doorHigh = 0.86f; // half the width; up to where its arch begins
        const float radius = piece.width > 0 ? piece.width / 2 : 2.25f, high = piece.height > 0 ? piece.height : 8.2f;
        // Turns lengths along the wall into angles; with a radius of 2.25 a metre is about 25.5
        // degrees.
        const float perMetre = 180 / pi / radius; // degrees
        // 0 degrees is the front, towards -z, and growing angles go towards -x. The wall covers
        // only the front and the sides, so the tower is open at the back.
        const auto onWall = [&](float degrees, float up, float out) { return aside(180 + degrees, radius + out, up); };

        solid.paint("15101A", "15101A"); // what is seen through a closed door, and between the stones
        solid.sheet(1, 40, [&](float along, float across) { return onWall(105 - 210 * across, high * along, -0.42f); });
        // The 0.01 keeps a rounding error from adding a row: 8.2 metres are exactly 24 rows, or
        // four floors.
        for (int i = 0; static_cast<float>(i) * row < high - 0.01f; i++) {
            const int floor = i / 6, inFloor = i % 6;
            const float door = floor % 2 ? -side : side, y = (static_cast<float>(i) + 0.5f) * row;
            const float above = y - static_cast<float>(floor) * floorHeight - sill - doorHigh; // the arch's middle
            const bool ledge = inFloor == 5; // below the next door
            const float arch = doorWide + 0.2f;
            // Half the width to keep free in this row. Up to where the arch begins it is the full
            // 0.57. On the ground floor the fourth row lies 0.28 above the arch's middle, which
            // leaves 0.5; the fifth lies 0.62 above it and is closed.
            const float open = ledge ? 0 : above <= 0 ? arch : std::sqrt(std::max(0.0f, arch * arch - above * above));
            for (float at = -100 - solid.between(0, 8); at < 100;) {
                const float length = solid.between(0.36f, 0.66f), middle = at + length / 2 * perMetre;
                at += length * perMetre;
                float from = middle - length / 2 * perMetre, to = middle + length / 2 * perMetre;
                const float left = door - open * perMetre, right = door + open * perMetre;
                if (open > 0 && from < right && to > left) { // cut at the door
                    // A stone keeps only the side on which its middle lies. One that lies wholly
                    // within the doorway gets a negative length here, so the check below drops it
                    // along with the slivers.
                    if (middle < door) to = std::min(to, left);
                    else from = std::max(from, right);
                    if (to - from < 0.09f * perMetre) continue;
                }
                const float half = (to - from) / perMetre / 2, where = (from + to) / 2;
                hewn(onWall(where, y, ledge ? 0.02f : -0.1f), {half * 1.03f, row * 0.52f, ledge ? 0.24f : 0.2f},
                     Quaternion::euler(solid.around(1.5f), where, solid.around(1.2f)),
                     solid.between(0.84f, 1.08f) * (ledge ? 1.08f : 1));
            }
            // What follows belongs to the door and is built once for each floor, at its lowest
            // row.
            if (inFloor != 0) continue;
            const float foot = static_cast<float>(floor) * floorHeight + sill;
            for (int k = 0; k < 9; k++) { // the arch
                const float a = (static_cast<float>(k) + 0.5f) / 9 * 180 - 90;
                const float out = std::sin(a * pi / 180) * (doorWide + 0.14f);
                // The stones turn by +a, not by -a as in arch(), because growing angles go towards
                // -x here. Their ring has a radius of 0.51 and so fits into the 0.57 kept free in
                // the wall.
                hewn(onWall(door + out * perMetre, foot + doorHigh + std::cos(a * pi / 180) * (doorWide + 0.14f), 0),
                     {0.1f, 0.16f, 0.22f}, Quaternion::euler(0, door, 0) * Quaternion::euler(0, 0, a),
                     solid.between(0.95f, 1.12f));
            }
            for (float post : {-1.0f, 1.0f})
                for (int k = 0; k < 3; k++)
                    hewn(onWall(door + post * (doorWide + 0.12f) * perMetre,
                                foot + doorHigh * (static_cast<float>(k) + 0.5f) / 3, 0),
                         {0.13f, doorHigh / 6 * 1.03f, 0.21f}, Quaternion::euler(0, door, 0),
                         solid.between(0.92f, 1.08f));
        }
    }

    // ---- Things ----

    void banner() {
        const float h = piece.height > 0 ? piece.height : 3.2f;
        solid.paint("5A3C28", "8A6242");
        solid.tube({{0.035f, {0, -0.2f, 0}}, {0.03f, {0, h, 0}}}, 8);
        solid.ball({0, h - 0.1f, 0}, {0.42f, 0.025f, 0.025f}, 8, 6);
        solid.paint("B98A3A", "F2CE74");
        solid.ball({0, h + 0.05f, 0}, {0.06f, 0.09f, 0.06f}, 8, 1.4f);
        // `light` colours the cloth and `dark` the sign on it. Each has its own default.
        const Color cloth = piece.light.a > 0 ? piece.light : tinted("A8383A");
        leaves.paint(cloth * Color{0.62f, 0.55f, 0.66f, 1}, cloth);
        auto hanging = [&](float along, float across) { // from its lower end up
            // The lower edge is cut upwards in the middle: 1.72 below the top of the pole at the
            // sides, 1.52 at the centre. The waves grow with `down`, so the cloth stays straight
            // at the bar.
            const float x = across * 2 - 1, down = 1 - along, low = 1.72f - 0.2f * (1 - std::abs(x));
            return Vector3{0.36f * x, h - 0.1f - (low - 0.1f) * down,
                           -0.05f + 0.05f * down * std::sin(5 * x + 3 * down)};
        };
        leaves.sheet(8, 8, hanging);
        const Color sign = piece.dark.a > 0 ? piece.dark : tinted("E8C15A");
        solid.paint(dimmed(sign, 0.8f), sign);
        solid.ball({0, h - 0.85f, -0.07f}, {0.17f, 0.17f, 0.02f}, 12);
        solid.ball({0, h - 0.62f, -0.07f}, {0.06f, 0.13f, 0.02f}, 8);
    }

    void barrel() {
        solid.paint("5E3C26", "A87448", 0.15f);
        std::vector<Ring> rings;
        for (int i = 0; i <= 6; i++) {
            const float t = static_cast<float>(i) / 6;
            rings.push_back({0.27f + 0.07f * std::sin(t * pi), {0, 0.8f * t, 0}});
        }
        solid.tube(rings, 24);
        solid.paint("3C4048", "7A828C");
        // The barrel has a radius of about 0.31 at both heights, so hoops of 0.325 to 0.33 stand
        // out just enough to be seen.
        for (float y : {0.14f, 0.62f}) solid.tube({{0.325f, {0, y - 0.025f, 0}}, {0.33f, {0, y + 0.025f, 0}}}, 24);
        into.spots.push_back({{}, 0.6f});
    }

    void crate() {
        solid.paint("6A4830", "9A6E48");
        solid.box({0, 0.3f, 0}, {0.28f, 0.28f, 0.28f});
        solid.paint("7E5636", "C08A58", 0.1f);
        for (float x : {-0.28f, 0.28f})
            for (float z : {-0.28f, 0.28f}) {
                solid.box({x, 0.3f, z}, {0.04f, 0.3f, 0.04f});
                for (float y : {0.04f, 0.56f}) {
                    // A beam spans both corners, so it is built from one of them only. Without
                    // these checks each beam would exist twice in the same place.
                    if (x > 0) solid.box({0, y, z}, {0.28f, 0.035f, 0.04f});
                    if (z > 0) solid.box({x, y, 0}, {0.04f, 0.035f, 0.28f});
                }
            }
        into.spots.push_back({{}, 0.7f});
    }

    void basin() {
        solid.paint("4A4048", "8E7C70");
        solid.tube(
            {{0.2f, {}}, {0.09f, {0, 0.1f, 0}}, {0.08f, {0, 0.6f, 0}}, {0.22f, {0, 0.72f, 0}}, {0.36f, {0, 0.9f, 0}}},
            14);
        into.spots.push_back({{}, 0.5f});
    }

    void torch() {
        solid.paint("4A3226", "8A6242");
        // The origin lies on the shaft, not at its foot: the torch reaches 0.35 below it and leans
        // towards -z.
        solid.tube({{0.03f, {0, -0.35f, 0.12f}}, {0.05f, {0, 0.12f, -0.2f}}}, 8);
        solid.ball({0, -0.2f, 0.1f}, {0.08f, 0.08f, 0.12f}, 8);
    }

    void crystals() {
        const Colors colors = colorsOf(piece, "1E6E9A", "9CF4F4");
        const size_t from = solid.here();
        solid.paint(colors.dark, colors.light);
        for (int i = 0; i < 7; i++) {
            // The first crystal stands upright in the middle; the other six are shorter and lean
            // outwards in a ring, 52 degrees apart.
            const float high = i ? solid.between(0.5f, 0.9f) : 1.35f, way = 52.0f * static_cast<float>(i);
            const Vector3 root = i ? aside(way, 0.2f) : Vector3(), lean = i ? aside(way, 0.45f * high) : Vector3();
            solid.tube({{0.1f, root - Vector3{0, 0.1f, 0}},
                        {0.1f, root + lean * 0.75f + Vector3{0, high * 0.75f, 0}},
                        {0.004f, root + lean + Vector3{0, high, 0}}},
                       6, true);
        }
        solid.shade(from, {1, 1, 1, 0.5f}); // they shine
    }

    void log() {
        solid.paint("4A3020", "94683E", 0.2f);
        const size_t from = solid.here();
        solid.tube({{0.1f, {0, -0.45f, 0}}, {0.085f, {0, 0.45f, 0}}}, 10);
        // Built upright, then laid along z and lifted by its larger radius, so that it rests on
        // the ground.
        solid.lay(from, {0, 0.1f, 0}, Quaternion::euler(90, 0, 0), Vector3::one());
    }

    void tent() {
        leaves.paint("A8814E", "F0DCA8");
        leaves.sheet(6, 16, [](float along, float across) {
            const float x = across * 2 - 1;
            // One sheet over a ridge pole along z: 1.5 high at x=0 and down to the ground at x=-1
            // and x=1. It sags by 0.06 halfway along, and both ends are open.
            return Vector3{x, 1.5f * (1 - std::abs(x)) - 0.06f * std::sin(along * pi), (along - 0.5f) * 1.9f};
        });
        into.spots.push_back({{}, 1.2f});
    }

    // ---- The distance, grass and light ----

    void ridge() { // height: its peaks; width: how far away it stands; the ground begins at its own y
        const float far_ = piece.width > 0 ? piece.width : 40, high = piece.height > 0 ? piece.height : 9;
        const Colors colors = colorsOf(piece, "4A7A66", "5E8E6E");
        const auto seed = static_cast<float>(piece.seed);
        const size_t from = far.here();
        far.paint(colors.dark, colors.light);
        far.sheet(2, 180, [&](float along, float across) {
            const float a = (across * 2 - 1) * 180 * pi / 180;
            // Broad peaks from cloud() with fine jags from noise(), which have about a sixth of
            // their weight, on a base of 0.2 of the height.
            const float top =
                high * (0.2f + 0.8f * (0.8f * cloud(5 * a + seed, seed) + 0.13f * noise(26 * a + seed, 3)));
            return Vector3{std::sin(a) * far_, std::lerp(-8.0f, top, along), std::cos(a) * far_};
        });
        for (size_t i = from; i < far.vertices.size(); i++) {
            // Replaces the normals of the new vertices: they point inwards and up, so that the
            // ridge is lit like slopes facing someone who stands within the ring.
            const Vector3 in = -far.vertices[i].place.normalized();
            far.vertices[i].normal = Vector3{0.85f * in.x, 0.5f, 0.85f * in.z}.normalized();
        }
    }

    void tuft(Vector3 at, float share) {
        PlaceShapes& grass = into.grass;
        const bool isRuins = into.soil == SOIL::Ruins || into.soil == SOIL::Mosaic;
        const Colors colors = colorsOf(piece,
                                       isRuins                   ? "5E7048"
                                       : into.soil == SOIL::Camp ? "4E7050"
                                                                 : "3F7040",
                                       isRuins                   ? "C2AE62"
                                       : into.soil == SOIL::Camp ? "A6B468"
                                                                 : "9CBC58");
        // Half of the root's colour is that of the soil at this very spot, so tufts grow out of
        // the ground without a visible edge.
        const Color root = mixed(soilColor(into.soil, at.x, at.z), colors.dark, 0.5f);
        const Color tip = dimmed(colors.light, grass.between(0.85f, 1.12f));
        const float size = piece.height > 0 ? piece.height : 0.27f;
        for (int i = 0; i < 4; i++) {
            // Where grass is sparse it is also shorter: a share of 0.5 gives 0.75 of the height.
            const float tall = size * grass.between(0.6f, 1.25f) * (0.5f + 0.5f * share), way = grass.between(0, 360);
            const Vector3 from = at + aside(way, 0.05f), lean = aside(way, tall * grass.between(0.15f, 0.6f));
            const Vector3 half = aside(way + 90, 0.8f * (0.018f + 0.04f * tall));
            // A blade consists of two triangles that meet here. At 0.6 of its height it has only
            // 0.35 of its lean, so it curves outwards.
            const Vector3 bend = from + lean * 0.35f + Vector3{0, tall * 0.6f, 0},
                          top = from + lean + Vector3{0, tall, 0};
            const Vector3 normal = (Vector3::up() + lean.normalized() * 0.25f).normalized();
            const Color middle = mixed(root, tip, 0.55f);
            grass.triangle(from - half, from + half, bend, normal, root, middle);
            grass.triangle(bend - half * 0.6f, bend + half * 0.6f, top, normal, middle, tip);
        }
    }

    void flower(Vector3 at, int number) {
        PlaceShapes& grass = into.grass;
        const float tall = grass.between(0.16f, 0.3f);
        const Vector3 top = at + Vector3{0, tall, 0}, half{0.008f, 0, 0};
        grass.triangle(at - half, at + half, top, Vector3::up(), tinted("4E7F3E"), tinted("8FAE4E"));
        // `number` also counts the tries that grew nothing, so roughly, not exactly, a third of
        // the flowers get the first colour.
        const Color petal = tinted(number % 3 == 2 ? "F2A0B8" : "FFF4DA"), heart = tinted("F2C040");
        for (int i = 0; i < 5; i++) {
            const float way = 72.0f * static_cast<float>(i);
            grass.triangle(top, top + aside(way - 20, 0.055f, 0.02f), top + aside(way + 20, 0.055f, 0.02f),
                           Vector3::up(), heart, petal);
        }
    }

    void grass(bool flowers) {
        const Vector3 middle = piece.transform().position() - into.origin;
        for (int i = 0; i < piece.count; i++) {
            const float x = middle.x + into.grass.around(piece.spread.x),
                        z = middle.z + into.grass.around(piece.spread.z);
            const float share = flowers ? flowerShare(into.soil, x, z) : grassShare(into.soil, x, z);
            // `count` is the number of tries, not of tufts: with a share of 0.3, some 30 of 100
            // grow.
            if (into.grass.random.unit() >= share) continue;
            const Vector3 at{x, soilHeight(into.soil, x, z), z};
            if (flowers) flower(at, i);
            else tuft(at, share);
        }
    }

    void shaft(Vector3 foot) { // from above, along the object's own up
        PlaceShapes& shafts = into.shafts;
        const Quaternion turn = piece.transform().rotation();
        const float length = piece.height > 0 ? piece.height : 9;
        const float half = (piece.width > 0 ? piece.width : 0.6f) * shafts.between(0.6f, 1.3f);
        // An upright shaft gets a side along x. The object's up must not point along 0,0.3,1, as
        // the cross product would then have no direction.
        const Vector3 up = turn * Vector3::up(), side = cross(up, Vector3{0, 0.3f, 1}).normalized();
        const Color color = piece.light.a > 0 ? piece.light : Color{0.17f, 0.153f, 0.102f, 1};
        // Has to be read before the corners are added, since the triangles count from it.
        const auto first = static_cast<uint32_t>(shafts.vertices.size());
        const Vector3 top = foot + up * length;
        shafts.vertices.push_back({foot - side * half, {0, 0, -1}, {0, 0}, color});
        shafts.vertices.push_back({foot + side * half, {0, 0, -1}, {1, 0}, color});
        shafts.vertices.push_back({top + side * half * 0.6f, {0, 0, -1}, {1, 1}, color});
        shafts.vertices.push_back({top - side * half * 0.6f, {0, 0, -1}, {0, 1}, color});
        shafts.triangles.insert(shafts.triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }

    void one() {
        using Kind = PlacePiece::Kind;
        switch (piece.kind) {
            case Kind::Tree: return tree();
            case Kind::Fir: return fir();
            case Kind::FarTree: return farTree();
            case Kind::Bush: return bush();
            case Kind::Rock: return rock();
            case Kind::Rubble: return rubble();
            case Kind::Wall: return wall();
            case Kind::Column: return column(false);
            case Kind::BrokenColumn: return column(true);
            case Kind::Arch: return arch();
            case Kind::Banner: return banner();
            case Kind::Barrel: return barrel();
            case Kind::Crate: return crate();
            case Kind::Mushroom: return mushroom();
            case Kind::Basin: return basin();
            case Kind::Torch: return torch();
            case Kind::Crystals: return crystals();
            case Kind::Log: return log();
            case Kind::Tent: return tent();
            case Kind::Ridge: return ridge();
            case Kind::Grass: return grass(false);
            case Kind::Flowers: return grass(true);
            case Kind::Shaft: return shaft({});
            case Kind::Tower: return tower();
            // Kinds without a case of their own end up here, so a new one needs either a case
            // above or a shape in buildLandmark().
            default: return buildLandmark(into, piece);
        }
    }

    void all() {
        PlaceShapes* const shapes[] = {&solid, &leaves, &far, &into.water, &into.lights};
        // The kind is part of the seed, so a new kind in the middle of the enum changes the look
        // of those after it. The meshes for grass and shafts are not seeded here; their numbers
        // run on from piece to piece.
        for (PlaceShapes* each : shapes)
            each->random.seed(static_cast<uint64_t>(piece.seed) * 977 + static_cast<uint64_t>(piece.kind));
        // These spread their tufts themselves, so the object's turn and scale, `sizes`, `onGround`
        // and `sink` have no effect on them.
        if (piece.kind == PlacePiece::Kind::Grass || piece.kind == PlacePiece::Kind::Flowers) return one();
        const Vector3 middle = piece.transform().position() - into.origin;
        const Vector3 scale = piece.transform().localScale();
        // A source of its own for places, turns and sizes, so that a shape which draws more or
        // fewer numbers does not move the copies.
        Random where(static_cast<uint64_t>(piece.seed) * 31 + static_cast<uint64_t>(piece.kind));
        for (int i = 0; i < piece.count; i++) {
            auto apart = [&](float far) { return piece.count > 1 ? where.range(-far, far) : 0.0f; };
            // The braces guarantee that x, y and z are drawn in this order. A single piece draws
            // nothing and lies exactly at the object.
            Vector3 at = middle + Vector3{apart(piece.spread.x), apart(piece.spread.y), apart(piece.spread.z)};
            // Each copy gets its own stretch of the row and keeps to its middle part. With count=4
            // and spread.x=14 the first lies between -12.6 and -8.4 and the second between -5.6
            // and -1.4, so they are at least 2.8 metres apart.
            if (piece.count > 1 && piece.spread.z < 0.5f) // a row: spread evenly, so that none lies within another
                at.x =
                    middle.x +
                    piece.spread.x *
                        ((static_cast<float>(i) + where.range(0.2f, 0.8f)) / static_cast<float>(piece.count) * 2 - 1);
            if (piece.kind == PlacePiece::Kind::Shaft) {
                shaft(at);
                continue;
            }
            // The object's own height stays as an offset above the ground. `sink` counts only
            // here, so it does nothing for pieces with onGround=false.
            if (piece.onGround && piece.kind != PlacePiece::Kind::Ridge && piece.kind != PlacePiece::Kind::Water)
                at.y += soilHeight(into.soil, at.x, at.z) - piece.sink;
            // In the same order as `shapes`, since the loop below pairs them by index. A further
            // mesh has to be added in both places, and to the 5.
            const size_t from[] = {solid.here(), leaves.here(), far.here(), into.water.here(), into.lights.here()},
                         spot = into.spots.size();
            one();
            // The random turn stands on the right, so it goes around the piece's own up axis
            // before the object's rotation is applied.
            const Quaternion turn =
                piece.transform().rotation() * Quaternion::euler(0, piece.count > 1 ? where.range(0.0f, 360.0f) : 0, 0);
            const float size = where.range(piece.sizes.x, piece.sizes.y);
            for (size_t k = 0; k < 5; k++) shapes[k]->lay(from[k], at, turn, scale * size);
            // Only the spots this copy has added. A reach is a single number, so it follows the
            // scale along x alone.
            for (size_t k = spot; k < into.spots.size(); k++)
                into.spots[k] = {at, into.spots[k].reach * size * scale.x};
        }
    }
};

} // namespace

// Appends to `into`, so pieces built one after another share its meshes.
void build(PlaceMeshes& into, const PlacePiece& piece) { Builder{into, piece}.all(); }

} // namespace game

/*
 * Builds the big set pieces of a place out of simple shapes: walls and towers, a laid table, heaps
 * of gold, an arena with its crowd, siege gear, a volcano on the horizon. buildSight() looks up
 * the kind of a piece, makes a Sight with the sizes to use, runs one of its build methods and then
 * shine(). The build methods append to the caller's meshes, so what was there before stays.
 * Glowing parts collect in the Sight itself and reach the caller only through shine(). Colours are
 * a state: paint() holds for the shapes added afterwards to the same PlaceShapes, until its next
 * paint().
 */
#include <algorithm>
#include <cmath>
#include <iterator>
#include <numbers>

#include "client/presentation/PlacePieces.h"
#include "engine/base/Number.h"

namespace game {
namespace {

constexpr float pi = std::numbers::pi_v<float>;

// What gives a place its name: a fortress, an arena, a treasury, the camps of a war. All of it looks towards the camera
// and stands on 0,0,0.
struct Sight {
    // Must stay declared before the references to solid, leaves and far, whose initialisers read
    // it. Both the meshes and the piece are only referred to, so they have to outlive the Sight.
    PlaceMeshes& into;
    const PlacePiece& piece;
    PlaceShapes &solid = into.solid, &leaves = into.leaves, &far = into.far;
    // Not the lights of the caller's meshes but a list of this Sight's own, with vertices counted
    // from 0. It is lost with the Sight unless shine() has copied it.
    PlaceShapes lights; // shine by themselves
    float height, width;

    // A size of 0 or less in the piece means "not given", and each size is decided by itself: a
    // Bastion with height 0 and width 3 becomes 5 high and 3 wide.
    Sight(PlaceMeshes& meshes, const PlacePiece& what, float usualHeight, float usualWidth)
        : into(meshes),
          piece(what),
          height(what.height > 0 ? what.height : usualHeight),
          width(what.width > 0 ? what.width : usualWidth) {}

    // An alpha of 0 marks a colour the piece leaves open, so a piece can't ask for a fully
    // transparent one: it gets the usual colour instead.
    Color dark(const char* usual) const { return piece.dark.a > 0 ? piece.dark : tinted(usual); }
    Color light(const char* usual) const { return piece.light.a > 0 ? piece.light : tinted(usual); }
    // Appends the glowing shapes to far. Their triangles count vertices from 0, so each corner is
    // moved up by the number of vertices far had before: with 100 there already, corner 3 becomes
    // 103. That number has to be read before the insert. Lights aren't emptied afterwards, so a
    // second call would add them twice.
    void shine() {
        const auto first = static_cast<uint32_t>(far.here());
        lights.shade(0, {1, 1, 1, 0});
        far.vertices.insert(far.vertices.end(), lights.vertices.begin(), lights.vertices.end());
        for (uint32_t corner : lights.triangles) far.triangles.push_back(first + corner);
    }
    void spot(float reach) { into.spots.push_back({{}, reach}); }

    // The box lies around the middle of the two ends with its z axis turned along them. It takes
    // half sizes, so "thick" is half the thickness: 0.07 gives a beam 0.14 wide. The two ends must
    // differ, or there is no direction to look in.
    void beam(Vector3 from, Vector3 to, float thick) {
        const Vector3 along = to - from;
        solid.box((from + to) * 0.5f, {thick, thick, along.length() / 2}, Quaternion::looking(along));
    }
    void stone(Vector3 at, Vector3 half, Quaternion turn, Color low, Color high) { // hewn, each a little different
        // Drawn once for both colours, so a stone gets lighter or darker as a whole and keeps its
        // contrast.
        const float bright = solid.between(0.86f, 1.08f);
        solid.paint(dimmed(low, bright), dimmed(high, bright), 0.06f);
        solid.ball(at, half, 8, 7, turn);
    }
    void pennant(Vector3 at, float far_, float high, Color cloth) { // blows to the right
        leaves.paint(dimmed(cloth, 0.7f), cloth);
        leaves.sheet(1, 5, [&](float along, float across) {
            // "across" runs from the pole to the tip and "along" over the height. The cloth
            // narrows to a tenth at the tip, so one 0.42 high ends 0.042 high. Droop and ripple
            // are both 0 at across = 0, which keeps the cloth on its pole.
            return at + Vector3{far_ * across, high * ((along - 0.5f) * (1 - 0.9f * across)) - 0.08f * across,
                                0.07f * std::sin(6 * across)};
        });
    }

    // ---- Fortress ----

    void battlement() { // a wall with a ledge and merlons
        const Color low = dark("5E5870"), high = light("B4A8A4");
        const float row = 0.46f;
        // The height is rounded to whole rows: 3 / 0.46 is 6.5, which gives 7 rows and a wall of
        // 3.22. The ledge therefore goes by "top" further down and not by "height".
        const int rows = std::max(1, static_cast<int>(std::lround(height / row)));
        for (int i = 0; i < rows; i++)
            for (float x = -width / 2 - (i % 2 ? 0.35f : 0.0f); x < width / 2;) {
                // Odd rows start 0.35 further left so that the joints of neighbouring rows don't
                // line up. Both ends of a stone are then cut to the wall, which keeps its sides
                // straight.
                const float length = solid.between(0.62f, 1), from = std::max(x, -width / 2),
                            to = std::min(x + length, width / 2);
                // Has to come before the check for slivers. At the right end the piece left over
                // can be shorter than 0.12, and skipping it without moving x on would repeat the
                // same spot forever.
                x += length;
                if (to - from < 0.12f) continue;
                // Stones near the ground are darker, rising from 0.7 at the foot to full
                // brightness at 1.2 and above. The lowest row, with its middle at 0.23, gets about
                // 0.76.
                const float y = (static_cast<float>(i) + 0.5f) * row, up = 0.7f + 0.3f * clamp01(y / 1.2f);
                // Half sizes a little over one half (0.512 and 0.52) make neighbours overlap, so
                // no gaps show through the wall even with the small random turns.
                stone({(from + to) / 2, y, 0}, {(to - from) * 0.512f, row * 0.52f, 0.3f * solid.between(0.96f, 1.08f)},
                      Quaternion::euler(0, solid.around(1.5f), solid.around(1)), dimmed(low, up), dimmed(high, up));
            }
        const float top = static_cast<float>(rows) * row;
        // The width is shared out evenly: 6 / 1.15 gives 5 merlons, each with 1.2 of the wall, the
        // first at x = -2.4 and the last at 2.4. The ledge stones take 0.51 of that to either side
        // and close up, the merlons only 0.28, which leaves the gaps between them.
        const int merlons = std::max(1, static_cast<int>(width / 1.15f));
        for (int i = 0; i < merlons; i++) {
            const float each = width / static_cast<float>(merlons),
                        x = each * (static_cast<float>(i) + 0.5f) - width / 2;
            stone({x, top + 0.1f, -0.06f}, {each * 0.51f, 0.12f, 0.42f}, {}, low, dimmed(high, 1.08f));
            stone({x, top + 0.48f, -0.12f}, {each * 0.28f, 0.3f, 0.28f}, Quaternion::euler(0, solid.around(2), 0), low,
                  dimmed(high, 1.08f));
        }
    }

    void bastion() { // round, with a pointed roof and light in its windows
        const Color low = mixed(dark("5E5870"), tinted("201828"), 0.2f),
                    high = mixed(dark("5E5870"), tinted("FFE8D0"), 0.5f);
        const float radius = width / 2, row = 0.46f;
        const int rows = std::max(2, static_cast<int>(std::lround(height / row)));
        // Lays stones only on the 220 degrees around 180, the side towards the camera, from 70 to
        // 290. With 6 stones the first sits at 88 degrees, or at 107 when the row is turned by
        // half a stone. The back is left to the plain tube below.
        auto ring = [&](float y, float out, float half, int count, float turned) {
            for (int i = 0; i < count; i++) {
                const float way = 180 + (static_cast<float>(i) + 0.5f + turned) / static_cast<float>(count) * 220 - 110;
                // 220 degrees are 3.84 radians, so half of one stone's share of the arc is 1.92 *
                // out / count. The 1.04 lets neighbours overlap. Whoever changes the 220 above
                // must change the 1.92 with it.
                stone(aside(way, out, y), {out * 1.92f / static_cast<float>(count) * 1.04f, half, 0.16f},
                      Quaternion::euler(0, way, 0), low, high);
            }
        };
        const int around = std::max(5, static_cast<int>(radius * 5));
        solid.paint(low, low);
        // The core behind the stones: slightly narrower than their ring, it closes the gaps
        // between them and forms the whole back. It starts below 0 so that uneven ground doesn't
        // show its edge.
        solid.tube({{radius * 0.98f, {0, -0.3f, 0}}, {radius * 0.98f, {0, height, 0}}}, 16);
        for (int i = 0; i < rows; i++)
            ring((static_cast<float>(i) + 0.5f) * row, radius, row * 0.52f, around, i % 2 ? 0.5f : 0);
        ring(height + 0.1f, radius + 0.16f, 0.14f, around + 1, 0);
        const Color tiles = light("4A5E92");
        const float roof = radius * 2.3f;
        solid.paint(dimmed(tiles, 0.55f), mixed(tiles, tinted("FFFFFF"), 0.12f), 0.12f);
        solid.sheet(
            6, 18,
            [&](float along, float across) {
                // The power pulls the slope inwards, so the roof is slightly hollow instead of a
                // straight cone. With a radius of 1.2 the eaves are 1.62 out, and halfway up it is
                // 0.68 rather than 0.81. At along = 1 it closes to a point.
                const float a = across * 2 * pi, out = (radius + 0.42f) * std::pow(1 - along, 1.25f);
                return Vector3{std::sin(a) * out, height + 0.16f + roof * along, std::cos(a) * out};
            },
            true);
        solid.paint("B98A3A", "F2CE74");
        solid.ball({0, height + 0.2f + roof, 0}, {0.08f, 0.13f, 0.08f}, 8);
        solid.tube({{0.025f, {0, height + roof, 0}}, {0.02f, {0, height + roof + 1, 0}}}, 5);
        pennant({0, height + roof + 0.8f, 0}, 0.9f, 0.42f, tinted("C8423A"));
        // Two windows: one at 196 degrees and 0.72 of the height, the other at 152 degrees and
        // 0.42. Frame, glow and bars sit at 0.09, 0.14 and 0.2 beyond the radius, each reaching
        // further out than the one before, since otherwise the frame would hide the light and the
        // light its bars.
        for (int i = 0; i < 2; i++) {
            const float way = i ? 152.0f : 196.0f, y = height * (i ? 0.42f : 0.72f);
            const Quaternion turn = Quaternion::euler(0, way, 0);
            solid.paint(dimmed(low, 0.7f), dimmed(low, 0.9f));
            solid.box(aside(way, radius + 0.09f, y - 0.02f), {0.18f, 0.32f, 0.07f}, turn);
            solid.ball(aside(way, radius + 0.09f, y + 0.28f), {0.18f, 0.18f, 0.07f}, 12, 2, turn);
            lights.paint("F08A30", "FFD070");
            lights.box(aside(way, radius + 0.14f, y - 0.02f), {0.11f, 0.27f, 0.05f}, turn);
            lights.ball(aside(way, radius + 0.14f, y + 0.25f), {0.11f, 0.12f, 0.05f}, 12, 2, turn);
            // These still have the dark paint of the frame, because lights.paint() above changes
            // only the lights.
            for (float bar : {-0.06f, 0.16f})
                solid.box(aside(way, radius + 0.2f, y + bar), {0.12f, 0.014f, 0.01f}, turn);
            solid.box(aside(way, radius + 0.2f, y + 0.03f), {0.014f, 0.33f, 0.01f}, turn);
        }
        spot(radius + 1);
    }

    void grille() { // a portcullis, drawn up a little
        solid.paint("22242C", "6E7480", 0.1f);
        // Counts the spaces, not the bars, hence the <= in the loop: 2.4 / 0.36 gives 6 spaces and
        // 7 bars, 0.4 apart, with one at each edge. At least 2 spaces keep a bar in the middle of
        // a narrow gate.
        const int bars = std::max(2, static_cast<int>(width / 0.36f));
        for (int i = 0; i <= bars; i++) {
            const float x = width * (static_cast<float>(i) / static_cast<float>(bars) - 0.5f);
            solid.tube({{0.01f, {x, 0, 0}}, {0.05f, {x, 0.16f, 0}}, {0.05f, {x, height, 0}}}, 4);
        }
        for (float y = 0.42f; y < height; y += 0.46f) solid.box({0, y, -0.02f}, {width / 2, 0.04f, 0.045f});
    }

    // ---- Hall ----

    void feast() { // a long table with a cloth, candles, and more than anybody can eat
        const Color cloth = light("E8DCC8");
        const float half = width / 2;
        solid.paint(dimmed(cloth, 0.9f), cloth);
        solid.box({0, 0.84f, 0}, {half, 0.035f, 0.5f});
        leaves.paint(dimmed(cloth, 0.62f), dimmed(cloth, 0.95f));
        // The cloth hangs at the front of the table. along = 1 is the edge of the table top and
        // along = 0 the hem, about 0.52 lower. The folds are multiplied by 1 - along, so they are
        // widest at the hem and vanish where the cloth meets the table.
        leaves.sheet(3, 30, [&](float along, float across) {
            const float x = (across - 0.5f) * width;
            return Vector3{x, 0.86f - (1 - along) * (0.52f + 0.05f * std::sin(5 * x)),
                           -0.51f - 0.06f * (1 - along) * std::sin(9 * x)};
        });
        solid.paint("4A2E20", "7A5236");
        for (float x : {-half + 0.2f, half - 0.2f}) beam({x, 0, 0}, {x, 0.84f, 0}, 0.07f);
        // A width of 5 gives 8 places. Below 0.62 there are none, and the loop with its division
        // by "places" is never entered.
        const int places = static_cast<int>(width / 0.62f);
        for (int i = 0; i < places; i++) {
            const float x = width * ((static_cast<float>(i) + 0.5f) / static_cast<float>(places) - 0.5f);
            solid.paint("A88A4A", "F4DC8A");
            solid.tube({{0.2f, {x, 0.87f, -0.1f}}, {0.24f, {x, 0.91f, -0.1f}}}, 12);
            // The seed shifts the order of the dishes, so that two tables differ: with seed 2 the
            // first place gets the cake. Remainders 3 and 4 both end in the default, which makes
            // fruit twice as frequent as each of the others.
            switch ((i + piece.seed) % 5) {
                case 0: // a roast
                    solid.paint("7A3A18", "D8873C", 0.1f);
                    solid.ball({x, 1.03f, -0.1f}, {0.2f, 0.14f, 0.14f}, 12);
                    solid.ball({x + 0.2f, 1.06f, -0.1f}, {0.08f, 0.05f, 0.05f}, 8);
                    break;
                case 1: // candles
                    solid.paint("A07A34", "F2CE74");
                    solid.tube({{0.1f, {x, 0.9f, 0}}, {0.03f, {x, 0.96f, 0}}, {0.03f, {x, 1.2f, 0}}}, 8);
                    for (float side : {-0.13f, 0.0f, 0.13f}) {
                        solid.paint("E8DCC0", "FFF8E4");
                        solid.tube({{0.03f, {x + side, 1.2f, 0}}, {0.03f, {x + side, 1.4f, 0}}}, 6);
                        lights.paint("FF9A30", "FFF0B0");
                        lights.ball({x + side, 1.46f, 0}, {0.03f, 0.065f, 0.03f}, 6);
                    }
                    break;
                case 2: // a cake
                    // Three tiers with radii 0.19, 0.135 and 0.08. The top one ends at 1.24, so
                    // the berry around 1.28, with its radius of 0.05, just sinks into it.
                    for (int k = 0; k < 3; k++) {
                        const float out = 0.19f - 0.055f * static_cast<float>(k),
                                    y = 0.92f + 0.11f * static_cast<float>(k);
                        solid.paint("E8A0A8", "FFF0E4");
                        solid.tube({{out, {x, y, -0.1f}}, {out, {x, y + 0.1f, -0.1f}}}, 12);
                    }
                    solid.paint("A82030", "F04A4A");
                    solid.ball({x, 1.28f, -0.1f}, {0.05f, 0.05f, 0.05f}, 8);
                    break;
                default: // fruit
                    for (int k = 0; k < 5; k++) {
                        const char* const fruits[] = {"C8302C", "E8A030", "7AA83C"};
                        const Color color = tinted(fruits[(k + i) % 3]);
                        solid.paint(dimmed(color, 0.6f), color);
                        const float a = 72.0f * static_cast<float>(k);
                        // Four fruits lie in a ring at steps of 72 degrees, and the fifth (k = 4)
                        // goes on top in the middle.
                        solid.ball(Vector3{x, k == 4 ? 1.06f : 0.97f, -0.1f} + aside(a, k == 4 ? 0 : 0.11f),
                                   {0.075f, 0.075f, 0.075f}, 8);
                    }
            }
        }
        spot(1.2f);
    }

    void soup(Vector3 at, float radius) { // in an iron kettle
        solid.paint("1E1A22", "5E5662", 0.04f);
        solid.sheet(9, 20, [&](float along, float across) { // from its foot up over the rim
            // The body follows a ball from its lowest point up to 2.05 radians, a bit past its
            // widest part. With 9 rows only the last two are above 0.85: they jump out to 1.04 of
            // the radius and rise from 0.52 to 0.59 of it, which makes the rim. Fewer rows could
            // lose that lip.
            const float a = across * 2 * pi, bow = std::min(along / 0.8f, 1.0f) * 2.05f;
            const float out = along == 0 ? 0 : radius * (along > 0.85f ? 1.04f : std::sin(bow));
            return at + Vector3{std::sin(a) * out,
                                radius * (along > 0.85f ? 0.5f + 0.6f * (along - 0.85f) : -std::cos(bow)),
                                std::cos(a) * out};
        });
        lights.paint("C86A1E", "F0B048", 0.2f);
        lights.ball(at + Vector3{0, 0.47f * radius, 0}, {0.95f * radius, 0.08f * radius, 0.95f * radius}, 18);
        lights.paint("E89A3C", "FFE090");
        // Lumps reach at most 0.75 + 0.15 = 0.9 of the radius from the middle, so they stay within
        // the surface of the soup, which is 0.95 wide.
        for (int i = 0; i < 7; i++)
            lights.ball(at + aside(solid.between(0, 360), radius * solid.between(0.1f, 0.75f), 0.52f * radius),
                        Vector3::one() * (radius * solid.between(0.07f, 0.15f)), 8);
    }

    void kettle() { // on three poles, over a fire that the place adds
        solid.paint("4A3226", "9A6E4A", 0.1f);
        for (float way : {30.0f, 150.0f, 270.0f}) beam(aside(way, 0.42f * height), {0, height, 0}, 0.05f);
        solid.paint("1E1A22", "5E5662");
        solid.tube({{0.02f, {0, 0.62f * height, 0}}, {0.02f, {0, 0.97f * height, 0}}}, 5);
        // Height and width have to fit each other. With the usual 2.3 and 1.3 the bottom of the
        // kettle hangs at 0.97 - 0.65 = 0.32, just clear of the logs below, whose middles end at
        // 0.24. A wider kettle of the same height would sink into them.
        soup({0, 0.42f * height, 0}, width / 2);
        solid.paint("3A2A24", "7A5A40", 0.2f);
        for (int i = 0; i < 6; i++) {
            const float way = 60.0f * static_cast<float>(i);
            beam(aside(way, 0.55f, 0.05f), aside(way, 0.05f, 0.24f), 0.07f);
        }
        spot(1.3f);
    }

    void hearth() { // high enough to roast an ox in, with a hood; the place adds its fire
        const Color low = dark("6A4E48"), high = light("D0AE94");
        const float half = width / 2, open = 0.46f * height;
        // The two pillars. Blocks are stacked until they reach the opening's height: for 4.6 that
        // is 2.12, so 6 blocks end at 2.16, inside the mantel that lies from 2.12 to 2.44. Their
        // width alternates, so that the edges look toothed.
        for (float side : {-1.0f, 1.0f})
            for (int i = 0; static_cast<float>(i) * 0.36f < open; i++)
                stone({side * (half - 0.3f), 0.18f + 0.36f * static_cast<float>(i), -0.25f},
                      {i % 2 ? 0.36f : 0.31f, 0.19f, 0.5f}, Quaternion::euler(0, solid.around(2), 0), low, high);
        solid.paint("4A2E20", "8A5C3C", 0.06f);
        solid.box({0, open + 0.16f, -0.4f}, {half + 0.22f, 0.16f, 0.5f});
        const int rows = static_cast<int>((height - open) / 0.36f);
        for (int row = 0; row < rows; row++) {
            // The hood narrows from the full width to about half of it and leans back from -0.42
            // to 0 as t rises. t is taken at the middle of each row. A very low hearth has no rows
            // at all, and so no division by 0.
            const float t = (static_cast<float>(row) + 0.5f) / static_cast<float>(rows),
                        reach = std::lerp(half, 0.52f * half, t);
            const int blocks = std::max(3, static_cast<int>(reach / 0.36f));
            for (int i = 0; i < blocks; i++) {
                // Shifts the blocks by a tenth of their width to the right in odd rows and to the
                // left in even ones, so that joints don't run straight up. The number of blocks
                // follows the shrinking reach, but never drops below 3.
                const float each = 2 * reach / static_cast<float>(blocks),
                            x = (static_cast<float>(i) + (row % 2 ? 0.6f : 0.4f)) * each - reach;
                stone({x, open + 0.5f + 0.36f * static_cast<float>(row), std::lerp(-0.42f, 0.0f, t)},
                      {each * 0.51f, 0.19f, 0.34f}, Quaternion::euler(0, solid.around(2), 0), low, high);
            }
        }
        solid.paint("140E12", "2A1A18");
        solid.box({0, open / 2, 0.3f}, {half - 0.3f, open / 2, 0.05f});
        solid.paint("3A2A24", "7A5A40", 0.2f);
        for (int i = 0; i < 4; i++) {
            const float x = (static_cast<float>(i) - 1.5f) * 0.42f;
            beam({x - 0.4f, 0.1f + 0.08f * static_cast<float>(i % 2), -0.25f}, {x + 0.4f, 0.14f, 0.05f}, 0.09f);
        }
        lights.paint("D8381C", "FFB040", 0.4f);
        lights.ball({0, 0.08f, -0.05f}, {half - 0.55f, 0.13f, 0.3f}, 16, 2, {}, true);
        solid.paint("A07A34", "F2CE74");
        for (int i = 0; i < 5; i++) { // plates on the mantel
            // The top of the mantel is at open + 0.32, and a plate has a radius of 0.24, so a
            // middle at open + 0.56 makes it stand there.
            const float x = (static_cast<float>(i) - 2) * 0.4f * half;
            solid.ball({x, open + 0.56f, -0.62f}, {0.24f, 0.24f, 0.035f}, 14, 2, Quaternion::euler(-10, 0, 0));
        }
        spot(half + 0.8f);
    }

    void globe() { // of the heavens, in rings of brass
        const float radius = 0.36f * height;
        const Vector3 middle{0, height - radius - 0.08f, 0};
        solid.paint(dark("1E3A6E"), light("4E86C0"), 0.03f);
        solid.ball(middle, Vector3::one() * (0.86f * radius), 22);
        lights.paint("FFE9A0", "FFF8DC");
        for (int i = 0; i < 26; i++) {
            // z is always negative, which puts the stars on the half towards the camera only.
            // Being normalised, they all lie on the surface of the ball.
            const Vector3 out = Vector3{solid.around(1), solid.around(0.9f), -solid.between(0.1f, 1)}.normalized();
            lights.ball(middle + out * (0.86f * radius), Vector3::one() * solid.between(0.012f, 0.03f), 6);
        }
        solid.paint("8A5E22", "F2C868");
        // Makes a ring flat around 0,0,0, where "a" goes around the ring and "b" around the metal
        // itself, then turns and moves just the vertices added since "from". The ball and the
        // rings laid earlier stay where they are. aside() takes degrees, hence the conversion.
        auto ring = [&](Quaternion turn) {
            const size_t from = solid.here();
            solid.sheet(4, 36, [&](float along, float across) {
                const float a = across * 2 * pi, b = along * 2 * pi;
                return aside(a * 180 / pi, radius + 0.03f * std::cos(b), 0.05f * std::sin(b));
            });
            solid.lay(from, middle, turn, Vector3::one());
        };
        ring(Quaternion::euler(0, 0, 12));
        ring(Quaternion::euler(90, 20, 0));
        ring(Quaternion::euler(60, -40, 0));
        solid.paint("4A2E20", "8A5C3C", 0.06f);
        for (float way : {0.0f, 120.0f, 240.0f})
            beam(aside(way, 0.9f * radius), middle - Vector3{0, radius, 0} + aside(way, 0.2f * radius), 0.05f);
        solid.tube({{0.16f, middle - Vector3{0, radius + 0.12f, 0}}, {0.1f, middle - Vector3{0, radius - 0.02f, 0}}},
                   10);
        spot(radius + 0.4f);
    }

    // ---- Treasure ----

    void coin(Vector3 at, Vector3 up, Color color) {
        // Builds two directions across "up" for the flat of the coin. The fixed vector is only a
        // helper to start from: an "up" parallel to it would give a cross product of 0 and no
        // coin.
        const Vector3 side = cross(up, Vector3{0.3f, 0.2f, 1}).normalized(), along = cross(side, up);
        auto rim = [&](int i) {
            const float a = static_cast<float>(i) * pi / 3;
            return at + (side * std::sin(a) + along * std::cos(a)) * 0.075f;
        };
        // A hexagon as a fan of four triangles from corner 0: 0-1-2, 0-2-3, 0-3-4 and 0-4-5. It
        // has no thickness or back of its own, which is why coins go into leaves, the shapes seen
        // from both sides. Heaps have hundreds of them, so each has to be cheap.
        for (int i = 0; i < 4; i++) leaves.triangle(rim(0), rim(i + 1), rim(i + 2), up, color, dimmed(color, 1.15f));
    }

    // Uses the paint that solid has at the moment, so the caller paints first. At size 1 the cup
    // is 0.46 high with a widest radius of 0.17: to get a certain radius, divide it by 0.17.
    void cup(Vector3 at, float size, int sides = 8, Quaternion turn = {}) {
        const size_t from = solid.here();
        solid.tube(
            {{0.13f, {}}, {0.03f, {0, 0.05f, 0}}, {0.03f, {0, 0.2f, 0}}, {0.15f, {0, 0.3f, 0}}, {0.17f, {0, 0.46f, 0}}},
            sides);
        solid.lay(from, at, turn, Vector3::one() * size);
    }

    void hoard() { // a heap of coins, with a cup and stones on it
        const Color low = dark("8A5A18"), high = light("F8CE54");
        const float radius = width / 2;
        // Full height in the middle, half of it at half the radius, and 0 from the edge outwards,
        // with some noise on top. The mound, coins, stones and cup all ask this one function, so
        // they keep lying on the same surface when it changes.
        auto hill = [&](float x, float z) { // its height
            const float r = std::hypot(x, z) / radius;
            return r < 1 ? height * (0.5f + 0.5f * std::cos(r * pi)) *
                               (0.85f + 0.3f * cloud(1.7f * x + static_cast<float>(piece.seed), 1.7f * z))
                         : 0;
        };
        solid.paint(low, high, 0.3f);
        solid.sheet(8, 22, [&](float along, float across) {
            const float a = across * 2 * pi, out = radius * (1 - along), x = std::sin(a) * out, z = std::cos(a) * out;
            // Slightly lower than the hill, so that the coins cover the mound and its edge
            // disappears in the ground.
            return Vector3{x, hill(x, z) - 0.04f, z};
        });
        // Grows with the area: a radius of 1.2 gives 216 + 40 = 256 coins. The limit of 900 is
        // reached at a radius of about 2.4, and wider heaps are covered more thinly.
        const int coins = std::min(900, static_cast<int>(150 * radius * radius) + 40);
        for (int i = 0; i < coins; i++) {
            // The square root spreads the coins evenly over the area; without it they would crowd
            // in the middle. Going up to 1.15 lets about one in eight fall outside the heap, at
            // most 1.07 radii away.
            const float out = radius * std::sqrt(leaves.between(0, 1.15f)), way = leaves.between(0, 360);
            const Vector3 at = aside(way, out);
            // The height a tenth further in x and in z gives the slope, and the factor 10 below
            // undoes that step of 0.1. Where the hill rises by 0.05 towards x, the slope is 0.5
            // and the coin tilts along (-0.5, 1, 0), flat on the hill. Coins on the ground get
            // less random tilt than those on the heap.
            const float y = hill(at.x, at.z), dx = hill(at.x + 0.1f, at.z) - y, dz = hill(at.x, at.z + 0.1f) - y;
            const float loose = out > radius ? 0.1f : 0.45f;
            const Vector3 up =
                (Vector3{-dx * 10, 1, -dz * 10}.normalized() + Vector3{leaves.around(loose), 0, leaves.around(loose)})
                    .normalized();
            coin({at.x, y + 0.02f, at.z}, up, mixed(tinted("D89A2C"), tinted("FFEFA0"), leaves.between(0, 1)));
        }
        const char* const gems[] = {"E8344A", "3CA0F0", "5CD070", "B060F0"};
        for (int i = 0; i < static_cast<int>(2 + 2.5f * radius); i++) {
            const Vector3 at = aside(solid.between(90, 270), radius * solid.between(0.3f, 0.85f));
            const Color color = tinted(gems[static_cast<size_t>(i + piece.seed) % 4]);
            lights.paint(dimmed(color, 0.6f), mixed(color, tinted("FFFFFF"), 0.45f), 0.3f);
            lights.ball({at.x, hill(at.x, at.z) + 0.05f, at.z}, {0.07f, 0.09f, 0.07f}, 6, 1.4f,
                        Quaternion::euler(20, at.x * 90, 15), true);
        }
        // A heap less than 1.4 wide is too small for the cup. It also ends here without darkening
        // the ground, as spot() comes last.
        if (radius < 0.7f) return;
        solid.paint("A87420", "FFE58A");
        const Vector3 at = aside(200, 0.45f * radius);
        cup({at.x, hill(at.x, at.z) - 0.03f, at.z}, 1.2f, 14, Quaternion::euler(-14, 0, 20));
        spot(radius + 0.4f);
    }

    void treasures() { // a shelf with cups and coins
        const Color wood = dark("6A442C"), metal = light("F8CE54");
        const float half = width / 2, floor = 0.54f;
        solid.paint(dimmed(wood, 0.32f), dimmed(wood, 0.42f));
        solid.box({0, height / 2, 0.18f}, {half, height / 2, 0.03f});
        solid.paint(dimmed(wood, 0.7f), mixed(wood, tinted("FFC890"), 0.25f), 0.06f);
        for (float side : {-1.0f, 1.0f}) solid.box({side * half, height / 2, 0}, {0.055f, height / 2, 0.21f});
        solid.box({0, height, -0.02f}, {half + 0.14f, 0.08f, 0.27f});
        // With a height of 3.4 this makes 6 boards, from 0.08 to 2.78. Stopping 0.3 below the top
        // leaves "room" above 0.16 even over the last board, so it is never negative.
        for (float y = 0.08f; y < height - 0.3f; y += floor) {
            // Painted again for each board, because the things on the board before have left solid
            // in the colour of metal.
            solid.paint(dimmed(wood, 0.7f), mixed(wood, tinted("FFC890"), 0.25f), 0.06f);
            solid.box({0, y, 0}, {half, 0.035f, 0.2f});
            const float room = std::min(floor, height - y) - 0.14f;
            // Ends only through the break, once the next thing would not fit. That is certain to
            // happen, because x grows by at least 2 * 0.06 + 0.02 = 0.14 each time.
            for (float x = -half + 0.08f;;) {
                const float out = solid.between(0.06f, 0.13f);
                if (x + 2 * out > half - 0.05f) break;
                const Vector3 at{x + out, y + 0.035f, -0.04f};
                x += 2 * out + solid.between(0.02f, 0.08f);
                solid.paint(dimmed(metal, 0.55f), metal, 0.12f);
                if (solid.between(0, 1) < 0.6f)
                    solid.tube({{out, at}, {out, at + Vector3{0, room * solid.between(0.25f, 0.95f), 0}}}, 8);
                else cup(at, out / 0.17f);
            }
        }
        spot(half + 0.5f);
    }

    void cat() { // sits and waves, all of gold
        const Color low = dark("8A5A18"), high = light("FFDC70");
        solid.paint(low, high, 0.03f);
        // All the numbers below are for a cat about 2 high, so half the height is the scale.
        // Shapes that don't go through ball() have to be multiplied by it themselves, both place
        // and size.
        const float s = height / 2;
        auto ball = [&](Vector3 at, Vector3 half, Quaternion turn = {}) {
            solid.ball(at * s, half * s, 16, 2.2f, turn);
        };
        ball({0, 0.52f, 0.06f}, {0.6f, 0.58f, 0.5f});
        ball({0, 0.85f, 0}, {0.46f, 0.5f, 0.4f});
        for (float side : {-1.0f, 1.0f}) {
            ball({side * 0.42f, 0.16f, -0.28f}, {0.22f, 0.16f, 0.3f});
            solid.tube({{0.22f * s, Vector3{side * 0.36f, 1.66f, 0} * s},
                        {0.02f * s, Vector3{side * 0.47f, 2.06f, 0.02f} * s}},
                       8);
        }
        ball({0, 1.42f, -0.04f}, {0.58f, 0.44f, 0.44f});
        ball({0, 1.32f, -0.42f}, {0.2f, 0.13f, 0.1f});
        ball({-0.3f, 0.62f, -0.38f}, {0.13f, 0.34f, 0.14f}, Quaternion::euler(12, 0, -6)); // one paw rests, one waves
        ball({0.56f, 1.08f, -0.16f}, {0.14f, 0.36f, 0.14f}, Quaternion::euler(0, 0, -22));
        ball({0.68f, 1.5f, -0.2f}, {0.17f, 0.19f, 0.17f});
        solid.paint("7A1C24", "D8434A");
        solid.ball(Vector3{0, 1.08f, -0.04f} * s, Vector3{0.44f, 0.07f, 0.4f} * s, 18);
        solid.paint(low, high);
        solid.ball(Vector3{0, 0.98f, -0.44f} * s, Vector3{0.1f, 0.1f, 0.08f} * s, 10);
        for (float side : {-1.0f, 1.0f}) {
            lights.paint("1E8A5A", "9CFFC0");
            lights.ball(Vector3{side * 0.23f, 1.48f, -0.41f} * s, Vector3{0.1f, 0.11f, 0.05f} * s, 12);
            // The pupil reaches to z = -0.475 and the eye to -0.46, so it stands out just enough
            // to be seen. Moved back any further, it would vanish in the eye.
            lights.paint("10241A", "10241A");
            lights.ball(Vector3{side * 0.23f, 1.48f, -0.455f} * s, Vector3{0.025f, 0.085f, 0.02f} * s, 8);
        }
        solid.paint("5A2A20", "5A2A20");
        solid.ball(Vector3{0, 1.38f, -0.51f} * s, Vector3{0.05f, 0.035f, 0.03f} * s, 8);
        spot(0.9f * s);
    }

    void stairs() { // up to the right, with a rail of stone
        const Color low = dark("5E5870"), high = light("C4B8B0");
        const int steps = std::max(3, static_cast<int>(height / 0.24f));
        for (int i = 0; i < steps; i++) {
            const float t = (static_cast<float>(i) + 0.5f) / static_cast<float>(steps), x = width * (t - 0.5f),
                        y = height * t;
            stone({x, y, 0}, {width / static_cast<float>(steps) * 0.56f, 0.13f, 0.62f}, {}, low, high);
            if (i % 3 == 1) {
                solid.paint(low, high);
                solid.tube({{0.09f, {x, y + 0.1f, -0.52f}},
                            {0.06f, {x, y + 0.34f, -0.52f}},
                            {0.09f, {x, y + 0.66f, -0.52f}}},
                           8);
            }
        }
        for (int row = 0; static_cast<float>(row) * 0.36f < height - 0.2f; row++) { // the wall below
            const float y = 0.36f * (static_cast<float>(row) + 0.5f);
            // The line of the steps solved for x, so that each row begins just below them and the
            // wall fills the triangle under the stairs. With the usual sizes the lowest row, y =
            // 0.18, starts at 5 * (0.3 / 3 - 0.5) + 0.1 = -1.9.
            for (float x = width * ((y + 0.12f) / height - 0.5f) + 0.1f; x < width / 2;) {
                // The last stone is cut to the end of the wall, which brings x there and ends the
                // loop. If only 0.15 or less is left, it stays open but x still moves on.
                const float length = std::min(solid.between(0.5f, 0.9f), width / 2 - x);
                if (length > 0.15f)
                    stone({x + length / 2, y, 0.05f}, {length * 0.515f, 0.187f, 0.5f},
                          Quaternion::euler(0, solid.around(1), 0), dimmed(low, 0.85f), dimmed(high, 0.85f));
                x += length;
            }
        }
        solid.paint(dimmed(low, 0.9f), high);
        // Runs 0.78 above the line of the steps at both ends, so it is parallel to them and passes
        // just over the posts, which end 0.66 above their step.
        beam({-width / 2, 0.78f, -0.52f}, {width / 2, height + 0.78f, -0.52f}, 0.09f);
        for (float side : {-1.0f, 1.0f}) {
            const float y = side < 0 ? 0 : height;
            stone({side * width / 2, y + 0.45f, -0.52f}, {0.17f, 0.55f, 0.17f}, {}, low, high);
            solid.ball({side * width / 2, y + 1.13f, -0.52f}, {0.17f, 0.17f, 0.17f}, 12);
        }
        into.spots.push_back({{}, width / 2});
    }

    // ---- Arena ----

    void stand() { // the tiers of an arena around 0,0,0, full of people; "width" is the distance of its wall
        const Color low = dark("8A6A50"), high = light("E8CFA4");
        const float wall = 1.5f, deep = 0.8f, step = 0.52f;
        // For this piece the height is no length but the number of tiers, cut to a whole one.
        const int tiers = height > 0 ? static_cast<int>(height) : 5;
        constexpr float left = -105, right = 130; // the camera that opens a fight looks to the right
        auto around = [](float share) { return std::lerp(left, right, share); };
        // The arc spans 235 degrees, 4.1 radians, so a wall 8 away is 32.8 long and gets 31 blocks
        // per row. length / width is that angle again, which the seats and posts below multiply by
        // their own distance.
        const float length = width * (right - left) / 180 * pi; // of its wall
        const int blocks = static_cast<int>(length / 1.04f);
        for (int row = 0; row < 3; row++)
            for (int i = 0; i < blocks; i++) {
                const float way = around((static_cast<float>(i) + (row % 2 ? 0.5f : 0)) / static_cast<float>(blocks));
                stone(aside(way, width, 0.22f + 0.44f * static_cast<float>(row)), {0.54f, 0.23f, 0.2f},
                      Quaternion::euler(0, way, 0), low, dimmed(high, 0.92f));
            }
        for (int i = 0; i < blocks / 2; i++) { // the coping
            const float way = around((static_cast<float>(i) + 0.5f) / static_cast<float>(blocks / 2));
            stone(aside(way, width, wall - 0.08f), {1.07f, 0.11f, 0.3f}, Quaternion::euler(0, way, 0),
                  mixed(low, high, 0.5f), mixed(high, tinted("FFFFFF"), 0.25f));
        }
        for (int i = 0; i < 10; i++) { // cloths hang over it
            // The ten places are 18 degrees apart, from -81 to 81. Leaving out -9 and 9 opens a
            // gap in the middle, and it also separates the blue side from the red one.
            if (i == 4 || i == 5) continue; // the gate
            const Color cloth = i < 5 ? tinted("3668B8") : tinted("C8423A");
            const float middle = (static_cast<float>(i) - 4.5f) * 18;
            leaves.paint(dimmed(cloth, 0.72f), cloth);
            leaves.sheet(4, 6, [&](float along, float across) {
                // 0 in the middle of the cloth and 0.22 at its sides, so the hem comes down to
                // 0.42 in a point and is at 0.64 at the corners. The upper edge goes just over the
                // wall.
                const float point = 0.22f * std::abs(across * 2 - 1);
                return aside(middle + (across - 0.5f) * 7.5f,
                             width - 0.27f - 0.03f * std::sin(17 * across) * (1 - along),
                             std::lerp(0.42f + point, wall + 0.05f, along));
            });
        }
        auto lathe = [&](const std::vector<Vector2>& outline) { // distance and height
            far.sheet(
                static_cast<int>(outline.size()) - 1, 44,
                [&](float along, float across) {
                    // Turns the share back into an index of the outline. This works because the
                    // sheet has exactly one row fewer than the outline has points: three points
                    // are asked for at 0, 0.5 and 1 and give 0, 1 and 2. Another number of rows
                    // would skip or repeat corners.
                    const auto at = static_cast<size_t>(std::lround(along * static_cast<float>(outline.size() - 1)));
                    return aside(around(across), outline[at].x, outline[at].y);
                },
                true);
        };
        const char* const clothes[] = {"C8473C", "3E6EB0", "E0B040", "5E9A54", "8A5AA8", "E8DCC8", "C8783C"};
        const char* const skins[] = {"F2C8A0", "D8A078", "8A5A40", "F6D8B8"};
        const char* const hairs[] = {"4A2E20", "8A5A30", "E0B860", "2A2028", "B0543A"};
        for (int i = 0; i < tiers; i++) {
            const float out = width + 0.25f + deep * static_cast<float>(i),
                        y = wall - 0.35f + step * static_cast<float>(i);
            far.paint(mixed(low, tinted("40303C"), 0.35f), mixed(low, high, 0.55f), 0.08f);
            // The floor of a tier and the step behind it. It ends exactly where the next tier
            // starts, deep further out and step higher, so the tiers join without gaps.
            lathe({{out, y}, {out + deep, y}, {out + deep, y + step}});
            // More seats the further out a tier is, about one for each 0.8 of its arc: with a
            // width of 8 the first tier has 42. Some stay empty below, so that the crowd looks
            // uneven.
            const int seats = static_cast<int>(length / width * out / 0.8f);
            for (int k = 0; k < seats; k++) {
                if (far.random.unit() < 0.14f) continue;
                const float way = around((static_cast<float>(k) + far.between(0.2f, 0.8f)) / static_cast<float>(seats));
                const Vector3 seat = aside(way, out + 0.45f, y);
                const float tall = far.between(0.42f, 0.56f);
                auto any = [&](auto& colors) {
                    // The upper bound lies 0.01 below the number of colours because the cast cuts
                    // off: 7 clothes give 0 to 6.99 and so 0 to 6. With the full 7 the index could
                    // run past the end.
                    return tinted(
                        colors[static_cast<size_t>(far.between(0, static_cast<float>(std::size(colors)) - 0.01f))]);
                };
                const Color cloth = any(clothes), skin = any(skins), hair = any(hairs);
                far.paint(dimmed(cloth, 0.55f), cloth);
                far.tube(
                    {{0.19f, seat}, {0.2f, seat + Vector3{0, tall * 0.7f, 0}}, {0.08f, seat + Vector3{0, tall, 0}}}, 5);
                const Vector3 head = seat + Vector3{0, tall + 0.1f, 0};
                far.paint(skin, hair);
                far.ball(head, {0.15f, 0.17f, 0.15f}, 6);
                if (far.random.unit() < 0.22f) { // cheers
                    far.paint(cloth, skin);
                    for (float arm : {-1.0f, 1.0f}) {
                        // 90 degrees from the way out is sideways along the tier, and the negative
                        // "arm" mirrors it, so both arms rise beside the head.
                        const Vector3 to = aside(way + 90, 0.22f * arm);
                        far.tube({{0.045f, seat + to * 0.7f + Vector3{0, tall * 0.8f, 0}},
                                  {0.04f, seat + to * 1.3f + Vector3{0, tall + 0.38f, 0}}},
                                 3);
                    }
                }
            }
        }
        // An arcade with flags around the top.
        const float out = width + 0.5f + deep * static_cast<float>(tiers),
                    y = wall - 0.35f + step * static_cast<float>(tiers);
        far.paint(low, high, 0.06f);
        lathe({{out - 0.3f, y - 0.5f}, {out - 0.3f, y + 0.25f}, {out + 0.6f, y + 0.25f}});
        lathe({{out + 0.5f, y + 2.0f},
               {out - 0.25f, y + 2.0f},
               {out - 0.3f, y + 2.1f},
               {out - 0.3f, y + 2.5f},
               {out + 0.5f, y + 2.5f}});
        // Again the spaces are counted, so there is a post at each end of the arc: 5 tiers at a
        // width of 8 give 34 spaces and 35 posts. Every third post, starting with the first, has a
        // flag, blue and red in turn.
        const int posts = static_cast<int>(length / width * out / 1.5f);
        for (int i = 0; i <= posts; i++) {
            const float way = around(static_cast<float>(i) / static_cast<float>(posts));
            far.paint(low, high, 0.06f);
            far.tube({{0.26f, aside(way, out, y + 0.2f)},
                      {0.2f, aside(way, out, y + 0.4f)},
                      {0.18f, aside(way, out, y + 1.8f)},
                      {0.28f, aside(way, out, y + 2.05f)}},
                     6);
            if (i % 3) continue;
            const Color cloth = (i / 3) % 2 ? tinted("C8423A") : tinted("3668B8");
            far.paint("5A3C28", "8A6242");
            far.tube({{0.05f, aside(way, out, y + 2.4f)}, {0.035f, aside(way, out, y + 4.3f)}}, 5);
            pennant(aside(way, out, y + 3.9f), 1.3f, 0.75f, cloth);
        }
    }

    // ---- War ----

    void palisade() { // sharpened trunks
        const Color low = dark("4A3226"), high = light("A87C54");
        // Trunks are 0.23 thick at the foot but only 0.215 apart, so they touch.
        for (float x = -width / 2; x < width / 2; x += 0.215f) {
            const float high_ = height * solid.between(0.9f, 1.08f), lean = solid.around(0.05f),
                        bright = solid.between(0.8f, 1.08f);
            solid.paint(dimmed(low, bright), dimmed(high, bright));
            solid.tube({{0.115f, {x, -0.3f, 0}}, {0.105f, {x + lean, high_ - 0.34f, solid.around(0.03f)}}}, 7);
            solid.paint(dimmed(high, bright), mixed(high, tinted("FFE8C0"), 0.5f));
            // The point starts 0.01 below the top of the trunk and has the same lean, which hides
            // the joint. Its paint is paler, like freshly cut wood.
            solid.tube({{0.105f, {x + lean, high_ - 0.35f, 0}}, {0.01f, {x + lean, high_, 0}}}, 7);
        }
        solid.paint(dimmed(low, 0.8f), high, 0.1f);
        for (float y : {0.3f, 0.68f})
            beam({-width / 2, y * height, -0.15f}, {width / 2, y * height + solid.around(0.06f), -0.15f}, 0.05f);
        into.spots.push_back({{}, 0.8f});
    }

    void pavilion() { // a round tent of two colours with a pennant
        // Mind the colours: the piece's light one is the strong cloth, and its dark one the pale
        // stripe between.
        const Color cloth = light("3668B8"), pale = dark("F0E4CC");
        const float radius = width / 2, eaves = 0.52f * height;
        // Has to be even, or two stripes of the same colour would meet where the circle closes.
        constexpr int stripes = 14;
        for (int i = 0; i < stripes; i++) {
            const Color color = i % 2 ? cloth : pale;
            // One stripe of 360 / 14, about 26 degrees, from one height and distance to another.
            // What hangs is straight; the roof sags by up to 0.12 halfway, inwards and downwards
            // at once, and not at all at its ends, so it still meets the eaves and the pole.
            auto strip = [&](float from, float to, float out, float in, bool hangs) {
                const size_t first = leaves.here();
                leaves.sheet(3, 2, [&](float along, float across) {
                    const float a = (static_cast<float>(i) + across) / stripes * 360;
                    const float sag = hangs ? 0 : 0.12f * std::sin(along * pi);
                    return aside(a, std::lerp(out, in, along) - sag, std::lerp(from, to, along) - sag);
                });
                // Replaces the normals of this strip alone with ones that point away from the
                // tent's axis: level for what hangs, and also upwards for the roof. This counts on
                // the tent standing around 0,0,0, as the direction is taken straight from the
                // place of the vertex.
                for (size_t k = first; k < leaves.here(); k++) { // the light of its outside
                    Mesh::Vertex& vertex = leaves.vertices[k];
                    vertex.normal = Vector3{vertex.place.x, hangs ? 0.0f : 1.2f * radius, vertex.place.z}.normalized();
                }
            };
            leaves.paint(dimmed(color, 0.62f), dimmed(color, 0.92f));
            strip(-0.1f, eaves, radius * 0.96f, radius, true);
            leaves.paint(color, mixed(color, tinted("FFFFFF"), 0.1f));
            strip(eaves, height, radius * 1.14f, 0.04f, false);
            // The border below the eaves has the colours the other way round, and every second
            // flap is 0.06 shorter. At 1.15 radii it hangs just outside the edge of the roof, at
            // 1.14.
            leaves.paint(dimmed(cloth, 0.7f), i % 2 ? pale : cloth);
            strip(eaves - 0.24f + (i % 2 ? 0.06f : 0), eaves + 0.01f, radius * 1.15f, radius * 1.14f, true);
        }
        leaves.paint("1E1620", "2E2028"); // its entrance
        leaves.sheet(2, 3, [&](float along, float across) {
            // 34 degrees wide at the ground and a quarter of that, 8.5, at the top. It lies at
            // 1.01 radii, just in front of the wall, since at the same distance the two would
            // flicker.
            return aside(180 + (across - 0.5f) * 34 * (1 - 0.75f * along), radius * 1.01f, eaves * 0.92f * along);
        });
        solid.paint("5A3C28", "8A6242");
        solid.tube({{0.035f, {0, height - 0.2f, 0}}, {0.025f, {0, height + 1.1f, 0}}}, 6);
        solid.paint("B98A3A", "F2CE74");
        solid.ball({0, height + 0.02f, 0}, {0.1f, 0.08f, 0.1f}, 8);
        pennant({0, height + 0.88f, 0}, 0.95f, 0.45f, cloth);
        spot(radius + 0.6f);
    }

    void catapult() { // its arm drawn back
        solid.paint(dark("4A3020"), light("A87448"), 0.12f);
        for (float z : {-0.55f, 0.55f}) {
            beam({-1.5f, 0.5f, z}, {1.5f, 0.5f, z}, 0.1f);
            beam({-0.8f, 0.5f, z}, {0, 2.1f, z}, 0.08f);
            beam({0.8f, 0.5f, z}, {0, 2.1f, z}, 0.08f);
            // A wheel is made lying flat around 0,0,0, then turned upright and moved to its place.
            // Its radius equals the height of its middle, 0.46, so it stands on the ground. "from"
            // is taken anew for each wheel, or the earlier ones would be turned again.
            for (float x : {-1.1f, 1.1f}) {
                const size_t from = solid.here();
                solid.tube({{0.46f, {0, -0.07f, 0}}, {0.46f, {0, 0.07f, 0}}}, 14, true);
                solid.tube({{0.12f, {0, -0.12f, 0}}, {0.12f, {0, 0.12f, 0}}}, 8);
                solid.lay(from, {x, 0.46f, z * 1.32f}, Quaternion::euler(90, 0, 0), Vector3::one());
            }
        }
        for (float x : {-1.4f, 0.0f, 1.4f}) beam({x, 0.5f, -0.55f}, {x, 0.5f, 0.55f}, 0.09f);
        beam({0, 2.05f, -0.7f}, {0, 2.05f, 0.7f}, 0.09f);
        beam({-1.9f, 1.25f, 0}, {1.5f, 3.0f, 0}, 0.09f);
        solid.box({-1.75f, 0.98f, 0}, {0.34f, 0.38f, 0.34f});
        solid.ball({1.55f, 3.1f, 0}, {0.3f, 0.16f, 0.3f}, 10);
        solid.paint("5A5660", "A8A0A4", 0.1f);
        solid.ball({1.55f, 3.3f, 0}, {0.23f, 0.23f, 0.23f}, 8, 2, {}, true);
        spot(1.9f);
    }

    // ---- Wasteland ----

    void skull() { // of a giant king, still with his crown
        const Color low = dark("5E4A42"), high = light("E8D6B8");
        // The skull is built for a height of 1, and the last lay() scales everything in solid from
        // here on, so nothing else may be added to solid in between.
        const size_t from = solid.here();
        auto bone = [&](Vector3 at, Vector3 half, Quaternion turn = {}) { solid.ball(at, half, 18, 2.4f, turn); };
        solid.paint(low, high, 0.05f);
        bone({0, 0.6f, 0.06f}, {0.46f, 0.4f, 0.5f});
        bone({0, 0.3f, -0.24f}, {0.27f, 0.2f, 0.26f});
        for (float side : {-1.0f, 1.0f}) {
            bone({side * 0.2f, 0.62f, -0.4f}, {0.19f, 0.055f, 0.1f}, Quaternion::euler(0, 0, side * 14));
            bone({side * 0.33f, 0.36f, -0.27f}, {0.12f, 0.07f, 0.17f}, Quaternion::euler(0, side * -28, 0));
        }
        for (int i = 0; i < 7; i++) {
            const float a = (static_cast<float>(i) - 3) * 17;
            bone(aside(180 + a, 0.25f, 0.09f) + Vector3{0, 0, -0.23f}, {0.038f, 0.075f, 0.035f},
                 Quaternion::euler(0, a, 0));
        }
        solid.paint("140A10", "1E1014");
        for (float side : {-1.0f, 1.0f}) bone({side * 0.19f, 0.49f, -0.37f}, {0.13f, 0.115f, 0.1f});
        for (float side : {-1.0f, 1.0f})
            bone({side * 0.045f, 0.34f, -0.49f}, {0.035f, 0.06f, 0.03f}, Quaternion::euler(0, 0, side * -14));
        solid.paint("7A4E1C", "F0C25A", 0.05f);
        const size_t crown = solid.here();
        for (int i = 0; i < 12; i++) {
            const float way = 30.0f * static_cast<float>(i);
            if (i == 3) continue; // broken
            solid.box(aside(way, 0.37f, 0.05f), {0.105f, 0.05f, 0.02f}, Quaternion::euler(0, way, 0));
            if (i % 2 == 0) solid.tube({{0.05f, aside(way, 0.37f, 0.08f)}, {0.006f, aside(way, 0.39f, 0.27f)}}, 6);
        }
        // The crown is first tilted and set on the head by itself, still at height 1. The next
        // call then moves and scales it together with the bones; the other way round it would need
        // numbers that depend on the height.
        solid.lay(crown, {0.07f, 0.88f, 0.06f}, Quaternion::euler(-9, 10, -13), Vector3::one());
        solid.lay(from, {0, -0.06f * height, 0}, {}, Vector3::one() * height);
        lights.paint("C83A14", "FFA040");
        // The lights are apart from solid and miss its lay(), so they are scaled by hand. Their
        // 0.42 already allows for the skull sinking by 0.06, which takes the sockets from 0.49 to
        // 0.43.
        for (float side : {-1.0f, 1.0f})
            lights.ball(Vector3{side * 0.19f, 0.42f, -0.45f} * height, Vector3{0.035f, 0.03f, 0.03f} * height, 8);
        spot(0.7f * height);
    }

    void cloudSea() { // seen from above, out to the horizon; its tops are at 0
        const Color low = dark("7E90C8"), high = light("FFF2E6");
        for (int row = 0; row < 6; row++) {
            // Each row is 1.45 times as large as the one before and as much further away: the
            // first has size 2.2 at z = 6.2, the sixth 14.1 at 39.5. Six rows thus reach far out,
            // and later ones need fewer clouds, 11 instead of 15, to cover a wider stretch.
            const float size = 2.2f * std::pow(1.45f, static_cast<float>(row)), z = 2.8f * size;
            for (int i = row / 2 - 7; i <= 7 - row / 2; i++) {
                const Vector3 at{(static_cast<float>(i) + far.around(0.4f)) * 0.85f * size,
                                 far.between(-0.75f, -0.3f) * size, z + far.around(0.4f) * size};
                const float half = size * far.between(0.5f, 0.8f);
                far.paint(low, high);
                far.ball(at, Vector3{1, 0.72f, 1} * half, 12);
                for (int k = 0; k < 3; k++) {
                    far.paint(mixed(low, high, 0.45f), high);
                    // The smaller puffs sit above the middle and towards the camera, where they
                    // break up the outline that can be seen.
                    far.ball(at + Vector3{far.around(0.9f), far.between(0.15f, 0.5f), far.between(-0.7f, 0)} * half,
                             Vector3{1, 0.8f, 1} * (half * far.between(0.3f, 0.55f)), 10);
                }
            }
        }
    }

    void volcano() { // far away, with streams of fire
        const Color low = dark("1C1226"), high = light("3E2634");
        const float radius = width / 2, crater = 0.11f * width;
        constexpr int rows = 9;
        // Gives the surface for both the mountain and its streams. The power makes the foot flat
        // and the top steep: 40 wide, it is 9.7 out at half height instead of 12.2. The noise is
        // read along a circle and the rim has whole waves, so the surface closes without a seam
        // where across goes from 1 to 0. Only the last row lies above 0.95 and gets the jagged
        // rim.
        auto hill = [&](float t, float across) { // from its foot up to the rim
            const float a = across * 2 * pi, out = std::lerp(radius, crater, std::pow(t, 0.6f));
            const float rough =
                1 + 0.2f * (cloud(4 * std::sin(a) + 9, 4 * std::cos(a) + 5 * t) - 0.5f) * (1 - 0.4f * t);
            return Vector3{std::sin(a) * out * rough, height * (t + (t > 0.95f ? 0.05f * std::sin(9 * a) : 0)),
                           std::cos(a) * out * rough};
        };
        far.paint(low, high, 0.06f);
        far.sheet(rows, 72, hill, true);
        lights.paint("FF6A20", "FFE07A");
        lights.ball({0, height * 0.96f, 0}, {crater * 0.97f, height * 0.05f, crater * 0.97f}, 16);
        // Where each stream lies around the mountain, with 0.5 facing the camera, and the row at
        // which it ends: 2 runs almost to the foot, 6 stays near the top.
        for (auto [way, lowest] : {std::pair{0.455f, 5}, {0.52f, 2}, {0.585f, 6}}) {
            const float middle = way;
            const int foot = lowest;
            lights.paint("FF5010", "FFB040");
            lights.sheet(rows - foot, 1, [&](float along, float across) { // over the edges of the mountain's own rows
                // Takes exactly the heights of the mountain's own rows: with foot 5 these are 5/9,
                // 6/9 and so on up to 1. Heights in between would follow the curve while the
                // mountain is straight there, and the stream could sink into it. It is also pushed
                // outwards by 0.008 of the width.
                const float t = std::lerp(static_cast<float>(foot) / rows, 1.0f, along);
                const float bent = middle + 0.006f * std::sin(11 * t + 40 * middle);
                const Vector3 on = hill(t, bent + (across - 0.5f) * 0.014f * (0.35f + along));
                return on + Vector3{on.x, 0, on.z}.normalized() * (0.008f * width);
            });
        }
    }

    void horn() { // a rib or tusk that rises and bends to the right
        const Color low = dark("6E5A4A"), high = light("F0E0C0");
        const size_t from = solid.here();
        constexpr int rows = 12;
        // The middle line, from t = 0 at 0.3 below the ground to the tip. With a height of 4 it
        // first swings 0.58 to the left at t = 0.5 and ends 2.48 to the right and 3.67 high.
        auto middle = [&](float t) {
            return Vector3{height * (0.62f * t * t - 0.3f * std::sin(t * pi)), height * std::sin(t * 1.45f) - 0.3f, 0};
        };
        solid.paint(low, high, 0.06f);
        solid.sheet(rows, 9, [&](float along, float across) {
            // The direction of the line, from two points close by on either side. Turned by a
            // quarter within the plane it gives one axis of the cross-section, and z is the other,
            // so the horn keeps its thickness through the bend.
            const Vector3 way = (middle(along + 0.01f) - middle(along - 0.01f)).normalized();
            const float a = across * 2 * pi;
            // A radius of 0 at both ends closes the horn. In between it starts from half the
            // width, thins towards a tenth, and the sine adds shallow ridges.
            const float out = along == 0 || along == 1
                                  ? 0.0f
                                  : width / 2 * (1 - 0.9f * std::pow(along, 1.6f)) * (1 + 0.08f * std::sin(21 * along));
            return middle(along) + Vector3{-way.y, way.x, 0} * (out * std::cos(a)) +
                   Vector3{0, 0, out * 1.15f * std::sin(a)};
        });
        solid.dent(from, 0.1f, 2.5f);
        spot(width + 0.5f);
    }
};

} // namespace

void buildSight(PlaceMeshes& into, const PlacePiece& piece) {
    using Kind = PlacePiece::Kind;
    // Runs one builder with the sizes to use where the piece gives none. A 0 in the list below
    // stands for a size its builder doesn't read: the feast has no use for a height, the catapult
    // for neither.
    const auto sight = [&](float height, float width, void (Sight::*build)()) {
        Sight made(into, piece, height, width);
        (made.*build)();
        // Has to follow the builder, while "made" still exists, or windows, flames and embers
        // would be missing.
        made.shine();
    };
    switch (piece.kind) {
        case Kind::Battlement: return sight(3, 6, &Sight::battlement);
        case Kind::Bastion: return sight(5, 2.4f, &Sight::bastion);
        case Kind::Grille: return sight(2.6f, 2.4f, &Sight::grille);
        case Kind::Stairs: return sight(3, 5, &Sight::stairs);
        case Kind::Feast: return sight(0, 5, &Sight::feast);
        case Kind::Kettle: return sight(2.3f, 1.3f, &Sight::kettle);
        case Kind::Hearth: return sight(4.6f, 4, &Sight::hearth);
        case Kind::Globe: return sight(2, 0, &Sight::globe);
        case Kind::Hoard: return sight(0.8f, 2.4f, &Sight::hoard);
        case Kind::Treasures: return sight(3.4f, 1.9f, &Sight::treasures);
        case Kind::Cat: return sight(3, 0, &Sight::cat);
        case Kind::Stand: return sight(5, 8, &Sight::stand);
        case Kind::Palisade: return sight(2.1f, 4, &Sight::palisade);
        case Kind::Pavilion: return sight(2.7f, 2.4f, &Sight::pavilion);
        case Kind::Catapult: return sight(0, 0, &Sight::catapult);
        case Kind::Horn: return sight(4, 0.55f, &Sight::horn);
        case Kind::Skull: return sight(2.6f, 0, &Sight::skull);
        case Kind::CloudSea: return sight(0, 0, &Sight::cloudSea);
        case Kind::Volcano: return sight(16, 40, &Sight::volcano);
        // A new kind without a case of its own above ends up here, and not in an error of this
        // function.
        default: return buildThing(into, piece);
    }
}

} // namespace game

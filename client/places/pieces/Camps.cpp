/*
 * Builds the things found in a camp, such as tents, carts, barrels and lanterns, out of painted
 * basic shapes around 0,0,0. Most methods build one kind of piece and are listed in the table at
 * the end; lamp() and soup() are parts that lantern(), pot() and kettle() place. Wood, metal and
 * stone go to `solid`, cloth to `leaves` and soup to `glow`. Each of these keeps its last paint()
 * until the next one, so the order of colours and shapes matters.
 */
#include <algorithm>
#include <cmath>

#include "client/places/PieceBuilder.h"

namespace game {
namespace {

struct Camps : PieceBuilder {
    void tent() {
        leaves.paint("A8814E", "F0DCA8");
        leaves.sheet(6, 16, [](float along, float across) {
            // The height peaks where x is 0. With 16 columns, this is column 8, so vertices lie on
            // the ridge; an odd number would cut it off. The cloth sags by 0.06 half way along and
            // not at its ends.
            const float x = across * 2 - 1;
            return Vector3{x, 1.5f * (1 - std::abs(x)) - 0.06f * std::sin(along * pi), (along - 0.5f) * 1.9f};
        });
        spot(1.2f);
    }

    void pavilion() { // a round tent of two colours with a pennant
        const Color cloth = light("3668B8"), pale = dark("F0E4CC");
        const float radius = width / 2, eaves = 0.52f * height;
        // Must be even, or the last and the first strip would have the same colour.
        constexpr int stripes = 14;
        for (int i = 0; i < stripes; i++) {
            const Color color = i % 2 ? cloth : pale;
            auto strip = [&](float from, float to, float out, float in, bool hangs) {
                const size_t first = leaves.here();
                leaves.sheet(3, 2, [&](float along, float across) {
                    const float a = (static_cast<float>(i) + across) / stripes * 360;
                    // The sag is 0 at both edges of the strip, so the roof still meets the eaves
                    // and the tip.
                    const float sag = hangs ? 0 : 0.12f * std::sin(along * pi);
                    return aside(a, std::lerp(out, in, along) - sag, std::lerp(from, to, along) - sag);
                });
                // All normals point outwards, so that the light shows one round tent instead of single strips.
                for (size_t k = first; k < leaves.here(); k++) {
                    Mesh::Vertex& vertex = leaves.vertices[k];
                    // At the eaves, a roof normal rises by about 46 degrees; near the tip it
                    // points almost straight up. sheet() has set other normals, so this has to
                    // follow it.
                    vertex.normal = Vector3{vertex.place.x, hangs ? 0.0f : 1.2f * radius, vertex.place.z}.normalized();
                }
            };
            leaves.paint(dimmed(color, 0.62f), dimmed(color, 0.92f));
            strip(-0.1f, eaves, radius * 0.96f, radius, true);
            leaves.paint(color, mixed(color, tinted("FFFFFF"), 0.1f));
            // The roof leaves a hole with a radius of 0.04 at the tip, which the ball on the pole
            // covers.
            strip(eaves, height, radius * 1.14f, 0.04f, false);
            leaves.paint(dimmed(cloth, 0.7f), i % 2 ? pale : cloth);
            // Odd strips of the hanging border end 0.06 higher. The border reaches 0.01 above the
            // eaves, so that it overlaps the roof.
            strip(eaves - 0.24f + (i % 2 ? 0.06f : 0), eaves + 0.01f, radius * 1.15f, radius * 1.14f, true);
        }
        leaves.paint("1E1620", "2E2028"); // the entrance
        leaves.sheet(2, 3, [&](float along, float across) {
            // 180 degrees faces the camera. The opening narrows from 34 degrees at the foot to 8.5
            // at the top, and lies just outside the wall so that the wall doesn't cover it.
            return aside(180 + (across - 0.5f) * 34 * (1 - 0.75f * along), radius * 1.01f, eaves * 0.92f * along);
        });
        solid.paint("5A3C28", "8A6242");
        solid.tube({{0.035f, {0, height - 0.2f, 0}}, {0.025f, {0, height + 1.1f, 0}}}, 6);
        solid.paint("B98A3A", "F2CE74");
        solid.ball({0, height + 0.02f, 0}, {0.1f, 0.08f, 0.1f}, 8);
        pennant({0, height + 0.88f, 0}, 0.95f, 0.45f, cloth);
        spot(radius + 0.6f);
    }

    void palisade() { // sharpened trunks
        const Color low = dark("4A3226"), high = light("A87C54");
        // The trunks are 0.23 thick at the foot but only 0.215 apart, so they overlap there. A
        // width of 4 gives 19 of them.
        for (float x = -width / 2; x < width / 2; x += 0.215f) {
            const float high_ = height * solid.between(0.9f, 1.08f), lean = solid.around(0.05f),
                        bright = solid.between(0.8f, 1.08f);
            solid.paint(dimmed(low, bright), dimmed(high, bright));
            solid.tube({{0.115f, {x, -0.3f, 0}}, {0.105f, {x + lean, high_ - 0.34f, solid.around(0.03f)}}}, 7);
            solid.paint(dimmed(high, bright), mixed(high, tinted("FFE8C0"), 0.5f));
            // The point starts 0.01 below the end of the trunk and uses the same lean, so that
            // both stay joined.
            solid.tube({{0.105f, {x + lean, high_ - 0.35f, 0}}, {0.01f, {x + lean, high_, 0}}}, 7);
        }
        solid.paint(dimmed(low, 0.8f), high, 0.1f);
        for (float y : {0.3f, 0.68f})
            beam({-width / 2, y * height, -0.15f}, {width / 2, y * height + solid.around(0.06f), -0.15f}, 0.05f);
        spot(0.8f);
    }

    void catapult() { // a catapult with its arm drawn back
        solid.paint(dark("4A3020"), light("A87448"), 0.12f);
        for (float z : {-0.55f, 0.55f}) {
            beam({-1.5f, 0.5f, z}, {1.5f, 0.5f, z}, 0.1f);
            beam({-0.8f, 0.5f, z}, {0, 2.1f, z}, 0.08f);
            beam({0.8f, 0.5f, z}, {0, 2.1f, z}, 0.08f);
            for (float x : {-1.1f, 1.1f}) {
                // tube() only makes level rings, so the wheel is built lying at 0,0,0 and lay()
                // then tips it upright. Its centre is as high as its radius, 0.46, so it stands on
                // the ground.
                const size_t from = solid.here();
                solid.tube({{0.46f, {0, -0.07f, 0}}, {0.46f, {0, 0.07f, 0}}}, 14, true);
                solid.tube({{0.12f, {0, -0.12f, 0}}, {0.12f, {0, 0.12f, 0}}}, 8);
                solid.lay(from, {x, 0.46f, z * 1.32f}, Quaternion::euler(90, 0, 0), Vector3::one());
            }
        }
        for (float x : {-1.4f, 0.0f, 1.4f}) beam({x, 0.5f, -0.55f}, {x, 0.5f, 0.55f}, 0.09f);
        beam({0, 2.05f, -0.7f}, {0, 2.05f, 0.7f}, 0.09f);
        // At x 0 the arm is 2.23 high, just above the crossbar at 2.05.
        beam({-1.9f, 1.25f, 0}, {1.5f, 3.0f, 0}, 0.09f);
        solid.box({-1.75f, 0.98f, 0}, {0.34f, 0.38f, 0.34f});
        solid.ball({1.55f, 3.1f, 0}, {0.3f, 0.16f, 0.3f}, 10);
        solid.paint("5A5660", "A8A0A4", 0.1f);
        solid.ball({1.55f, 3.3f, 0}, {0.23f, 0.23f, 0.23f}, 8, 2, {}, true);
        spot(1.9f);
    }

    void banner() {
        const float h = height;
        solid.paint("5A3C28", "8A6242");
        solid.tube({{0.035f, {0, -0.2f, 0}}, {0.03f, {0, h, 0}}}, 8);
        solid.ball({0, h - 0.1f, 0}, {0.42f, 0.025f, 0.025f}, 8, 6);
        solid.paint("B98A3A", "F2CE74");
        solid.ball({0, h + 0.05f, 0}, {0.06f, 0.09f, 0.06f}, 8, 1.4f);
        const Color cloth = light("A8383A");
        leaves.paint(cloth * Color{0.62f, 0.55f, 0.66f, 1}, cloth);
        auto hanging = [&](float along, float across) { // `along`: 0 at the lower end, 1 at the top
            // With a height of 3.2, the lower edge is at 1.48 at the sides and 1.68 in the middle,
            // which gives two tails. The waves grow with `down`, so the top stays on the bar.
            const float x = across * 2 - 1, down = 1 - along, low = 1.72f - 0.2f * (1 - std::abs(x));
            return Vector3{0.36f * x, h - 0.1f - (low - 0.1f) * down,
                           -0.05f + 0.05f * down * std::sin(5 * x + 3 * down)};
        };
        leaves.sheet(8, 8, hanging);
        const Color sign = dark("E8C15A");
        solid.paint(dimmed(sign, 0.8f), sign);
        solid.ball({0, h - 0.85f, -0.07f}, {0.17f, 0.17f, 0.02f}, 12);
        solid.ball({0, h - 0.62f, -0.07f}, {0.06f, 0.13f, 0.02f}, 8);
    }

    void barrel() {
        solid.paint("5E3C26", "A87448", 0.15f);
        std::vector<Ring> rings;
        for (int i = 0; i <= 6; i++) {
            // The radius swells from 0.27 at the ends to 0.34 half way up; the hoops below are
            // wide enough to stand out from it at their heights.
            const float t = static_cast<float>(i) / 6;
            rings.push_back({0.27f + 0.07f * std::sin(t * pi), {0, 0.8f * t, 0}});
        }
        solid.tube(rings, 24);
        solid.paint("3C4048", "7A828C");
        for (float y : {0.14f, 0.62f}) solid.tube({{0.325f, {0, y - 0.025f, 0}}, {0.33f, {0, y + 0.025f, 0}}}, 24);
        spot(0.6f);
    }

    void drum() {
        solid.paint("7A2A26", "C4483A", 0.1f);
        solid.tube({{0.33f, {0, 0.03f, 0}}, {0.33f, {0, 0.45f, 0}}}, 24);
        solid.paint("D8C8A4", "FFF2D6");
        for (float y : {0.02f, 0.46f}) solid.tube({{0.36f, {0, y - 0.03f, 0}}, {0.36f, {0, y + 0.03f, 0}}}, 24);
    }

    void crate() {
        solid.paint("6A4830", "9A6E48");
        solid.box({0, 0.3f, 0}, {0.28f, 0.28f, 0.28f});
        solid.paint("7E5636", "C08A58", 0.1f);
        for (float x : {-0.28f, 0.28f})
            for (float z : {-0.28f, 0.28f}) {
                solid.box({x, 0.3f, z}, {0.04f, 0.3f, 0.04f});
                for (float y : {0.04f, 0.56f}) {
                    // The conditions build each edge board once, though two corners share it.
                    if (x > 0) solid.box({0, y, z}, {0.28f, 0.035f, 0.04f});
                    if (z > 0) solid.box({x, y, 0}, {0.04f, 0.035f, 0.28f});
                }
            }
        spot(0.7f);
    }

    void cart() { // a cart with two wheels and a load of hay
        solid.paint("5A3A26", "A87448", 0.1f);
        solid.box({0, 0.62f, 0}, {0.85f, 0.05f, 0.5f});
        for (float z : {-0.5f, 0.5f})
            for (float y : {0.78f, 0.98f}) solid.box({0, y, z}, {0.88f, 0.07f, 0.03f}, Quaternion::euler(z * 16, 0, 0));
        for (float z : {-0.28f, 0.28f}) beam({0.8f, 0.6f, z}, {2.0f, 0.12f, z}, 0.04f);
        for (float z : {-0.62f, 0.62f}) {
            // Twelve short boards, 30 degrees apart, form the rim; each is turned by -a to follow
            // it, and every second one gets a spoke.
            for (int i = 0; i < 12; i++) {
                const float a = 30.0f * static_cast<float>(i);
                solid.box({std::sin(a * pi / 180) * 0.46f, 0.48f + std::cos(a * pi / 180) * 0.46f, z},
                          {0.13f, 0.045f, 0.04f}, Quaternion::euler(0, 0, -a));
                if (i % 2 == 0)
                    beam({0, 0.48f, z}, {std::sin(a * pi / 180) * 0.44f, 0.48f + std::cos(a * pi / 180) * 0.44f, z},
                         0.022f);
            }
            solid.ball({0, 0.48f, z}, {0.09f, 0.09f, 0.07f}, 8);
        }
        // Taken before the hay is added, so that dent() leaves the cart itself straight.
        const size_t from = solid.here();
        solid.paint("A8843C", "F0D484", 0.2f);
        solid.ball({0, 0.95f, 0}, {0.8f, 0.42f, 0.44f}, 14, 2.6f, {}, true);
        solid.dent(from, 0.22f, 3);
        spot(1.2f);
    }

    void basin() {
        solid.paint("4A4048", "8E7C70");
        // tube() closes its last and widest ring, so the top is a flat disc at 0.9.
        solid.tube(
            {{0.2f, {}}, {0.09f, {0, 0.1f, 0}}, {0.08f, {0, 0.6f, 0}}, {0.22f, {0, 0.72f, 0}}, {0.36f, {0, 0.9f, 0}}},
            14);
        spot(0.5f);
    }

    void torch() {
        solid.paint("4A3226", "8A6242");
        solid.tube({{0.03f, {0, -0.35f, 0.12f}}, {0.05f, {0, 0.12f, -0.2f}}}, 8);
        solid.ball({0, -0.2f, 0.1f}, {0.08f, 0.08f, 0.12f}, 8);
    }

    void lamp(Vector3 at) { // a lantern that hangs from a point 0.34 metres above `at`
        shine(at, {0.095f, 0.125f, 0.095f}, light("FFD27A"));
        solid.paint("2A2026", "5A4640");
        beam(at + Vector3{0, 0.13f, 0}, at + Vector3{0, 0.34f, 0}, 0.01f);
        solid.tube({{0.17f, at + Vector3{0, 0.13f, 0}}, {0.03f, at + Vector3{0, 0.25f, 0}}}, 4, true);
        solid.box(at - Vector3{0, 0.145f, 0}, {0.12f, 0.025f, 0.12f});
        for (float x : {-0.1f, 0.1f})
            for (float z : {-0.1f, 0.1f}) beam(at + Vector3{x, -0.13f, z}, at + Vector3{x, 0.13f, z}, 0.014f);
    }

    void lantern() { // a lantern on a post; scenes add a Lamp for its light
        solid.paint("33262A", "6A4E42");
        solid.tube({{0.09f, {0, -0.2f, 0}}, {0.06f, {0, 0.1f, 0}}, {0.045f, {0, height, 0}}}, 7);
        beam({-0.06f, height - 0.08f, 0}, {0.42f, height - 0.08f, 0}, 0.03f);
        beam({0, height - 0.42f, 0}, {0.26f, height - 0.1f, 0}, 0.022f);
        // The lamp's upper end is 0.34 higher, at height - 0.1, which is 0.02 below the middle of
        // the bar.
        lamp({0.36f, height - 0.44f, 0});
        spot(0.5f);
    }

    void soup(Vector3 at, float radius) { // an iron kettle full of soup
        solid.paint("1E1A22", "5E5662", 0.04f);
        solid.sheet(9, 20, [&](float along, float across) { // the kettle, from its foot up over the rim
            // `bow` runs from 0 at the foot to 2.05 radians, past the widest part at 1.57, so the
            // neck is narrower than the belly. With 9 rows, the last two form the rim at 1.04 of
            // the radius.
            const float a = across * 2 * pi, bow = std::min(along / 0.8f, 1.0f) * 2.05f;
            const float out = along == 0 ? 0 : radius * (along > 0.85f ? 1.04f : std::sin(bow));
            return at + Vector3{std::sin(a) * out,
                                radius * (along > 0.85f ? 0.5f + 0.6f * (along - 0.85f) : -std::cos(bow)),
                                std::cos(a) * out};
        });
        glow.paint("C86A1E", "F0B048", 0.2f);
        glow.ball(at + Vector3{0, 0.47f * radius, 0}, {0.95f * radius, 0.08f * radius, 0.95f * radius}, 18);
        glow.paint("E89A3C", "FFE090");
        // At most 0.75 + 0.15 = 0.9 of the radius from the middle, the lumps stay within the
        // soup's 0.95.
        for (int i = 0; i < 7; i++)
            glow.ball(at + aside(solid.between(0, 360), radius * solid.between(0.1f, 0.75f), 0.52f * radius),
                      Vector3::one() * (radius * solid.between(0.07f, 0.15f)), 8);
    }

    // The foot lies one radius below the centre, so the pot stands at y 0.
    void pot() { soup({0, 0.5f * width, 0}, width / 2); }
    void kettle() { // a kettle that hangs from three poles, over a fire that scenes add
        solid.paint("4A3226", "9A6E4A", 0.1f);
        for (float angle : {30.0f, 150.0f, 270.0f}) beam(aside(angle, 0.42f * height), {0, height, 0}, 0.05f);
        solid.paint("1E1A22", "5E5662");
        solid.tube({{0.02f, {0, 0.62f * height, 0}}, {0.02f, {0, 0.97f * height, 0}}}, 5);
        // At the usual size, the foot hangs at 0.97 - 0.65 = 0.32, above the upper ends of the
        // logs at 0.24. A wider kettle hangs lower.
        soup({0, 0.42f * height, 0}, width / 2);
        solid.paint("3A2A24", "7A5A40", 0.2f);
        for (int i = 0; i < 6; i++) {
            const float angle = 60.0f * static_cast<float>(i);
            beam(aside(angle, 0.55f, 0.05f), aside(angle, 0.05f, 0.24f), 0.07f);
        }
        spot(1.3f);
    }
};

// The numbers are the usual height and width; kinds whose method reads neither have none.
const PieceKinds kinds{
    {"Tent", &Camps::tent},
    {"Pavilion", &Camps::pavilion, 2.7f, 2.4f},
    {"Palisade", &Camps::palisade, 2.1f, 4},
    {"Catapult", &Camps::catapult},
    {"Banner", &Camps::banner, 3.2f},
    {"Barrel", &Camps::barrel},
    {"Drum", &Camps::drum},
    {"Crate", &Camps::crate},
    {"Cart", &Camps::cart},
    {"Basin", &Camps::basin},
    {"Torch", &Camps::torch},
    {"Lantern", &Camps::lantern, 2.1f},
    {"Pot", &Camps::pot, 0.6f, 0.6f},
    {"Kettle", &Camps::kettle, 2.3f, 1.3f},
};

} // namespace
} // namespace game

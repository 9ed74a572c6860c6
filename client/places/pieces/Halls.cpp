#include <algorithm>
#include <cmath>

#include "client/places/PieceBuilder.h"

namespace game {
namespace {

struct Halls : PieceBuilder {
    void throne() {
        const PieceColors gold{tinted("9A6A2A"), tinted("F4CE72")};
        const Color cloth = light("A8304A");
        solid.paint("3E2A2E", "7E5648", 0.06f);
        solid.box({0, 0.35f, 0}, {0.55f, 0.35f, 0.45f});
        solid.box({0, 1.45f, 0.4f}, {0.55f, 1.2f, 0.09f});
        solid.paint(gold.dark, gold.light);
        for (float side : {-1.0f, 1.0f}) {
            solid.tube({{0.08f, {side * 0.6f, 0, 0.4f}}, {0.07f, {side * 0.6f, 2.75f, 0.4f}}}, 10);
            solid.ball({side * 0.6f, 2.88f, 0.4f}, {0.12f, 0.15f, 0.12f}, 12);
            solid.tube({{0.07f, {side * 0.58f, 0, -0.42f}}, {0.06f, {side * 0.58f, 1.02f, -0.42f}}}, 10);
            solid.ball({side * 0.58f, 1.1f, -0.42f}, {0.1f, 0.1f, 0.1f}, 12);
            solid.box({side * 0.58f, 1, 0}, {0.075f, 0.05f, 0.45f});
            solid.box({side * 0.3f, 2.86f, 0.4f}, {0.36f, 0.06f, 0.07f}, Quaternion::euler(0, 0, side * -32));
        }
        solid.ball({0, 3.18f, 0.38f}, {0.2f, 0.2f, 0.1f}, 14);
        const size_t gem = solid.here();
        solid.paint(cloth, cloth);
        solid.ball({0, 3.18f, 0.3f}, {0.1f, 0.1f, 0.06f}, 10);
        solid.shade(gem, {1, 1, 1, 0.4f});
        solid.paint(dimmed(cloth, 0.6f), cloth);
        solid.ball({0, 0.75f, -0.02f}, {0.48f, 0.11f, 0.42f}, 14, 5);
        solid.ball({0, 1.7f, 0.3f}, {0.42f, 0.85f, 0.07f}, 14, 5);
        spot(1.3f);
    }

    // A tall window with a pointed arch, lit from outside. 0,0,0 is the middle of its lower edge.
    void window() {
        const float half = width / 2, h = height;
        const PieceColors glass = colorsOf("3E62A8", "A8D4F0");
        const float straight = h - 1.5f * half;
        auto reach = [&](float y) { // half of the window's width at this height
            const float up = std::clamp((y - straight) / (h - straight), 0.0f, 1.0f);
            return half * std::sqrt(1 - up * up);
        };
        const size_t pane = leaves.here(); // the panes are in `leaves`, since they must be visible from both sides
        const Color tints[] = {glass.light,      mixed(glass.dark, glass.light, 0.5f),       glass.dark,
                               tinted("E8B45A"), mixed(glass.light, tinted("FFFFFF"), 0.5f), tinted("C8506A")};
        const int rows = static_cast<int>(h / 0.3f);
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < 4; column++) {
                const float low = h * static_cast<float>(row) / static_cast<float>(rows),
                            top = h * static_cast<float>(row + 1) / static_cast<float>(rows);
                auto corner = [&](float y, int side) {
                    return Vector3{(static_cast<float>(column + side) / 2 - 1) * reach(std::min(y, h - 0.001f)), y, 0};
                };
                const bool figure = (row + (column == 1 || column == 2 ? 1 : 0)) % 3 == 0;
                const Color tint = figure ? tints[3 + static_cast<size_t>(solid.between(0, 2.99f))]
                                          : tints[static_cast<size_t>(solid.between(0, 2.99f))];
                const Color lower = dimmed(tint, 0.82f + 0.3f * low / h);
                leaves.triangle(corner(low, 0), corner(top, 0), corner(top, 1), {0, 0, -1}, lower, lower);
                leaves.triangle(corner(low, 0), corner(top, 1), corner(low, 1), {0, 0, -1}, lower, lower);
            }
        leaves.shade(pane, glowing);
        solid.paint("2A2630", "4E4858");
        for (int column = -1; column <= 1; column++)
            solid.tube({{0.022f, {static_cast<float>(column) * half / 2, 0, -0.02f}},
                        {0.022f,
                         {static_cast<float>(column) * half / 2, column ? 0.93f * h - 0.3f * half : h, -0.02f}}},
                       5);
        for (int row = 1; row < rows; row++) {
            const float y = h * static_cast<float>(row) / static_cast<float>(rows);
            solid.branch({{0.018f, {-reach(y), y, -0.02f}}, {0.018f, {reach(y), y, -0.02f}}}, 5);
        }
        for (float side : {-1.0f, 1.0f}) {
            for (float y = 0.2f; y < straight; y += 0.4f)
                block({side * (half + 0.1f), y, -0.05f}, {0.16f, 0.205f, 0.2f}, {}, solid.between(0.95f, 1.1f));
            for (int i = 0; i < 4; i++) {
                const float y = std::lerp(straight, h, (static_cast<float>(i) + 0.5f) / 4);
                const float slant = std::atan2(reach(y - 0.15f) - reach(std::min(y + 0.15f, h)), 0.3f) * 180 / pi;
                block({side * (reach(y) + 0.1f), y + 0.06f, -0.05f}, {0.15f, 0.21f, 0.2f},
                      Quaternion::euler(0, 0, side * slant), solid.between(0.95f, 1.1f));
            }
        }
        block({0, h + 0.12f, -0.06f}, {0.18f, 0.2f, 0.22f}, {}, 1.1f);
        block({0, -0.1f, -0.1f}, {half + 0.3f, 0.1f, 0.28f}, {}, 1.1f);
    }

    void candles() { // an iron stand with five candles
        const float h = height;
        solid.paint("2E2A34", "6A6270");
        solid.tube({{0.24f, {0, 0, 0}}, {0.2f, {0, 0.05f, 0}}, {0.04f, {0, 0.12f, 0}}, {0.03f, {0, h + 0.09f, 0}}}, 10);
        for (int i = 0; i < 5; i++) {
            const float x = (static_cast<float>(i) - 2) * 0.2f, y = h + 0.1f - 0.06f * std::abs(x) * 5;
            solid.paint("2E2A34", "6A6270");
            if (i != 2)
                solid.branch({{0.018f, {0, h - 0.25f, 0}}, {0.018f, {x * 0.8f, h - 0.2f, 0}}, {0.018f, {x, y, 0}}}, 6);
            solid.tube({{0.02f, {x, y - 0.02f, 0}}, {0.07f, {x, y + 0.02f, 0}}}, 8);
            const float tall = solid.between(0.14f, 0.26f);
            const size_t wax = solid.here();
            solid.paint("D8C49A", "FFF2D0");
            solid.tube({{0.038f, {x, y, 0}}, {0.034f, {x, y + tall, 0}}}, 8);
            solid.shade(wax, {1, 1, 1, 0.6f});
            const size_t flame = solid.here();
            solid.paint("FFC04A", "FFF6C8");
            solid.tube({{0.012f, {x, y + tall + 0.01f, 0}},
                        {0.03f, {x, y + tall + 0.05f, 0}},
                        {0.004f, {x, y + tall + 0.14f, 0}}},
                       7);
            solid.shade(flame, glowing);
        }
        spot(0.5f);
    }

    void shelf() { // a shelf full of books
        const float w = width, h = height;
        const PieceColors wood = colorsOf("4A3024", "8A5E3E");
        solid.paint(wood.dark, wood.light, 0.1f);
        for (float x : {-0.5f, 0.5f}) solid.box({x * w, h / 2, 0}, {0.05f, h / 2, 0.2f});
        solid.box({0, h / 2, 0.17f}, {w / 2, h / 2, 0.02f});
        solid.box({0, h, 0}, {w / 2 + 0.1f, 0.06f, 0.25f});
        const int boards = static_cast<int>(h / 0.5f);
        const char* const covers[] = {"9A3E3A", "3E5E8A", "C89A4A", "4E7A56", "7A4E86", "B8A684"};
        for (int i = 0; i < boards; i++) {
            const float y = 0.08f + static_cast<float>(i) * (h - 0.1f) / static_cast<float>(boards);
            solid.paint(wood.dark, wood.light, 0.1f);
            solid.box({0, y, 0}, {w / 2, 0.03f, 0.19f});
            for (float x = -w / 2 + 0.09f; x < w / 2 - 0.12f;) {
                const float thick = solid.between(0.05f, 0.1f), tall = solid.between(0.24f, 0.36f);
                const Color cover = tinted(covers[static_cast<size_t>(solid.between(0, 5.99f))]);
                solid.paint(dimmed(cover, 0.7f), cover);
                const bool leans = solid.between(0, 1) > 0.88f;
                solid.box({x + thick / 2, y + 0.03f + tall / 2, -0.02f}, {thick / 2, tall / 2, 0.13f},
                          Quaternion::euler(0, 0, leans ? 12 : 0));
                x += thick + (leans ? 0.09f : solid.between(0, 1) > 0.93f ? 0.16f : 0.006f);
            }
        }
        spot(1);
    }

    void hearth() { // a fireplace with a hood, high enough to roast an ox; scenes add the fire
        const Color low = dark("6A4E48"), high = light("D0AE94");
        const float half = width / 2, open = 0.46f * height;
        for (float side : {-1.0f, 1.0f})
            for (int i = 0; static_cast<float>(i) * 0.36f < open; i++)
                hewn({side * (half - 0.3f), 0.18f + 0.36f * static_cast<float>(i), -0.25f},
                     {i % 2 ? 0.36f : 0.31f, 0.19f, 0.5f}, Quaternion::euler(0, solid.around(2), 0), low, high);
        solid.paint("4A2E20", "8A5C3C", 0.06f);
        solid.box({0, open + 0.16f, -0.4f}, {half + 0.22f, 0.16f, 0.5f});
        const int rows = static_cast<int>((height - open) / 0.36f);
        for (int row = 0; row < rows; row++) {
            const float t = (static_cast<float>(row) + 0.5f) / static_cast<float>(rows),
                        reach = std::lerp(half, 0.52f * half, t);
            const int blocks = std::max(3, static_cast<int>(reach / 0.36f));
            for (int i = 0; i < blocks; i++) {
                const float each = 2 * reach / static_cast<float>(blocks),
                            x = (static_cast<float>(i) + (row % 2 ? 0.6f : 0.4f)) * each - reach;
                hewn({x, open + 0.5f + 0.36f * static_cast<float>(row), std::lerp(-0.42f, 0.0f, t)},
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
        glow.paint("D8381C", "FFB040", 0.4f);
        glow.ball({0, 0.08f, -0.05f}, {half - 0.55f, 0.13f, 0.3f}, 16, 2, {}, true);
        solid.paint("A07A34", "F2CE74");
        for (int i = 0; i < 5; i++) { // plates on the mantel
            const float x = (static_cast<float>(i) - 2) * 0.4f * half;
            solid.ball({x, open + 0.56f, -0.62f}, {0.24f, 0.24f, 0.035f}, 14, 2, Quaternion::euler(-10, 0, 0));
        }
        spot(half + 0.8f);
    }

    void globe() { // a globe of the heavens in rings of brass
        const float radius = 0.36f * height;
        const Vector3 middle{0, height - radius - 0.08f, 0};
        solid.paint(dark("1E3A6E"), light("4E86C0"), 0.03f);
        solid.ball(middle, Vector3::one() * (0.86f * radius), 22);
        glow.paint("FFE9A0", "FFF8DC");
        for (int i = 0; i < 26; i++) {
            const Vector3 out = Vector3{solid.around(1), solid.around(0.9f), -solid.between(0.1f, 1)}.normalized();
            glow.ball(middle + out * (0.86f * radius), Vector3::one() * solid.between(0.012f, 0.03f), 6);
        }
        solid.paint("8A5E22", "F2C868");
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
        for (float angle : {0.0f, 120.0f, 240.0f})
            beam(aside(angle, 0.9f * radius), middle - Vector3{0, radius, 0} + aside(angle, 0.2f * radius), 0.05f);
        solid.tube({{0.16f, middle - Vector3{0, radius + 0.12f, 0}}, {0.1f, middle - Vector3{0, radius - 0.02f, 0}}},
                   10);
        spot(radius + 0.4f);
    }

    void bed() { // a forgotten four-poster with monsters below it
        const Color wood = dark("4A2E3A"), cloth = light("7A58C0");
        const float half = width / 2;
        solid.paint(dimmed(wood, 0.7f), mixed(wood, tinted("FFC8A0"), 0.3f), 0.08f);
        for (float x : {-half, half})
            for (float z : {-0.75f, 0.75f}) {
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
        leaves.sheet(4, 22, [&](float along, float across) { // the blanket hangs down in front
            const float x = -half + 0.5f + (width - 0.75f) * across;
            return Vector3{x, 1.05f - (1 - along) * (0.34f + 0.12f * std::sin(3.1f * x) * std::sin(7 * x)),
                           -0.84f - 0.05f * std::sin(9 * x) * (1 - along)};
        });
        solid.paint("08060E", "08060E"); // the dark below the bed, from which two pairs of eyes look
        solid.box({0, 0.36f, 0.1f}, {half - 0.12f, 0.4f, 0.55f});
        for (float x : {-0.42f, 0.5f})
            for (float side : {-0.13f, 0.13f}) {
                lights.paint("FFE070", "FFF4B0");
                lights.ball({x + side, 0.34f + 0.05f * x, -0.5f}, {0.085f, 0.1f, 0.03f}, 12);
                lights.paint("140A20", "140A20");
                lights.ball({x + side - 0.015f, 0.33f + 0.05f * x, -0.53f}, {0.03f, 0.055f, 0.02f}, 8);
            }
        spot(half + 0.5f);
    }

    void quilt() { // a quilt over a sleeper as large as a troll: from his chest, at x=0, to beyond his feet
        const PieceColors patches[] = {{tinted("3E5E86"), light("6E98BC")},
                                       {tinted("C4AE88"), tinted("F2E6C8")},
                                       {tinted("8A4248"), tinted("C8706A")}};
        constexpr int along = 10, across = 11; // numbers of patches
        constexpr float top = 0.72f; // share of the quilt that lies on the sleeper; the rest hangs down in front
        const auto cover = [&](float a, float b, float thick) {
            const float x = a * width, arms = smooth(1.15f, 0.8f, x), feet = smooth(1.6f, 1.1f, x);
            const float half = std::lerp(0.94f, 1.13f, arms),
                        tall = std::lerp(0.25f, height, feet) - 0.1f * smooth(0.25f, 0, x) + thick;
            const float turn = pi * std::min(b / top, 1.0f), down = std::max(b - top, 0.0f) / (1 - top);
            const float side = std::copysign(std::pow(std::abs(std::cos(turn)), 0.75f), std::cos(turn));
            // `up` rises from 0 at the sleeper's sides to 1 on top of him, as a curve with a flat top.
            const float up = std::pow(std::max(1 - side * side * side * side, 0.0f), 0.25f);
            const float fold = down * (0.05f * std::sin(6 * x) + 0.03f * std::sin(11 * x + 1));
            return Vector3{x, tall * up - down * (0.4f + 0.03f * std::sin(4 * x)), side * (half + thick) - fold};
        };
        const auto patch = [&](float a, float b, float wide, float high, float thick) {
            solid.sheet(4, 4, [&](float v, float u) {
                return cover(a + u * wide, b + v * high,
                             thick * std::sqrt(std::sin(pi * u) * std::sin(pi * v) + 0.01f));
            });
        };
        for (int i = 0; i < along; i++)
            for (int j = 0; j < across; j++) {
                const PieceColors& cloth = patches[(i + 2 * j) % 3];
                solid.paint(cloth.dark, cloth.light, 0.03f);
                patch(static_cast<float>(i) / along, static_cast<float>(j) / across, 1.0f / along, 1.0f / across,
                      0.035f);
            }
        solid.paint("D8D0DC", "FFFAF4"); // the upper edge of the quilt, turned back at the sleeper's chest
        solid.sheet(40, 3, [&](float v, float u) { return cover(0.09f * u - 0.01f, v, 0.045f); });
    }

    void table() { // a table with benches and mugs
        solid.paint("5A3A26", "B0804E", 0.1f);
        for (int i = 0; i < 3; i++)
            solid.box({0, 0.74f, 0.24f * static_cast<float>(i - 1)}, {width / 2, 0.035f, 0.112f});
        for (float x : {-0.36f, 0.36f}) {
            beam({x * width, 0, -0.28f}, {x * width, 0.72f, 0.2f}, 0.04f);
            beam({x * width, 0, 0.28f}, {x * width, 0.72f, -0.2f}, 0.04f);
            for (float z : {-0.66f, 0.66f}) beam({x * width, 0, z}, {x * width, 0.4f, z}, 0.045f);
        }
        for (float z : {-0.66f, 0.66f}) solid.box({0, 0.42f, z}, {width / 2, 0.03f, 0.13f});
        for (int i = 0; i < 4; i++) {
            const Vector3 at{width * (0.24f * static_cast<float>(i) - 0.36f), 0.77f, solid.around(0.22f)};
            solid.paint("7A4E30", "C08A54");
            solid.tube({{0.06f, at}, {0.055f, at + Vector3{0, 0.14f, 0}}}, 8);
            solid.paint("FFF4DC", "FFF8E8");
            solid.ball(at + Vector3{0, 0.15f, 0}, {0.06f, 0.035f, 0.06f}, 8);
        }
        spot(1.1f);
    }
};

const PieceKinds kinds{
    {"Throne", &Halls::throne},           {"Window", &Halls::window, 3, 1.2f}, {"Candles", &Halls::candles, 1.7f},
    {"Shelf", &Halls::shelf, 2.6f, 1.6f}, {"Hearth", &Halls::hearth, 4.6f, 4}, {"Globe", &Halls::globe, 2},
    {"Bed", &Halls::bed, 0, 3.2f},        {"Table", &Halls::table, 0, 1.7f},   {"Quilt", &Halls::quilt, 0.78f, 2.2f},
};

} // namespace
} // namespace game

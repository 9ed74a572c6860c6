#include <algorithm>
#include <cmath>

#include "client/places/PieceBuilder.h"

namespace game {
namespace {

struct Riches : PieceBuilder {
    void feast() { // a long table with a cloth, candles, and plenty of food
        const Color cloth = light("E8DCC8");
        const float half = width / 2;
        solid.paint(dimmed(cloth, 0.9f), cloth);
        solid.box({0, 0.84f, 0}, {half, 0.035f, 0.5f});
        leaves.paint(dimmed(cloth, 0.62f), dimmed(cloth, 0.95f));
        leaves.sheet(3, 30, [&](float along, float across) {
            const float x = (across - 0.5f) * width;
            return Vector3{x, 0.86f - (1 - along) * (0.52f + 0.05f * std::sin(5 * x)),
                           -0.51f - 0.06f * (1 - along) * std::sin(9 * x)};
        });
        solid.paint("4A2E20", "7A5236");
        for (float x : {-half + 0.2f, half - 0.2f}) beam({x, 0, 0}, {x, 0.84f, 0}, 0.07f);
        const int places = static_cast<int>(width / 0.62f);
        for (int i = 0; i < places; i++) {
            const float x = width * ((static_cast<float>(i) + 0.5f) / static_cast<float>(places) - 0.5f);
            solid.paint("A88A4A", "F4DC8A");
            solid.tube({{0.2f, {x, 0.87f, -0.1f}}, {0.24f, {x, 0.91f, -0.1f}}}, 12);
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
                        glow.paint("FF9A30", "FFF0B0");
                        glow.ball({x + side, 1.46f, 0}, {0.03f, 0.065f, 0.03f}, 6);
                    }
                    break;
                case 2: // a cake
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
                        solid.ball(Vector3{x, k == 4 ? 1.06f : 0.97f, -0.1f} + aside(a, k == 4 ? 0 : 0.11f),
                                   {0.075f, 0.075f, 0.075f}, 8);
                    }
            }
        }
        spot(1.2f);
    }

    void coin(Vector3 at, Vector3 up, Color color) {
        const Vector3 side = cross(up, Vector3{0.3f, 0.2f, 1}).normalized(), along = cross(side, up);
        auto rim = [&](int i) {
            const float a = static_cast<float>(i) * pi / 3;
            return at + (side * std::sin(a) + along * std::cos(a)) * 0.075f;
        };
        for (int i = 0; i < 4; i++) leaves.triangle(rim(0), rim(i + 1), rim(i + 2), up, color, dimmed(color, 1.15f));
    }

    void cup(Vector3 at, float size, int sides = 8, Quaternion turn = {}) {
        const size_t from = solid.here();
        solid.tube(
            {{0.13f, {}}, {0.03f, {0, 0.05f, 0}}, {0.03f, {0, 0.2f, 0}}, {0.15f, {0, 0.3f, 0}}, {0.17f, {0, 0.46f, 0}}},
            sides);
        solid.lay(from, at, turn, Vector3::one() * size);
    }

    void hoard() { // a heap of coins, with a cup and gems on it
        const Color low = dark("8A5A18"), high = light("F8CE54");
        const float radius = width / 2;
        auto hill = [&](float x, float z) { // height of the heap
            const float r = std::hypot(x, z) / radius;
            return r < 1 ? height * (0.5f + 0.5f * std::cos(r * pi)) *
                               (0.85f + 0.3f * cloud(1.7f * x + static_cast<float>(piece.seed), 1.7f * z))
                         : 0;
        };
        solid.paint(low, high, 0.3f);
        solid.sheet(8, 22, [&](float along, float across) {
            const float a = across * 2 * pi, out = radius * (1 - along), x = std::sin(a) * out, z = std::cos(a) * out;
            return Vector3{x, hill(x, z) - 0.04f, z};
        });
        const int coins = std::min(900, static_cast<int>(150 * radius * radius) + 40);
        for (int i = 0; i < coins; i++) {
            const float out = radius * std::sqrt(leaves.between(0, 1.15f)), angle = leaves.between(0, 360);
            const Vector3 at = aside(angle, out);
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
            glow.paint(dimmed(color, 0.6f), mixed(color, tinted("FFFFFF"), 0.45f), 0.3f);
            glow.ball({at.x, hill(at.x, at.z) + 0.05f, at.z}, {0.07f, 0.09f, 0.07f}, 6, 1.4f,
                      Quaternion::euler(20, at.x * 90, 15), true);
        }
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
        for (float y = 0.08f; y < height - 0.3f; y += floor) {
            solid.paint(dimmed(wood, 0.7f), mixed(wood, tinted("FFC890"), 0.25f), 0.06f);
            solid.box({0, y, 0}, {half, 0.035f, 0.2f});
            const float room = std::min(floor, height - y) - 0.14f;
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
};

const PieceKinds kinds{
    {"Feast", &Riches::feast, 0, 5},
    {"Hoard", &Riches::hoard, 0.8f, 2.4f},
    {"Treasures", &Riches::treasures, 3.4f, 1.9f},
};

} // namespace
} // namespace game

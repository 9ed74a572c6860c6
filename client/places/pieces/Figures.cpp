#include <cmath>

#include "client/places/PieceBuilder.h"

namespace game {
namespace {

struct Figures : PieceBuilder {
    // A knight who leans on his sword, on a pedestal.
    void statue() {
        const float h = height;
        const size_t all = solid.here();
        const PieceColors stone = ownStone();
        block({0, 0.12f, 0}, {0.78f, 0.14f, 0.7f}, {}, 0.86f);
        block({0, 0.5f, 0}, {0.62f, 0.3f, 0.55f}, {}, 0.95f);
        block({0, 0.86f, 0}, {0.72f, 0.09f, 0.64f}, {}, 1.05f);
        const size_t figure = solid.here();
        solid.paint(stone.dark, stone.light, 0.05f);
        solid.sheet(10, 32, [&](float along, float across) { // a long coat with folds
            const float a = across * 2 * pi, y = 0.9f + 1.25f * along, fold = 0.07f * std::cos(9 * a) * (1 - along);
            const float r =
                along == 0 || along == 1 ? 0 : (0.47f - 0.2f * along + 0.16f * smooth(0.55f, 0.9f, along)) * (1 + fold);
            return Vector3{std::sin(a) * r, y, std::cos(a) * r * 0.78f};
        });
        solid.ball({0, 2.1f, 0}, {0.34f, 0.16f, 0.24f}, 14);
        for (float side : {-1.0f, 1.0f}) {
            solid.ball({side * 0.36f, 2.06f, 0}, {0.17f, 0.16f, 0.18f}, 12);
            solid.branch({{0.1f, {side * 0.38f, 2, 0}},
                          {0.1f, {side * 0.42f, 1.74f, -0.1f}},
                          {0.085f, {side * 0.26f, 1.62f, -0.3f}},
                          {0.07f, {side * 0.05f, 1.6f, -0.42f}}},
                         9);
        }
        solid.ball({0, 1.6f, -0.43f}, {0.11f, 0.08f, 0.09f}, 10);
        solid.ball({0, 2.45f, 0}, {0.31f, 0.34f, 0.31f}, 18, 2.3f); // the helmet
        solid.ball({0, 2.42f, -0.03f}, {0.33f, 0.05f, 0.31f}, 18, 2.3f);
        solid.ball({0, 2.36f, -0.3f}, {0.05f, 0.2f, 0.05f}, 8);
        solid.ball({0, 2.72f, 0.04f}, {0.05f, 0.2f, 0.3f}, 10);
        solid.paint(dimmed(stone.dark, 0.35f), dimmed(stone.dark, 0.45f));
        for (float side : {-1.0f, 1.0f}) solid.ball({side * 0.13f, 2.47f, -0.28f}, {0.09f, 0.035f, 0.04f}, 8);
        solid.paint(stone.dark, stone.light, 0.05f);
        solid.box({0, 1.26f, -0.46f}, {0.055f, 0.36f, 0.02f}); // the sword
        solid.box({0, 1.54f, -0.46f}, {0.22f, 0.035f, 0.04f});
        solid.tube({{0.03f, {0, 1.54f, -0.46f}}, {0.03f, {0, 1.8f, -0.46f}}}, 7);
        solid.ball({0, 1.82f, -0.46f}, {0.055f, 0.055f, 0.055f}, 8);
        solid.dent(figure, 0.03f, 3.5f);
        solid.grow(all, tinted("6E7E4E"), 0.3f);
        solid.lay(all, {}, {}, Vector3::one() * (h / 2.9f));
        spot(0.5f * h);
    }

    // The head of a colossus, sunk to its chin.
    void face() {
        const float h = height;
        const size_t all = solid.here();
        const PieceColors stone = ownStone();
        solid.paint(stone.dark, stone.light, 0.06f);
        solid.ball({0, 0.5f, 0}, {0.42f, 0.56f, 0.42f}, 26, 2.5f);
        solid.ball({0, 0.64f, -0.37f}, {0.34f, 0.055f, 0.1f}, 16, 2.6f); // brows
        solid.branch({{0.035f, {0, 0.66f, -0.4f}},
                      {0.05f, {0, 0.54f, -0.46f}},
                      {0.085f, {0, 0.41f, -0.48f}},
                      {0.01f, {0, 0.36f, -0.42f}}},
                     10);
        for (float side : {-1.0f, 1.0f}) {
            solid.ball({side * 0.18f, 0.53f, -0.37f}, {0.095f, 0.055f, 0.06f}, 12); // eyelids
            solid.ball({side * 0.43f, 0.5f, 0}, {0.06f, 0.15f, 0.09f}, 10);         // ears
        }
        solid.ball({0, 0.265f, -0.39f}, {0.13f, 0.028f, 0.05f}, 12);
        solid.ball({0, 0.215f, -0.385f}, {0.1f, 0.03f, 0.05f}, 12);
        solid.ball({0, 0.08f, -0.33f}, {0.13f, 0.09f, 0.1f}, 12);
        solid.paint(dimmed(stone.dark, 0.4f), dimmed(stone.dark, 0.5f));
        solid.ball({0, 0.242f, -0.405f}, {0.12f, 0.008f, 0.045f}, 12);
        for (float side : {-1.0f, 1.0f}) solid.ball({side * 0.18f, 0.512f, -0.405f}, {0.085f, 0.009f, 0.035f}, 10);
        for (int i = 0; i < 14; i++) { // some blocks of the crown have fallen
            const float angle = 360.0f / 14 * static_cast<float>(i);
            if (i == 4 || i == 5 || i == 9) continue;
            block(aside(angle, 0.41f, 0.84f), {0.1f, 0.07f, 0.05f}, Quaternion::euler(0, angle, 0), 1.05f);
            if (i % 2 == 0)
                block(aside(angle, 0.41f, 0.96f), {0.05f, 0.08f, 0.04f}, Quaternion::euler(0, angle, 0), 1.1f);
        }
        solid.dent(all, 0.02f, 6);
        solid.grow(all, tinted("6E7E4E"), 0.28f);
        solid.lay(all, {}, {}, Vector3::one() * h);
        spot(0.7f * h);
    }

    void cat() { // a golden cat that sits and waves
        const Color low = dark("8A5A18"), high = light("FFDC70");
        solid.paint(low, high, 0.03f);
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
            glow.paint("1E8A5A", "9CFFC0");
            glow.ball(Vector3{side * 0.23f, 1.48f, -0.41f} * s, Vector3{0.1f, 0.11f, 0.05f} * s, 12);
            glow.paint("10241A", "10241A");
            glow.ball(Vector3{side * 0.23f, 1.48f, -0.455f} * s, Vector3{0.025f, 0.085f, 0.02f} * s, 8);
        }
        solid.paint("5A2A20", "5A2A20");
        solid.ball(Vector3{0, 1.38f, -0.51f} * s, Vector3{0.05f, 0.035f, 0.03f} * s, 8);
        spot(0.9f * s);
    }

    void skull() { // the skull of a giant king, still with his crown
        const Color low = dark("5E4A42"), high = light("E8D6B8");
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
            const float angle = 30.0f * static_cast<float>(i);
            if (i == 3) continue; // the crown is broken here
            solid.box(aside(angle, 0.37f, 0.05f), {0.105f, 0.05f, 0.02f}, Quaternion::euler(0, angle, 0));
            if (i % 2 == 0) solid.tube({{0.05f, aside(angle, 0.37f, 0.08f)}, {0.006f, aside(angle, 0.39f, 0.27f)}}, 6);
        }
        solid.lay(crown, {0.07f, 0.88f, 0.06f}, Quaternion::euler(-9, 10, -13), Vector3::one());
        solid.lay(from, {0, -0.06f * height, 0}, {}, Vector3::one() * height);
        glow.paint("C83A14", "FFA040");
        for (float side : {-1.0f, 1.0f})
            glow.ball(Vector3{side * 0.19f, 0.42f, -0.45f} * height, Vector3{0.035f, 0.03f, 0.03f} * height, 8);
        spot(0.7f * height);
    }

    void horn() { // a rib or tusk that rises and bends to the right
        const Color low = dark("6E5A4A"), high = light("F0E0C0");
        const size_t from = solid.here();
        constexpr int rows = 12;
        auto middle = [&](float t) {
            return Vector3{height * (0.62f * t * t - 0.3f * std::sin(t * pi)), height * std::sin(t * 1.45f) - 0.3f, 0};
        };
        solid.paint(low, high, 0.06f);
        solid.sheet(rows, 9, [&](float along, float across) {
            const Vector3 direction = (middle(along + 0.01f) - middle(along - 0.01f)).normalized();
            const float a = across * 2 * pi;
            const float out = along == 0 || along == 1
                                  ? 0.0f
                                  : width / 2 * (1 - 0.9f * std::pow(along, 1.6f)) * (1 + 0.08f * std::sin(21 * along));
            return middle(along) + Vector3{-direction.y, direction.x, 0} * (out * std::cos(a)) +
                   Vector3{0, 0, out * 1.15f * std::sin(a)};
        });
        solid.dent(from, 0.1f, 2.5f);
        spot(width + 0.5f);
    }
};

const PieceKinds kinds{
    {"Statue", &Figures::statue, 3.6f}, {"Face", &Figures::face, 2.8f},     {"Cat", &Figures::cat, 3},
    {"Skull", &Figures::skull, 2.6f},   {"Horn", &Figures::horn, 4, 0.55f},
};

} // namespace
} // namespace game

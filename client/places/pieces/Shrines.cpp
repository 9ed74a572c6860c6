#include <cmath>
#include <utility>

#include "client/places/PieceBuilder.h"

namespace game {
namespace {

// A stone idol and a beacon. Some enemies also have these pieces as their bodies.
struct Shrines : PieceBuilder {
    void gild(float variety = 0.05f) { solid.paint("8A5A1C", "FFD873", variety); }
    void rock(float variety = 0.05f) { solid.paint(dark("4E5260"), light("CFC6B6"), variety); }

    // The body of a stone giant who sits with crossed legs and holds a light. His head is a piece of its own, so that
    // it can turn. Object templates put the head at a height of 2.1 metres.
    void idol() {
        const size_t all = solid.here();
        rock();
        solid.ball({0, 0.14f, 0}, {1.2f, 0.17f, 1.08f}, 24, 6);
        solid.ball({0, 0.44f, 0.02f}, {1.02f, 0.15f, 0.92f}, 24, 6);
        const size_t body = solid.here();
        solid.ball({0, 1.12f, 0.06f}, {0.7f, 0.6f, 0.56f}, 20); // belly
        solid.ball({0, 1.68f, 0.1f}, {0.8f, 0.44f, 0.48f}, 20, 2.5f); // chest
        for (float side : {-1.0f, 1.0f}) {
            solid.branch({{0.3f, {side * 0.3f, 0.82f, 0.2f}},
                          {0.33f, {side * 0.74f, 0.8f, -0.05f}},
                          {0.3f, {side * 0.78f, 0.76f, -0.42f}},
                          {0.22f, {side * 0.42f, 0.7f, -0.7f}},
                          {0.16f, {side * -0.06f, 0.68f, -0.78f}},
                          {0.02f, {side * -0.2f, 0.67f, -0.78f}}},
                         14);
            solid.ball({side * 0.86f, 1.84f, 0.08f}, {0.3f, 0.3f, 0.32f}, 14);
            solid.branch({{0.24f, {side * 0.92f, 1.84f, 0.05f}},
                          {0.22f, {side * 1.06f, 1.5f, -0.02f}},
                          {0.21f, {side * 1.0f, 1.2f, -0.22f}},
                          {0.18f, {side * 0.64f, 1.1f, -0.56f}},
                          {0.13f, {side * 0.34f, 1.12f, -0.72f}}},
                         14);
            solid.ball({side * 0.27f, 1.1f, -0.78f}, {0.15f, 0.1f, 0.17f}, 12, 2.4f,
                       Quaternion::euler(0, side * 20, 0));
        }
        solid.dent(body, 0.035f, 3.4f);
        solid.grow(all, tinted("5E7E58"), 0.26f);

        gild();
        solid.ball({0, 0.3f, 0.01f}, {1.09f, 0.045f, 0.98f}, 24, 6);
        for (float side : {-1.0f, 1.0f}) { // rings around the arms, and plates on the shoulders
            solid.branch({{0.235f, {side * 1.05f, 1.56f, 0}}, {0.25f, {side * 1.06f, 1.46f, -0.03f}}}, 14);
            solid.branch({{0.2f, {side * 0.76f, 1.13f, -0.46f}}, {0.21f, {side * 0.66f, 1.11f, -0.54f}}}, 14);
            solid.ball({side * 0.88f, 1.99f, 0.08f}, {0.29f, 0.2f, 0.33f}, 14, 2, Quaternion::euler(0, 0, side * -24));
        }
        for (int i = 0; i < 11; i++) { // a collar of plates on the chest
            const float angle = 13.0f * (static_cast<float>(i) - 5), a = angle * pi / 180;
            const Vector3 at{0.76f * std::sin(a), 1.83f, 0.1f - 0.47f * std::cos(a)};
            solid.ball(at, {0.1f, i % 2 ? 0.1f : 0.17f, 0.035f}, 10, 3, Quaternion::euler(24, -angle, 0));
        }
        solid.ball({0, 1.6f, -0.4f}, {0.13f, 0.13f, 0.05f}, 14);
        shine({0, 1.6f, -0.45f}, {0.055f, 0.055f, 0.02f}, tinted("8CF0E0"), Quaternion::euler(0, 0, 45));
        solid.tube({{0.1f, {0, 1.1f, -0.84f}}, {0.2f, {0, 1.18f, -0.84f}}, {0.24f, {0, 1.26f, -0.84f}}}, 14); // a bowl
        lights.paint("FFB84A", "FFF6C8");
        lights.ball({0, 1.34f, -0.84f}, {0.17f, 0.19f, 0.17f}, 14);
        for (int i = 0; i < 5; i++) // glowing symbols on the seat
            shine(aside(180 + (static_cast<float>(i) - 2) * 21, 0.96f, 0.45f) + Vector3{0, 0, 0.02f},
                  {0.035f, i % 2 ? 0.05f : 0.08f, 0.03f}, tinted("FFD070"),
                  Quaternion::euler(0, 0, i % 2 ? 45.0f : 0.0f));
        spot(1.8f);
    }

    void idolHead() {
        const size_t all = solid.here();
        rock();
        solid.tube({{0.36f, {0, -0.22f, 0.08f}}, {0.3f, {0, 0.1f, 0.05f}}}, 14);
        solid.ball({0, 0.5f, 0.02f}, {0.54f, 0.5f, 0.48f}, 24, 2.7f);
        solid.ball({0, 0.2f, -0.14f}, {0.42f, 0.2f, 0.36f}, 18, 2.6f); // the jaw
        for (float side : {-1.0f, 1.0f}) {
            solid.ball({side * 0.25f, 0.67f, -0.44f}, {0.25f, 0.075f, 0.11f}, 12, 2.5f,
                       Quaternion::euler(0, 0, side * 15)); // brows
            solid.ball({side * 0.33f, 0.36f, -0.36f}, {0.16f, 0.07f, 0.09f}, 12);
            solid.ball({side * 0.58f, 0.4f, 0.02f}, {0.08f, 0.3f, 0.13f}, 12, 2.3f); // long ears
        }
        solid.branch({{0.06f, {0, 0.68f, -0.46f}},
                      {0.08f, {0, 0.54f, -0.53f}},
                      {0.12f, {0, 0.41f, -0.54f}},
                      {0.02f, {0, 0.34f, -0.46f}}},
                     12);
        solid.ball({0, 0.14f, -0.48f}, {0.25f, 0.05f, 0.07f}, 14);
        solid.dent(all, 0.025f, 4);
        solid.grow(all, tinted("5E7E58"), 0.2f);
        solid.paint("14121C", "221E2A");
        solid.ball({0, 0.215f, -0.47f}, {0.27f, 0.028f, 0.06f}, 14);
        for (float side : {-1.0f, 1.0f}) solid.ball({side * 0.23f, 0.53f, -0.43f}, {0.15f, 0.075f, 0.08f}, 12);
        solid.paint("B8A888", "FFF6E0");
        for (float side : {-1.0f, 1.0f}) // tusks
            solid.branch({{0.05f, {side * 0.2f, 0.16f, -0.5f}},
                          {0.045f, {side * 0.22f, 0.26f, -0.56f}},
                          {0.005f, {side * 0.2f, 0.4f, -0.55f}}},
                         8);
        for (float side : {-1.0f, 1.0f}) {
            lights.paint("FFA830", "FFF2B0");
            lights.ball({side * 0.23f, 0.53f, -0.48f}, {0.1f, 0.05f, 0.05f}, 12, 2, Quaternion::euler(0, 0, side * 10));
        }

        gild();
        for (float side : {-1.0f, 1.0f}) solid.ball({side * 0.6f, 0.13f, 0}, {0.1f, 0.1f, 0.06f}, 12);
        solid.branch({{0.56f, {0, 0.82f, 0.02f}}, {0.58f, {0, 0.92f, 0.02f}}, {0.5f, {0, 0.94f, 0.02f}}}, 28);
        for (int i = 0; i < 9; i++) { // the points of the crown, the tallest in front
            const float off = static_cast<float>(i) - 4, angle = 180 + off * 27, high = 0.42f - 0.05f * std::abs(off);
            solid.tube({{0.11f, aside(angle, 0.5f, 0.9f)},
                        {0.09f, aside(angle, 0.55f, 0.9f + 0.5f * high)},
                        {0.008f, aside(angle, 0.6f, 0.9f + high)}},
                       6);
        }
        const size_t sun = solid.here(); // a disc with rays behind the head
        solid.tube({{0.62f, {0, -0.03f, 0}}, {0.66f, {0, 0, 0}}, {0.62f, {0, 0.03f, 0}}}, 32);
        for (int i = 0; i < 16; i++)
            solid.branch({{0.09f, aside(22.5f * static_cast<float>(i), 0.62f)},
                          {0.006f, aside(22.5f * static_cast<float>(i), i % 2 ? 0.84f : 1.0f)}},
                         5);
        solid.lay(sun, {0, 0.62f, 0.42f}, Quaternion::euler(90, 0, 0), Vector3::one());
        lights.paint("3CC8C0", "D8FFF4");
        lights.ball({0, 1.0f, -0.62f}, {0.075f, 0.11f, 0.05f}, 8, 1.5f);
    }

    // A pillar with glowing symbols, and with embers between iron claws at its top. Scenes and object templates add the
    // flame, at a height of about 1.6 metres.
    void beacon() {
        const size_t all = solid.here();
        rock();
        for (int i = 0; i < 3; i++) {
            const float out = 0.56f - 0.1f * static_cast<float>(i);
            solid.tube({{out, {0, 0.13f * static_cast<float>(i), 0}},
                        {out * 1.03f, {0, 0.13f * static_cast<float>(i) + 0.1f, 0}},
                        {out * 0.95f, {0, 0.13f * static_cast<float>(i) + 0.13f, 0}}},
                       8, true);
        }
        solid.tube({{0.27f, {0, 0.38f, 0}}, {0.2f, {0, 0.7f, 0}}, {0.19f, {0, 0.95f, 0}}, {0.27f, {0, 1.2f, 0}}}, 8,
                   true);
        solid.grow(all, tinted("5E7E58"), 0.2f);
        for (int i = 0; i < 4; i++) // glowing symbols in the stone
            for (int k = 0; k < 2; k++) {
                const float angle = 90.0f * static_cast<float>(i) + 45;
                shine(aside(angle, 0.2f, k ? 0.9f : 0.66f), {0.028f, k ? 0.05f : 0.085f, 0.02f}, tinted("FF9A3C"),
                      Quaternion::euler(0, angle, 0) * Quaternion::euler(0, 0, k ? 45.0f : 0.0f));
            }
        solid.paint("2A2228", "8A7468", 0.08f);
        solid.tube({{0.16f, {0, 1.16f, 0}}, {0.34f, {0, 1.28f, 0}}, {0.46f, {0, 1.48f, 0}}, {0.4f, {0, 1.47f, 0}}}, 16);
        for (int i = 0; i < 8; i++) { // claws that hold the fire
            const float angle = 45.0f * static_cast<float>(i), high = i % 2 ? 1.78f : 2.0f;
            solid.branch({{0.05f, aside(angle, 0.36f, 1.3f)},
                          {0.06f, aside(angle, 0.52f, 1.5f)},
                          {0.045f, aside(angle, 0.5f, 0.5f * (1.5f + high))},
                          {0.006f, aside(angle, 0.36f, high)}},
                         7);
        }
        gild();
        for (auto [y, out] : {std::pair{0.4f, 0.31f}, {1.17f, 0.3f}, {1.46f, 0.49f}})
            solid.tube({{out, {0, y, 0}}, {out * 1.06f, {0, y + 0.03f, 0}}, {out, {0, y + 0.06f, 0}}}, 16);
        lights.paint("E8481A", "FFD060", 0.4f);
        lights.ball({0, 1.47f, 0}, {0.38f, 0.1f, 0.38f}, 14, 2, {}, true);
        spot(0.9f);
    }
};

const PieceKinds kinds{
    {"Idol", &Shrines::idol},
    {"IdolHead", &Shrines::idolHead},
    {"Beacon", &Shrines::beacon},
};

} // namespace
} // namespace game

#include <algorithm>
#include <cmath>

#include "client/places/PieceBuilder.h"

namespace game {
namespace {

struct Household : PieceBuilder {
    void tub() { // a wash tub full of foam
        const PieceColors wood = colorsOf("6A4630", "B88656");
        const float radius = width / 2;
        constexpr int staves = 16;
        for (int i = 0; i < staves; i++) {
            const float angle = 360.0f / staves * static_cast<float>(i), bright = solid.between(0.86f, 1.08f);
            solid.paint(dimmed(wood.dark, bright), dimmed(wood.light, bright));
            solid.box(aside(angle, 0.96f * radius, height / 2), {1.04f * radius * pi / staves, height / 2, 0.035f},
                      Quaternion::euler(0, angle, 0));
        }
        solid.paint("3C4048", "8A929C");
        for (float y : {0.2f, 0.78f})
            solid.tube({{1.02f * radius, {0, (y - 0.04f) * height, 0}}, {1.02f * radius, {0, (y + 0.04f) * height, 0}}},
                       24);
        const size_t foam = solid.here();
        for (int i = 0; i < 22; i++) {
            const float size = radius * solid.between(0.14f, 0.3f);
            solid.paint(i % 3 ? "D4E4F4" : "E0D4F0", "FFFFFF");
            solid.ball(aside(solid.between(0, 360), radius * std::sqrt(solid.between(0, 1)) * 0.86f, height * 0.98f),
                       {size, 0.8f * size, size}, 10);
        }
        solid.shade(foam, {1, 1, 1, 0.85f});
        spot(1.4f * radius);
    }

    void candle() { // a candle as thick as a trunk; it burns if the scene sets the colour `light`
        const Color wax = dark("F0E4C8");
        const float radius = width / 2;
        const size_t from = solid.here();
        solid.paint(dimmed(wax, 0.7f), wax, 0.03f);
        solid.tube({{1.15f * radius, {0, -0.05f, 0}},
                    {radius, {0, 0.08f * height, 0}},
                    {0.96f * radius, {0, 0.96f * height, 0}},
                    {0.84f * radius, {0, height, 0}},
                    {0.3f * radius, {0, 0.97f * height, 0}}},
                   20);
        for (int i = 0; i < 9; i++) {
            const float angle = 41.0f * static_cast<float>(i), low = height * solid.between(0.3f, 0.85f),
                        size = radius * solid.between(0.12f, 0.22f);
            solid.branch({{0.7f * size, aside(angle, 0.98f * radius, low)},
                          {size, aside(angle, radius, low + 0.05f * height)},
                          {0.8f * size, aside(angle, 0.94f * radius, 0.99f * height)}},
                         7);
        }
        solid.shade(from, {1, 1, 1, 0.86f});
        solid.paint("1E1614", "3A2A24");
        solid.branch({{0.03f, {0, 0.95f * height, 0}}, {0.025f, {0.05f * radius, height + 0.16f, 0}}}, 6);
        if (piece.light.a > 0) {
            glow.paint(dimmed(piece.light, 0.8f), mixed(piece.light, tinted("FFFFFF"), 0.5f));
            const float r = std::min(0.09f, 0.4f * radius);
            glow.tube({{0.3f * r, {0, height + 0.08f, 0}},
                       {r, {0, height + 0.2f, 0}},
                       {0.6f * r, {0, height + 0.34f, 0}},
                       {0.01f, {0, height + 0.52f, 0}}},
                      10);
        }
        spot(1.8f * radius);
    }

    void rack() { // a rack with spears, axes, swords and two shields
        const PieceColors wood = colorsOf("4A3024", "8E6444");
        const float half = width / 2;
        solid.paint(wood.dark, wood.light, 0.08f);
        for (float side : {-1.0f, 1.0f}) {
            beam({side * half, 0, 0.1f}, {side * half, 0.72f * height, 0.1f}, 0.06f);
            beam({side * half, 0.04f, -0.3f}, {side * half, 0.04f, 0.35f}, 0.06f);
        }
        for (float y : {0.24f, 0.64f}) beam({-half - 0.1f, y * height, 0.04f}, {half + 0.1f, y * height, 0.04f}, 0.05f);
        const int arms = std::max(3, static_cast<int>(width / 0.3f));
        for (int i = 0; i < arms; i++) {
            const float x = width * ((static_cast<float>(i) + 0.5f) / static_cast<float>(arms) - 0.5f),
                        high = height * solid.between(0.86f, 1.04f);
            const Vector3 foot{x, 0.04f, -0.16f}, top{x + solid.around(0.04f), high, 0.02f};
            solid.paint("5A3A28", "A87C54");
            solid.tube({{0.022f, foot}, {0.022f, top}}, 6);
            solid.paint("5A6478", "E4ECF4");
            switch (i % 3) {
                case 0:
                    solid.tube({{0.02f, top}, {0.07f, top + Vector3{0, 0.08f, 0}}, {0.004f, top + Vector3{0, 0.3f, 0}}},
                               4);
                    break;
                case 1: solid.ball(top + Vector3{0.1f, -0.06f, 0}, {0.13f, 0.16f, 0.025f}, 12); break;
                default:
                    solid.box(top - Vector3{0, 0.3f, 0.02f}, {0.045f, 0.36f, 0.014f});
                    solid.paint("8A5E22", "F2C868");
                    solid.box(top - Vector3{0, 0.66f, 0.02f}, {0.13f, 0.025f, 0.03f});
            }
        }
        const Color field = light("3A5EA0");
        for (float x : {-0.5f, 0.46f}) {
            const Vector3 at{x * half, 0.36f * height, -0.24f};
            solid.paint("6A6E7C", "D4DAE4");
            solid.ball(at, {0.34f, 0.34f, 0.05f}, 20);
            solid.paint(dimmed(field, 0.7f), field);
            solid.ball(at - Vector3{0, 0, 0.02f}, {0.28f, 0.28f, 0.05f}, 20);
            solid.paint("8A5E22", "F2C868");
            solid.ball(at - Vector3{0, 0, 0.05f}, {0.09f, 0.09f, 0.06f}, 12);
        }
        spot(half + 0.4f);
    }

    void ropes() { // ropes between posts along x, for people who wait in line
        const Color rope = light("3E7E86");
        const int posts = std::max(1, static_cast<int>(std::lround(width / 1.25f)));
        const float each = width / static_cast<float>(posts);
        for (int i = 0; i <= posts; i++) {
            const float x = each * static_cast<float>(i) - width / 2;
            solid.paint("8A5E22", "F6D078", 0.04f);
            solid.tube({{0.2f, {x, 0, 0}}, {0.16f, {x, 0.05f, 0}}, {0.04f, {x, 0.1f, 0}}, {0.035f, {x, height, 0}}},
                       12);
            solid.ball({x, height + 0.05f, 0}, Vector3::one() * 0.08f, 12);
            if (i == posts) continue;
            solid.paint(dimmed(rope, 0.7f), rope, 0.05f);
            std::vector<Ring> bow;
            for (int k = 0; k <= 8; k++) {
                const float t = static_cast<float>(k) / 8, sag = 4 * t * (1 - t);
                bow.push_back({0.04f, {x + each * t, height - 0.06f - 0.26f * sag, 0}});
            }
            solid.branch(bow, 7);
        }
    }

    void wheel() { // an upright wheel; scenes can turn it so that it leans on something or lies
        const PieceColors wood = colorsOf("5A3A26", "B07C4E");
        const float radius = height / 2;
        constexpr int parts = 14;
        solid.paint(wood.dark, wood.light, 0.08f);
        for (int i = 0; i < parts; i++) {
            const float angle = 360.0f / parts * static_cast<float>(i), a = angle * pi / 180;
            const Vector3 rim{0.92f * radius * std::sin(a), radius + 0.92f * radius * std::cos(a), 0};
            solid.box(rim, {1.06f * radius * pi / parts, 0.08f * radius, 0.05f}, Quaternion::euler(0, 0, -angle));
            if (i % 2 == 0 && i != 4) beam({0, radius, 0}, rim, 0.03f); // one spoke is missing
        }
        solid.ball({0, radius, 0}, {0.18f * radius, 0.18f * radius, 0.1f}, 12);
        spot(radius);
    }
};

const PieceKinds kinds{
    {"Tub", &Household::tub, 0.6f, 1.3f},   {"Candle", &Household::candle, 1.4f, 0.5f},
    {"Rack", &Household::rack, 1.9f, 2.4f}, {"Ropes", &Household::ropes, 0.95f, 5},
    {"Wheel", &Household::wheel, 1, 0},
};

} // namespace
} // namespace game

#include <algorithm>
#include <cmath>

#include "client/places/PieceBuilder.h"

namespace game {
namespace {

struct Waters : PieceBuilder {
    void water() { // a water surface; `width` is along x, `height` along z
        const float w = width, deep = height;
        const Color own = light("3E7E86");
        into.water.paint(own, own);
        into.water.sheet(std::max(2, static_cast<int>(deep)), std::max(2, static_cast<int>(w)),
                         [&](float along, float across) {
                             return Vector3{(across - 0.5f) * w, 0, (along - 0.5f) * deep};
                         });
        for (auto& vertex : into.water.vertices) vertex.normal = Vector3::up();
    }

    void fountain() { // a round pool with a bowl on a pillar
        const float r = width / 2;
        const int blocks = std::max(10, static_cast<int>(2 * pi * r / 0.55f));
        for (int i = 0; i < blocks; i++) {
            const float angle = 360.0f / static_cast<float>(blocks) * static_cast<float>(i);
            const float half = pi * r / static_cast<float>(blocks) * 1.04f;
            block(aside(angle, r, 0.14f), {half, 0.16f, 0.15f}, Quaternion::euler(0, angle, 0),
                  solid.between(0.8f, 0.95f));
            block(aside(angle, r, 0.38f), {half * 1.06f, 0.09f, 0.23f}, Quaternion::euler(0, angle, 0),
                  solid.between(0.95f, 1.1f));
        }
        const PieceColors stone = ownStone();
        solid.paint(stone.dark, stone.light, 0.06f);
        const size_t from = solid.here();
        solid.tube({{0.42f, {0, 0, 0}},
                    {0.34f, {0, 0.35f, 0}},
                    {0.2f, {0, 0.5f, 0}},
                    {0.16f, {0, 0.9f, 0}},
                    {0.24f, {0, 1.15f, 0}},
                    {0.3f, {0, 1.22f, 0}},
                    {0.72f, {0, 1.46f, 0}},
                    {0.78f, {0, 1.58f, 0}},
                    {0.66f, {0, 1.57f, 0}},
                    {0.3f, {0, 1.42f, 0}},
                    {0.13f, {0, 1.45f, 0}},
                    {0.1f, {0, 1.9f, 0}},
                    {0.17f, {0, 2, 0}},
                    {0.02f, {0, 2.25f, 0}}},
                   20);
        solid.dent(from, 0.02f, 4);
        const Color own = tinted("4A8E9A");
        into.water.paint(own, own);
        for (auto [radius, y] : {std::pair{r, 0.3f}, {0.7f, 1.52f}}) {
            const float far = radius, up = y;
            into.water.sheet(3, 20, [&](float along, float across) { return aside(across * 360, far * along, up); });
        }
        for (auto& vertex : into.water.vertices) vertex.normal = Vector3::up();
        spot(1.5f * r);
    }

    void pipe() { // an iron pipe that lies along x; `height` is its diameter
        const float half = width / 2, r = height / 2;
        const PieceColors iron = colorsOf("4E3A36", "B07A56");
        solid.paint(iron.dark, iron.light, 0.12f);
        solid.branch({{r, {-half, r, 0}}, {r, {0, r, 0}}, {r, {half, r, 0}}}, 18);
        const int flanges = std::max(2, static_cast<int>(half / 0.8f) + 1);
        for (int i = 0; i < flanges; i++) {
            const float x =
                std::lerp(-half + 0.06f, half - 0.06f, static_cast<float>(i) / static_cast<float>(flanges - 1));
            solid.paint(dimmed(iron.dark, 0.9f), dimmed(iron.light, 1.1f), 0.1f);
            solid.branch({{r, {x - 0.07f, r, 0}},
                          {r * 1.2f, {x - 0.065f, r, 0}},
                          {r * 1.2f, {x + 0.065f, r, 0}},
                          {r, {x + 0.07f, r, 0}}},
                         18);
            for (int k = 0; k < 10; k++) {
                const float a = 36.0f * static_cast<float>(k) * pi / 180;
                solid.ball({x - 0.08f, r + std::cos(a) * r * 1.1f, std::sin(a) * r * 1.1f}, Vector3::one() * 0.035f, 6);
            }
        }
        solid.paint("14121C", "1C1A26");
        for (float end : {-1.0f, 1.0f})
            solid.branch({{r * 0.88f, {end * (half + 0.005f), r, 0}}, {0.001f, {end * (half + 0.006f), r, 0}}}, 16);
        spot(1.2f);
    }

    void drain() { // a round outlet in a wall, with 0,0,0 in its middle
        const float r = width / 2;
        leaves.paint("0C0E14", "161A22"); // the dark inside
        leaves.sheet(1, 20, [&](float along, float across) {
            return Vector3{std::sin(across * 2 * pi) * r * along, std::cos(across * 2 * pi) * r * along, 0.02f};
        });
        for (int i = 0; i < 14; i++) {
            const float angle = 360.0f / 14 * static_cast<float>(i), a = angle * pi / 180;
            block({std::sin(a) * r * 1.08f, std::cos(a) * r * 1.08f, -0.08f}, {pi * r / 14 * 1.12f, 0.15f, 0.24f},
                  Quaternion::euler(0, 0, -angle), solid.between(0.9f, 1.1f));
        }
        solid.paint("2A2A32", "5E5A60");
        for (int i = -2; i <= 2; i++) {
            const float x = static_cast<float>(i) * r * 0.36f, reach = std::sqrt(r * r - x * x);
            solid.tube({{0.035f, {x, -reach, -0.1f}}, {0.035f, {x, reach, -0.1f}}}, 6);
        }
        if (height <= 0) return;
        const size_t from = into.water.here();
        into.water.paint("F4FFFA", "7ABAA8"); // water that runs out of the drain and falls by `height`
        into.water.sheet(8, 22, [&](float along, float across) { // `along`: 0 at the lower end, 1 at the drain
            const float down = 1 - along, x = (across * 2 - 1) * r * (0.42f + 0.12f * down);
            return Vector3{x, -0.78f * r - height * down * down, -0.15f - 0.4f * std::sqrt(down)};
        });
        for (size_t i = from; i < into.water.vertices.size(); i++) {
            auto& vertex = into.water.vertices[i];
            vertex.color = dimmed(vertex.color, 0.55f + 0.9f * noise(11 * vertex.place.x + 3, vertex.place.y));
        }
    }

    void bridge() { // an arched bridge along x
        const float half = width / 2, deep = height / 2;
        const PieceColors wood = colorsOf("6A4A32", "B68A5A");
        auto bow = [&](float x) { return 0.16f * half * (1 - x * x / (half * half)) + 0.1f; };
        auto slope = [&](float x) { return std::atan(-0.32f * x / half) * 180 / pi; };
        const int planks = static_cast<int>(2 * half / 0.26f);
        solid.paint(wood.dark, wood.light, 0.2f);
        for (int i = 0; i < planks; i++) {
            const float x = ((static_cast<float>(i) + 0.5f) / static_cast<float>(planks) * 2 - 1) * half;
            solid.box({x, bow(x), solid.around(0.03f)}, {0.115f, 0.035f, deep},
                      Quaternion::euler(0, solid.around(1.5f), slope(x)));
        }
        for (float z : {-deep * 0.92f, deep * 0.92f}) {
            std::vector<Ring> rail, beam;
            for (int i = 0; i <= 6; i++) {
                const float x = (static_cast<float>(i) / 3 - 1) * half;
                rail.push_back({0.04f, {x, bow(x) + 0.62f, z}});
                beam.push_back({0.075f, {x, bow(x) - 0.1f, z}});
                if (i % 2 == 0) solid.tube({{0.055f, {x, bow(x) - 0.5f, z}}, {0.05f, {x, bow(x) + 0.74f, z}}}, 8);
            }
            solid.branch(rail, 7);
            solid.branch(beam, 7);
        }
    }

    void jetty() { // planks from 0,0,0 away from the camera; `height` is the length of the jetty
        const int planks = static_cast<int>(height / 0.24f);
        for (int i = 0; i < planks; i++) {
            const float bright = solid.between(0.78f, 1.08f);
            solid.paint(dimmed(dark("5A4438"), bright), dimmed(light("9A7C62"), bright));
            solid.box({solid.around(0.05f), 0.02f + solid.around(0.012f), 0.12f + 0.24f * static_cast<float>(i)},
                      {width / 2 * solid.between(0.96f, 1.05f), 0.035f, 0.105f},
                      Quaternion::euler(0, solid.around(2), 0));
        }
        for (float z = 0.3f; z < height; z += 1.5f)
            for (float side : {-1.0f, 1.0f}) {
                solid.paint("3A2C28", "866A54");
                solid.tube({{0.09f, {side * (width / 2 + 0.04f), -1.4f, z}},
                            {0.08f, {side * (width / 2 + 0.04f), 0.34f, z}}},
                           7);
            }
    }

    void boat() { // a boat along x
        const Color wood = light("A8784C");
        const auto hull = [&](float shrink) {
            return [=, this](float along, float across) {
                // `side` is 0 at the keel, and -1 and 1 at the upper edges of the boat.
                const float x = across * 2 - 1, side = along * 2 - 1;
                const float beam = 0.52f * std::sqrt(std::max(0.0f, 1 - std::pow(std::abs(x), 2.6f))) * shrink;
                const float keel = 0.46f * (1 - std::abs(side) * std::abs(side)) * (1 - 0.4f * x * x);
                return Vector3{x * width / 2 * shrink, 0.5f + 0.28f * x * x * x * x - keel * shrink, beam * side};
            };
        };
        leaves.paint(dimmed(wood, 0.5f), wood, 0.12f);
        leaves.sheet(8, 14, hull(1));
        leaves.paint(dimmed(wood, 0.4f), dimmed(wood, 0.7f), 0.12f);
        leaves.sheet(6, 12, hull(0.93f));
        solid.paint(dimmed(wood, 0.6f), wood);
        for (float x : {-0.5f, 0.35f}) solid.box({x * width / 2, 0.42f, 0}, {0.11f, 0.02f, 0.36f});
    }

    void paperLight() { // a paper lantern that floats on a lake
        const Color color = light("FFC878");
        solid.paint("4A3A34", "7A6250");
        solid.box({0, 0.02f, 0}, {0.17f, 0.03f, 0.17f});
        lights.paint(color, mixed(color, tinted("FFFFFF"), 0.45f));
        lights.tube({{0.11f, {0, 0.05f, 0}}, {0.15f, {0, 0.18f, 0}}, {0.12f, {0, 0.32f, 0}}}, 8);
    }
};

const PieceKinds kinds{
    {"Water", &Waters::water, 3, 20, Stands::AtItsHeight},
    {"Fountain", &Waters::fountain, 0, 3.4f},
    {"Pipe", &Waters::pipe, 0.8f, 4},
    {"Drain", &Waters::drain, 0, 1.6f},
    {"Bridge", &Waters::bridge, 1.2f, 3.6f},
    {"Jetty", &Waters::jetty, 5, 1.3f},
    {"Boat", &Waters::boat, 0, 2.6f},
    {"PaperLight", &Waters::paperLight},
};

} // namespace
} // namespace game

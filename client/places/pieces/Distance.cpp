#include <algorithm>
#include <cmath>

#include "client/places/PieceBuilder.h"
#include "engine/core/Object.h"

namespace game {
namespace {

struct Distance : PieceBuilder {
    // Hills all around the place: `width` is their distance from 0,0,0, `height` the height of their peaks.
    void ridge() {
        const float far_ = width, high = height;
        const PieceColors colors = colorsOf("4A7A66", "5E8E6E");
        const auto seed = static_cast<float>(piece.seed);
        const size_t from = far.here();
        far.paint(colors.dark, colors.light);
        far.sheet(2, 180, [&](float along, float across) {
            const float a = (across * 2 - 1) * 180 * pi / 180;
            const float top =
                high * (0.2f + 0.8f * (0.8f * cloud(5 * a + seed, seed) + 0.13f * noise(26 * a + seed, 3)));
            return Vector3{std::sin(a) * far_, std::lerp(-8.0f, top, along), std::cos(a) * far_};
        });
        for (size_t i = from; i < far.vertices.size(); i++) {
            const Vector3 in = -far.vertices[i].place.normalized();
            far.vertices[i].normal = Vector3{0.85f * in.x, 0.5f, 0.85f * in.z}.normalized();
        }
    }

    void volcano() { // a distant volcano with streams of lava
        const Color low = dark("1C1226"), high = light("3E2634");
        const float radius = width / 2, crater = 0.11f * width;
        constexpr int rows = 9;
        auto hill = [&](float t, float across) { // t: 0 at its foot, 1 at the rim of the crater
            const float a = across * 2 * pi, out = std::lerp(radius, crater, std::pow(t, 0.6f));
            const float rough =
                1 + 0.2f * (cloud(4 * std::sin(a) + 9, 4 * std::cos(a) + 5 * t) - 0.5f) * (1 - 0.4f * t);
            return Vector3{std::sin(a) * out * rough, height * (t + (t > 0.95f ? 0.05f * std::sin(9 * a) : 0)),
                           std::cos(a) * out * rough};
        };
        far.paint(low, high, 0.06f);
        far.sheet(rows, 72, hill, true);
        glow.paint("FF6A20", "FFE07A");
        glow.ball({0, height * 0.96f, 0}, {crater * 0.97f, height * 0.05f, crater * 0.97f}, 16);
        for (auto [way, lowest] : {std::pair{0.455f, 5}, {0.52f, 2}, {0.585f, 6}}) {
            const float middle = way;
            const int foot = lowest;
            glow.paint("FF5010", "FFB040");
            // The streams have the same rows as the mountain, so that they lie on its surface.
            glow.sheet(rows - foot, 1, [&](float along, float across) {
                const float t = std::lerp(static_cast<float>(foot) / rows, 1.0f, along);
                const float bent = middle + 0.006f * std::sin(11 * t + 40 * middle);
                const Vector3 on = hill(t, bent + (across - 0.5f) * 0.014f * (0.35f + along));
                return on + Vector3{on.x, 0, on.z}.normalized() * (0.008f * width);
            });
        }
    }

    void cloudSea() { // clouds seen from above, out to the horizon; their tops are at a height of about 0
        const Color low = dark("7E90C8"), high = light("FFF2E6");
        for (int row = 0; row < 6; row++) {
            const float size = 2.2f * std::pow(1.45f, static_cast<float>(row)), z = 2.8f * size;
            for (int i = row / 2 - 7; i <= 7 - row / 2; i++) {
                const Vector3 at{(static_cast<float>(i) + far.around(0.4f)) * 0.85f * size,
                                 far.between(-0.75f, -0.3f) * size, z + far.around(0.4f) * size};
                const float half = size * far.between(0.5f, 0.8f);
                far.paint(low, high);
                far.ball(at, Vector3{1, 0.72f, 1} * half, 12);
                for (int k = 0; k < 3; k++) {
                    far.paint(mixed(low, high, 0.45f), high);
                    far.ball(at + Vector3{far.around(0.9f), far.between(0.15f, 0.5f), far.between(-0.7f, 0)} * half,
                             Vector3{1, 0.8f, 1} * (half * far.between(0.3f, 0.55f)), 10);
                }
            }
        }
    }

    void puffs() {
        const Color low = dark("B8CCE8"), high = light("FFFFFF");
        for (int i = 0; i < 6; i++) {
            far.paint(low, high);
            const float x = static_cast<float>(i) / 5 * 2 - 1, size = (1.1f - 0.7f * x * x) * far.between(0.8f, 1.15f);
            far.ball({x * width / 2, 0.3f * size, far.around(0.5f)}, Vector3{1.1f, 0.72f, 0.9f} * size * (width / 5),
                     12);
        }
    }

    void ship() { // a ship at anchor, seen from its side
        const Color wood = dark("5A3C34"), sail = light("F0DCC0");
        const float half = width / 2, mast = height;
        far.paint(dimmed(wood, 0.6f), mixed(wood, tinted("FFD0A0"), 0.3f), 0.08f);
        far.sheet(6, 18, [&](float along, float across) {
            const float x = across * 2 - 1, up = along;
            const float beam = 0.9f * std::sqrt(std::max(0.0f, 1 - std::pow(std::abs(x), 3.0f))) * (0.45f + 0.55f * up);
            return Vector3{x * half * (0.82f + 0.18f * up), -0.5f + (1.6f + 0.7f * x * x) * up, -beam};
        });
        far.sheet(1, 8, [&](float along, float across) {
            const float x = across * 2 - 1;
            return Vector3{x * half * 0.9f, 1 + 0.5f * x * x, along - 0.5f};
        });
        for (float x : {-0.42f, 0.3f}) {
            const float h = mast * (x < 0 ? 0.86f : 1.0f);
            far.paint(wood, mixed(wood, tinted("FFD0A0"), 0.3f));
            far.tube({{0.13f, {x * half, 0.6f, 0}}, {0.07f, {x * half, h, 0}}}, 6);
            for (int i = 0; i < 2; i++) {
                const float y = h * (i ? 0.9f : 0.56f), wide = half * (i ? 0.28f : 0.38f),
                            low = h * (i ? 0.62f : 0.27f);
                far.paint(wood, wood);
                far.tube({{0.05f, {x * half - wide, y, 0}}, {0.05f, {x * half - wide, y + 0.1f, 0}}}, 4);
                far.box({x * half, y + 0.05f, 0}, {wide * 1.1f, 0.06f, 0.06f});
                far.paint(dimmed(sail, 0.72f), sail);
                const size_t cloth = far.here();
                far.sheet(5, 6, [&](float along, float across) {
                    const float side = across * 2 - 1;
                    return Vector3{x * half + side * wide * (1 + 0.12f * (1 - along)), std::lerp(low, y, along),
                                   -0.45f * std::sin(along * pi) * (1 - 0.4f * side * side) - 0.05f};
                });
                for (size_t k = cloth; k < far.vertices.size(); k++) // brightens the sails, as if the sun shone through
                    far.vertices[k].normal = (Vector3::up() + far.vertices[k].normal * 0.35f).normalized();
            }
            far.paint("C04A3A", "E86A4A");
            far.sheet(1, 5, [&](float along, float across) {
                return Vector3{x * half + 0.7f * across,
                               h + 0.25f * along * (1 - 0.6f * across) + 0.06f * std::sin(6 * across), 0};
            });
        }
    }

    void stars() { // stars in the part of the sky that the camera faces
        for (int i = 0; i < 180; i++) {
            const Vector3 at = aside(lights.around(66), 85, 4 + 42 * std::pow(lights.random.unit(), 1.5f));
            const float size = 0.09f + 0.2f * std::pow(lights.random.unit(), 3.0f);
            const Vector3 side = cross(at, Vector3::up()).normalized() * size, up{0, size * 1.2f, 0};
            const Color color =
                dimmed(mixed(light("C8D4FF"), tinted("FFF4DC"), lights.random.unit()), lights.between(0.7f, 1));
            lights.triangle(at - side, at + side, at + up, {0, 0, -1}, color, color);
            lights.triangle(at + side, at - side, at - up, {0, 0, -1}, color, color);
        }
    }

    void moon() { // a full moon with its spots; scenes put it into the sky with onGround=false
        const Color color = light("FFF6DC");
        lights.paint(dimmed(color, 0.94f), color);
        lights.ball({}, {width / 2, width / 2, 0.02f}, 80);
        for (int i = 0; i < 5; i++) {
            const Vector3 at = aside(0, -0.1f) + Vector3{lights.around(0.28f), lights.around(0.28f), 0} * width;
            const float size = width * lights.between(0.04f, 0.1f);
            lights.paint(dimmed(color, 0.86f), dimmed(color, 0.9f));
            lights.ball(at, {size, size * 0.9f, 0.02f}, 28);
        }
    }

    void shafts() { // upright beams of light; turning the object tilts them
        Scatter scatter(into, piece);
        for (int i = 0; i < piece.count; i++) shaft(scatter.next());
    }
    void shaft(Vector3 foot) {
        PlaceShapes& shafts = into.shafts;
        const Quaternion turn = piece.transform().rotation();
        const float half = width * shafts.between(0.6f, 1.3f);
        const Vector3 up = turn * Vector3::up(), side = cross(up, Vector3{0, 0.3f, 1}).normalized();
        const Color color = piece.light.a > 0 ? piece.light : Color{0.17f, 0.153f, 0.102f, 1};
        const auto first = static_cast<uint32_t>(shafts.vertices.size());
        const Vector3 top = foot + up * height;
        shafts.vertices.push_back({foot - side * half, {0, 0, -1}, {0, 0}, color});
        shafts.vertices.push_back({foot + side * half, {0, 0, -1}, {1, 0}, color});
        shafts.vertices.push_back({top + side * half * 0.6f, {0, 0, -1}, {1, 1}, color});
        shafts.vertices.push_back({top - side * half * 0.6f, {0, 0, -1}, {0, 1}, color});
        shafts.triangles.insert(shafts.triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
};

const PieceKinds kinds{
    {"Ridge", &Distance::ridge, 9, 40, Stands::AtItsHeight},
    {"Volcano", &Distance::volcano, 16, 40},
    {"CloudSea", &Distance::cloudSea},
    {"Cloud", &Distance::puffs, 0, 5},
    {"Ship", &Distance::ship, 7, 8},
    {"Stars", &Distance::stars},
    {"Moon", &Distance::moon, 0, 8},
    {"Shaft", &Distance::shafts, 9, 0.6f, Stands::WhereItLikes},
};

} // namespace
} // namespace game

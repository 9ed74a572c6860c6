#include <cmath>

#include "client/places/PieceBuilder.h"
#include "engine/core/Object.h"

namespace game {
namespace {

struct Undergrowth : PieceBuilder {
    void trunk() { // a fallen trunk along x
        const float half = width / 2, thick = height / 2;
        const PieceColors bark = colorsOf("4A3428", "8E6E50");
        const size_t from = solid.here();
        solid.paint(bark.dark, bark.light, 0.2f);
        std::vector<Ring> rings{{thick * 0.9f, {-half, thick, 0}}};
        for (int i = 0; i <= 6; i++) {
            const float t = static_cast<float>(i) / 6;
            rings.push_back({thick * (1.08f - 0.28f * t) * solid.between(0.95f, 1.05f),
                             {std::lerp(-half, half, t), thick + solid.around(0.03f), solid.around(0.05f)}});
        }
        solid.branch(rings, 16);
        for (int i = 0; i < 4; i++) { // stumps of the trunk's branches
            const float x = std::lerp(-0.5f, 0.85f, static_cast<float>(i) / 3) * half, angle = solid.between(-60, 60);
            const Vector3 foot{x, thick * 1.5f, 0}, out{0.25f, std::cos(angle * pi / 180), std::sin(angle * pi / 180)};
            const float length = solid.between(0.25f, 0.6f);
            solid.branch({{0.25f * thick, foot},
                          {0.18f * thick, foot + out * length},
                          {0.02f, foot + out * (length + 0.03f)}},
                         7);
        }
        solid.dent(from, 0.09f * thick / 0.35f, 5);
        solid.grow(from, tinted("7C9A48"), 0.36f);
        for (float end : {-1.0f, 1.0f}) { // where the trunk was cut
            const float r = thick * (end < 0 ? 0.9f : 0.76f);
            solid.paint("A8804E", "E2C088", 0.1f);
            solid.branch({{r, {end * (half - 0.05f), thick, 0}},
                          {r * 0.95f, {end * (half + 0.03f), thick, 0}},
                          {0.001f, {end * (half + 0.035f), thick, 0}}},
                         12);
            solid.paint("7A5634", "946C42");
            solid.branch({{r * 0.5f, {end * (half + 0.035f), thick, 0}}, {0.001f, {end * (half + 0.045f), thick, 0}}},
                         12);
        }
        for (float x : {-0.7f, 0.0f, 0.7f}) spot(0.9f, {x * half, 0, 0});
    }

    void log() {
        solid.paint("4A3020", "94683E", 0.2f);
        const size_t from = solid.here();
        solid.tube({{0.1f, {0, -0.45f, 0}}, {0.085f, {0, 0.45f, 0}}}, 10);
        solid.lay(from, {0, 0.1f, 0}, Quaternion::euler(90, 0, 0), Vector3::one());
    }

    void mushroom() {
        solid.paint("CDB99A", "F5EBD6");
        solid.tube({{0.05f, {0, -0.02f, 0}}, {0.035f, {0, 0.16f, 0}}}, 8);
        const Color cap = light("D9503C");
        solid.paint(cap * Color{0.6f, 0.5f, 0.6f, 1}, cap);
        solid.ball({0, 0.19f, 0}, {0.13f, 0.08f, 0.13f}, 12);
        solid.paint("FFF6E4", "FFF6E4");
        for (int i = 0; i < 5; i++)
            solid.ball(aside(72.0f * static_cast<float>(i), 0.08f, 0.245f), Vector3::one() * 0.018f, 6);
    }

    // A mushroom as high as a man or higher, with light below its cap.
    void fungus() {
        const float h = height, r = (width > 0 ? width : 0.95f * h) / 2;
        const PieceColors cap = colorsOf("4E3690", "A384EA"); // violet, so that players don't take it for a slime
        const Vector3 top{solid.around(0.12f * h), 0.8f * h, solid.around(0.08f * h)};
        solid.paint("8E8698", "E6DCD0", 0.05f);
        solid.branch({{0.13f * h, {0, -0.1f, 0}},
                      {0.085f * h, {top.x * 0.1f, 0.2f * h, top.z * 0.1f}},
                      {0.06f * h, {top.x * 0.5f, 0.5f * h, top.z * 0.5f}},
                      {0.07f * h, top}},
                     12);
        const size_t dome = solid.here();
        solid.paint(mixed(cap.dark, cap.light, 0.25f), cap.light, 0.08f);
        solid.sheet(7, 24, [&](float along, float across) {
            const float a = across * 2 * pi, bow = along * pi / 2;
            return top + Vector3{std::sin(a) * r * std::cos(bow), 0.34f * h * std::sin(bow) - 0.03f * h,
                                 std::cos(a) * r * std::cos(bow)};
        });
        for (size_t i = dome; i < solid.vertices.size(); i++) solid.vertices[i].color.a = 0.72f;
        const size_t gills = solid.here();
        solid.paint(cap.light, mixed(cap.light, tinted("FFFFF0"), 0.6f));
        solid.sheet(3, 48, [&](float along, float across) { // the gills, from the rim to the stalk
            const float a = across * 2 * pi, out = std::lerp(1.0f, 0.12f, along);
            const float fold = 0.03f * h * std::cos(24 * a) * along * (1 - along) * 4;
            return top + Vector3{std::sin(a) * r * out, -0.03f * h + 0.07f * h * along + fold, std::cos(a) * r * out};
        });
        for (size_t i = gills; i < solid.vertices.size(); i++) {
            solid.vertices[i].normal = {0, -1, 0};
            solid.vertices[i].color.a = 0.25f;
        }
        solid.paint("FFF8E0", "FFFFF4");
        for (int i = 0; i < 9; i++) {
            const float bow = solid.between(0.25f, 1.2f), a = 137.5f * static_cast<float>(i);
            const size_t dot = solid.here();
            solid.ball(top + aside(a, r * std::cos(bow), 0.34f * h * std::sin(bow) - 0.03f * h),
                       Vector3{1, 0.6f, 1} * (r * solid.between(0.06f, 0.13f)), 8);
            solid.shade(dot, {1, 1, 1, 0.55f});
        }
        spot(0.5f * h);
    }

    void reeds() {
        const float h = height;
        const PieceColors colors = colorsOf("3E6A3E", "A8C45C");
        for (int i = 0; i < 16; i++) {
            const float angle = leaves.between(0, 360), tall = h * leaves.between(0.55f, 1.05f);
            const Vector3 foot = aside(leaves.between(0, 360), leaves.between(0, 0.28f), -0.15f),
                          lean = aside(angle, tall * leaves.between(0.08f, 0.4f)),
                          half = aside(angle + 90, 0.022f + 0.012f * h);
            const Vector3 bend = foot + lean * 0.35f + Vector3{0, tall * 0.65f, 0},
                          top = foot + lean + Vector3{0, tall, 0};
            const Vector3 normal = (Vector3::up() + lean).normalized();
            const Color middle = mixed(colors.dark, colors.light, 0.55f);
            leaves.triangle(foot - half, foot + half, bend, normal, colors.dark, middle);
            leaves.triangle(bend - half * 0.7f, bend + half * 0.7f, top, normal, middle, colors.light);
        }
        for (int i = 0; i < 3; i++) {
            const Vector3 foot = aside(solid.between(0, 360), solid.between(0.02f, 0.2f), -0.15f),
                          top = foot + Vector3{solid.around(0.1f), h * solid.between(0.85f, 1.15f), solid.around(0.1f)};
            solid.paint(colors.dark, colors.light);
            solid.tube({{0.012f, foot}, {0.01f, top}}, 5);
            solid.paint("5A3A26", "8E6040");
            solid.tube({{0.035f, top - Vector3{0, 0.16f, 0}}, {0.038f, top - Vector3{0, 0.03f, 0}}}, 7);
        }
    }

    void tuft(Vector3 at, float share) {
        PlaceShapes& grass = into.grass;
        const Soil& soil = soilOf(into.soil);
        const PieceColors colors = colorsOf(soil.blades.dark, soil.blades.light);
        const Color root = mixed(soil.color(at.x, at.z), colors.dark, 0.5f);
        const Color tip = dimmed(colors.light, grass.between(0.85f, 1.12f));
        for (int i = 0; i < 4; i++) {
            const float tall = height * grass.between(0.6f, 1.25f) * (0.5f + 0.5f * share),
                        angle = grass.between(0, 360);
            const Vector3 from = at + aside(angle, 0.05f), lean = aside(angle, tall * grass.between(0.15f, 0.6f));
            const Vector3 half = aside(angle + 90, 0.8f * (0.018f + 0.04f * tall));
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
        const Color petal = tinted(number % 3 == 2 ? "F2A0B8" : "FFF4DA"), heart = tinted("F2C040");
        for (int i = 0; i < 5; i++) {
            const float angle = 72.0f * static_cast<float>(i);
            grass.triangle(top, top + aside(angle - 20, 0.055f, 0.02f), top + aside(angle + 20, 0.055f, 0.02f),
                           Vector3::up(), heart, petal);
        }
    }

    // Calls `grow` at up to `count` random positions within the piece's spread. `share` returns the probability, from 0
    // to 1, that something grows at a position.
    template <class F>
    void sow(float (*share)(float x, float z), F grow) {
        const Vector3 middle = piece.transform().position() - into.origin;
        for (int i = 0; i < piece.count; i++) {
            const float x = middle.x + into.grass.around(piece.spread.x),
                        z = middle.z + into.grass.around(piece.spread.z), here = share(x, z);
            if (into.grass.random.unit() < here) grow(Vector3{x, soilOf(into.soil).height(x, z), z}, here, i);
        }
    }
    void grass() {
        sow(soilOf(into.soil).grass, [&](Vector3 at, float share, int) { tuft(at, share); });
    }
    void flowers() {
        sow(soilOf(into.soil).flowers, [&](Vector3 at, float, int number) { flower(at, number); });
    }
};

const PieceKinds kinds{
    {"Trunk", &Undergrowth::trunk, 0.7f, 5},
    {"Log", &Undergrowth::log},
    {"Mushroom", &Undergrowth::mushroom},
    {"Fungus", &Undergrowth::fungus, 2},
    {"Reeds", &Undergrowth::reeds, 1},
    {"Grass", &Undergrowth::grass, 0.27f, 0, Stands::WhereItLikes},
    {"Flowers", &Undergrowth::flowers, 0, 0, Stands::WhereItLikes},
};

} // namespace
} // namespace game

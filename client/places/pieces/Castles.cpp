#include <algorithm>
#include <cmath>

#include "client/places/PieceBuilder.h"
#include "engine/base/Number.h"

namespace game {
namespace {

struct Castles : PieceBuilder {
    // The front of a round tower. Each floor is 2.05 metres high and has a door, alternately left and right of the
    // middle.
    void tower() {
        // `side` is the angle in degrees from the middle of the front to a door. All others are lengths in metres.
        constexpr float floorHeight = 2.05f, row = floorHeight / 6, side = 24, sill = 0.06f;
        constexpr float doorWide = 0.37f, doorHigh = 0.86f; // half of a door's width; height at which its arch begins
        const float radius = width / 2, high = height;
        const float perMetre = 180 / pi / radius; // degrees around the tower for one metre of its wall
        const auto onWall = [&](float degrees, float up, float out) { return aside(180 + degrees, radius + out, up); };

        solid.paint("15101A", "15101A"); // the dark inside, seen through the doors and between the stones
        solid.sheet(1, 40, [&](float along, float across) { return onWall(105 - 210 * across, high * along, -0.42f); });
        for (int i = 0; static_cast<float>(i) * row < high - 0.01f; i++) {
            const int floor = i / 6, inFloor = i % 6;
            const float door = floor % 2 ? -side : side, y = (static_cast<float>(i) + 0.5f) * row;
            // Height of this row above the centre of the round arch over the door.
            const float above = y - static_cast<float>(floor) * floorHeight - sill - doorHigh;
            const bool ledge = inFloor == 5; // a row that juts out below the next door
            const float arch = doorWide + 0.2f;
            const float open = ledge ? 0 : above <= 0 ? arch : std::sqrt(std::max(0.0f, arch * arch - above * above));
            for (float at = -100 - solid.between(0, 8); at < 100;) {
                const float length = solid.between(0.36f, 0.66f), middle = at + length / 2 * perMetre;
                at += length * perMetre;
                float from = middle - length / 2 * perMetre, to = middle + length / 2 * perMetre;
                const float left = door - open * perMetre, right = door + open * perMetre;
                if (open > 0 && from < right && to > left) { // the door cuts this stone
                    if (middle < door) to = std::min(to, left);
                    else from = std::max(from, right);
                    if (to - from < 0.09f * perMetre) continue;
                }
                const float half = (to - from) / perMetre / 2, where = (from + to) / 2;
                block(onWall(where, y, ledge ? 0.02f : -0.1f), {half * 1.03f, row * 0.52f, ledge ? 0.24f : 0.2f},
                      Quaternion::euler(solid.around(1.5f), where, solid.around(1.2f)),
                      solid.between(0.84f, 1.08f) * (ledge ? 1.08f : 1));
            }
            if (inFloor != 0) continue;
            const float foot = static_cast<float>(floor) * floorHeight + sill;
            for (int k = 0; k < 9; k++) { // the arch of the door
                const float a = (static_cast<float>(k) + 0.5f) / 9 * 180 - 90;
                const float out = std::sin(a * pi / 180) * (doorWide + 0.14f);
                block(onWall(door + out * perMetre, foot + doorHigh + std::cos(a * pi / 180) * (doorWide + 0.14f), 0),
                      {0.1f, 0.16f, 0.22f}, Quaternion::euler(0, door, 0) * Quaternion::euler(0, 0, a),
                      solid.between(0.95f, 1.12f));
            }
            for (float post : {-1.0f, 1.0f})
                for (int k = 0; k < 3; k++)
                    block(onWall(door + post * (doorWide + 0.12f) * perMetre,
                                 foot + doorHigh * (static_cast<float>(k) + 0.5f) / 3, 0),
                          {0.13f, doorHigh / 6 * 1.03f, 0.21f}, Quaternion::euler(0, door, 0),
                          solid.between(0.92f, 1.08f));
        }
    }

    // A distant tower with a pointed roof and lit windows. PlacePiece::light is the colour of the roof.
    void turret() {
        const float r = width / 2, h = height;
        const Color roof = light("4E6EA0"), wall = dark("B4A8A4");
        far.paint(dimmed(wall, 0.62f), wall, 0.06f);
        far.tube({{r * 1.12f, {0, -2, 0}},
                  {r * 1.05f, {0, 0.2f * h, 0}},
                  {r, {0, 0.92f * h, 0}},
                  {r * 1.2f, {0, 0.95f * h, 0}},
                  {r * 1.2f, {0, h, 0}}},
                 18);
        for (int i = 0; i < 12; i++)
            far.box(aside(30.0f * static_cast<float>(i), r * 1.12f, h + 0.14f), {0.16f * r, 0.16f, 0.1f * r},
                    Quaternion::euler(0, 30.0f * static_cast<float>(i), 0));
        far.paint(dimmed(roof, 0.6f), roof, 0.05f);
        far.tube({{r * 1.12f, {0, h + 0.1f, 0}}, {r * 0.5f, {0, h + 1.3f * r, 0}}, {0.02f, {0, h + 3 * r, 0}}}, 18);
        far.paint("8A6A3A", "F0CC74");
        far.tube({{0.04f, {0, h + 2.9f * r, 0}}, {0.03f, {0, h + 3.7f * r, 0}}}, 5);
        far.paint(dimmed(roof, 0.8f), roof);
        far.sheet(2, 5, [&](float along, float across) {
            return Vector3{0.9f * r * across,
                           h + 3.25f * r + 0.4f * r * along * (1 - 0.6f * across) + 0.06f * std::sin(6 * across), 0};
        });
        const size_t lit = far.here();
        far.paint("FFC868", "FFE8A0");
        for (auto [angle, y] : {std::pair{172.0f, 0.72f}, {196.0f, 0.5f}, {160.0f, 0.3f}}) {
            const Quaternion turn = Quaternion::euler(0, angle, 0);
            const float wide = r * (1.064f - 0.07f * y); // radius of the tower at this height; it narrows upwards
            far.box(aside(angle, wide, y * h), {0.11f * r, 0.2f * r, 0.05f}, turn);
            far.ball(aside(angle, wide, y * h + 0.2f * r), {0.11f * r, 0.12f * r, 0.05f}, 12, 2, turn);
        }
        far.shade(lit, {1, 1, 1, 0.3f});
    }

    void battlement() { // a wall with a ledge and merlons
        const Color low = dark("5E5870"), high = light("B4A8A4");
        const float row = 0.46f;
        const int rows = std::max(1, static_cast<int>(std::lround(height / row)));
        for (int i = 0; i < rows; i++)
            for (float x = -width / 2 - (i % 2 ? 0.35f : 0.0f); x < width / 2;) {
                const float length = solid.between(0.62f, 1), from = std::max(x, -width / 2),
                            to = std::min(x + length, width / 2);
                x += length;
                if (to - from < 0.12f) continue;
                const float y = (static_cast<float>(i) + 0.5f) * row, up = 0.7f + 0.3f * clamp01(y / 1.2f);
                hewn({(from + to) / 2, y, 0}, {(to - from) * 0.512f, row * 0.52f, 0.3f * solid.between(0.96f, 1.08f)},
                     Quaternion::euler(0, solid.around(1.5f), solid.around(1)), dimmed(low, up), dimmed(high, up));
            }
        const float top = static_cast<float>(rows) * row;
        const int merlons = std::max(1, static_cast<int>(width / 1.15f));
        for (int i = 0; i < merlons; i++) {
            const float each = width / static_cast<float>(merlons),
                        x = each * (static_cast<float>(i) + 0.5f) - width / 2;
            hewn({x, top + 0.1f, -0.06f}, {each * 0.51f, 0.12f, 0.42f}, {}, low, dimmed(high, 1.08f));
            hewn({x, top + 0.48f, -0.12f}, {each * 0.28f, 0.3f, 0.28f}, Quaternion::euler(0, solid.around(2), 0), low,
                 dimmed(high, 1.08f));
        }
    }

    void bastion() { // a round tower with a pointed roof and light in its windows
        const Color low = mixed(dark("5E5870"), tinted("201828"), 0.2f),
                    high = mixed(dark("5E5870"), tinted("FFE8D0"), 0.5f);
        const float radius = width / 2, row = 0.46f;
        const int rows = std::max(2, static_cast<int>(std::lround(height / row)));
        auto ring = [&](float y, float out, float half, int count, float turned) {
            for (int i = 0; i < count; i++) {
                const float angle =
                    180 + (static_cast<float>(i) + 0.5f + turned) / static_cast<float>(count) * 220 - 110;
                hewn(aside(angle, out, y), {out * 1.92f / static_cast<float>(count) * 1.04f, half, 0.16f},
                     Quaternion::euler(0, angle, 0), low, high);
            }
        };
        const int around = std::max(5, static_cast<int>(radius * 5));
        solid.paint(low, low);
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
                const float a = across * 2 * pi, out = (radius + 0.42f) * std::pow(1 - along, 1.25f);
                return Vector3{std::sin(a) * out, height + 0.16f + roof * along, std::cos(a) * out};
            },
            true);
        solid.paint("B98A3A", "F2CE74");
        solid.ball({0, height + 0.2f + roof, 0}, {0.08f, 0.13f, 0.08f}, 8);
        solid.tube({{0.025f, {0, height + roof, 0}}, {0.02f, {0, height + roof + 1, 0}}}, 5);
        pennant({0, height + roof + 0.8f, 0}, 0.9f, 0.42f, tinted("C8423A"));
        for (int i = 0; i < 2; i++) {
            const float angle = i ? 152.0f : 196.0f, y = height * (i ? 0.42f : 0.72f);
            const Quaternion turn = Quaternion::euler(0, angle, 0);
            solid.paint(dimmed(low, 0.7f), dimmed(low, 0.9f));
            solid.box(aside(angle, radius + 0.09f, y - 0.02f), {0.18f, 0.32f, 0.07f}, turn);
            solid.ball(aside(angle, radius + 0.09f, y + 0.28f), {0.18f, 0.18f, 0.07f}, 12, 2, turn);
            glow.paint("F08A30", "FFD070");
            glow.box(aside(angle, radius + 0.14f, y - 0.02f), {0.11f, 0.27f, 0.05f}, turn);
            glow.ball(aside(angle, radius + 0.14f, y + 0.25f), {0.11f, 0.12f, 0.05f}, 12, 2, turn);
            for (float bar : {-0.06f, 0.16f})
                solid.box(aside(angle, radius + 0.2f, y + bar), {0.12f, 0.014f, 0.01f}, turn);
            solid.box(aside(angle, radius + 0.2f, y + 0.03f), {0.014f, 0.33f, 0.01f}, turn);
        }
        spot(radius + 1);
    }

    void grille() { // a portcullis
        solid.paint("22242C", "6E7480", 0.1f);
        const int bars = std::max(2, static_cast<int>(width / 0.36f));
        for (int i = 0; i <= bars; i++) {
            const float x = width * (static_cast<float>(i) / static_cast<float>(bars) - 0.5f);
            solid.tube({{0.01f, {x, 0, 0}}, {0.05f, {x, 0.16f, 0}}, {0.05f, {x, height, 0}}}, 4);
        }
        for (float y = 0.42f; y < height; y += 0.46f) solid.box({0, y, -0.02f}, {width / 2, 0.04f, 0.045f});
    }

    void stairs() { // stairs that rise to the right, with a stone rail
        const Color low = dark("5E5870"), high = light("C4B8B0");
        const int steps = std::max(3, static_cast<int>(height / 0.24f));
        for (int i = 0; i < steps; i++) {
            const float t = (static_cast<float>(i) + 0.5f) / static_cast<float>(steps), x = width * (t - 0.5f),
                        y = height * t;
            hewn({x, y, 0}, {width / static_cast<float>(steps) * 0.56f, 0.13f, 0.62f}, {}, low, high);
            if (i % 3 == 1) {
                solid.paint(low, high);
                solid.tube({{0.09f, {x, y + 0.1f, -0.52f}},
                            {0.06f, {x, y + 0.34f, -0.52f}},
                            {0.09f, {x, y + 0.66f, -0.52f}}},
                           8);
            }
        }
        for (int row = 0; static_cast<float>(row) * 0.36f < height - 0.2f; row++) { // the wall below the steps
            const float y = 0.36f * (static_cast<float>(row) + 0.5f);
            for (float x = width * ((y + 0.12f) / height - 0.5f) + 0.1f; x < width / 2;) {
                const float length = std::min(solid.between(0.5f, 0.9f), width / 2 - x);
                if (length > 0.15f)
                    hewn({x + length / 2, y, 0.05f}, {length * 0.515f, 0.187f, 0.5f},
                         Quaternion::euler(0, solid.around(1), 0), dimmed(low, 0.85f), dimmed(high, 0.85f));
                x += length;
            }
        }
        solid.paint(dimmed(low, 0.9f), high);
        beam({-width / 2, 0.78f, -0.52f}, {width / 2, height + 0.78f, -0.52f}, 0.09f);
        for (float side : {-1.0f, 1.0f}) {
            const float y = side < 0 ? 0 : height;
            hewn({side * width / 2, y + 0.45f, -0.52f}, {0.17f, 0.55f, 0.17f}, {}, low, high);
            solid.ball({side * width / 2, y + 1.13f, -0.52f}, {0.17f, 0.17f, 0.17f}, 12);
        }
        spot(width / 2);
    }

    void steps() { // steps that rise away from the camera
        const float w = width, h = height;
        const int count = std::max(1, static_cast<int>(std::lround(h / 0.2f)));
        const float rise = h / static_cast<float>(count);
        const PieceColors stone = ownStone();
        for (int i = 0; i < count; i++) {
            const float top = rise * static_cast<float>(i + 1), z = 0.38f * static_cast<float>(i) + 0.19f;
            solid.paint(dimmed(stone.dark, 0.8f), mixed(stone.dark, stone.light, 0.6f), 0.12f);
            solid.box({0, top / 2 - 0.1f, z - 0.03f}, {w / 2 - 0.04f, top / 2, 0.215f});
            // The treads overhang the steps by only 1.5 centimetres. More would cast a shadow that looks like a fringe.
            for (float x = -w / 2; x < w / 2 - 0.05f;) {
                float length = std::min(solid.between(0.7f, 1.2f), w / 2 - x);
                if (w / 2 - x - length < 0.4f) length = w / 2 - x;
                solid.paint(stone.dark, dimmed(stone.light, solid.between(0.9f, 1.08f)), 0.06f);
                solid.ball({x + length / 2, top - 0.05f, z - 0.03f}, {length / 2, 0.06f, 0.23f}, 8, 12);
                x += length;
            }
        }
        for (int i = 0; i < 3; i++) spot(0.6f * w, {0, 0, 0.38f * static_cast<float>(count * i) / 2});
    }
};

const PieceKinds kinds{
    {"Tower", &Castles::tower, 8.2f, 4.5f},     {"Turret", &Castles::turret, 7, 2.4f},
    {"Battlement", &Castles::battlement, 3, 6}, {"Bastion", &Castles::bastion, 5, 2.4f},
    {"Grille", &Castles::grille, 2.6f, 2.4f},   {"Stairs", &Castles::stairs, 3, 5},
    {"Steps", &Castles::steps, 1, 4},
};

} // namespace
} // namespace game

#include <algorithm>
#include <cmath>

#include "client/places/PieceBuilder.h"

namespace game {
namespace {

struct Stone : PieceBuilder {
    void rock() {
        const PieceColors colors = colorsOf("5E6660", "B9B8A0");
        const size_t from = solid.here();
        solid.paint(colors.dark, colors.light, 0.1f);
        const float start = solid.between(0, 360);
        solid.ball({0, 0.25f, 0}, {0.5f, 0.42f, 0.45f}, 10, 2.8f,
                   Quaternion::euler(solid.around(12), start, solid.around(12)), true);
        solid.dent(from, 0.3f, 2.7f);
        spot(1.1f);
    }

    void rubble() { // a fallen block
        const float up = solid.between(0.07f, 0.21f);
        block({0, up * 0.7f, 0}, Vector3{1.4f, 1, 1} * up,
              Quaternion::euler(solid.around(20), solid.around(180), solid.around(20)), 1);
        spot(0.6f);
    }

    void cliff() { // layers of rock with ledges, round at both ends
        const Color low = dark("4A4658"), high = light("8E8494");
        const float seed = static_cast<float>(piece.seed) * 7.3f, half = width / 2, thick = 1.05f;
        const int layers = std::max(2, static_cast<int>(std::lround(height / thick)));
        const int rows = 2 * layers, columns = std::max(8, static_cast<int>(width * 2.1f));
        const size_t from = leaves.here();
        leaves.paint("FFFFFF", "FFFFFF", 0.1f);
        leaves.sheet(
            rows, columns,
            [&](float along, float across) {
                const int row = static_cast<int>(std::lround(along * static_cast<float>(rows)));
                const auto layer = static_cast<float>(row / 2);
                const float x = across * 2 - 1, column = x * half, up = layer / static_cast<float>(layers);
                const float block = std::floor(column / 1.15f + 0.37f * layer + 0.3f * noise(column, seed));
                const float out = 2.2f * (cloud(0.3f * column + seed, 1.7f * layer) - 0.5f) +
                                  0.9f * (noise(block + seed, 2.3f * layer) - 0.5f);
                const float top = 1 + 0.35f * (noise(0.5f * column + seed, 3) - 0.5f) * up;
                return Vector3{column * (1 - 0.12f * up) + 0.25f * (noise(2 * column + seed, layer * 3) - 0.5f),
                               (layer + (row % 2 ? 0.86f : 0.0f)) * thick * top - 0.6f +
                                   0.22f * (noise(1.4f * column, layer + seed) - 0.5f),
                               1.3f * up + 2.2f * std::pow(std::abs(x), 3.0f) - out + (row == rows ? 2.0f : 0.0f)};
            },
            true);
        for (size_t i = from; i + 2 < leaves.vertices.size(); i += 3) { // each triangle has three vertices of its own
            const Vector3 middle =
                (leaves.vertices[i].place + leaves.vertices[i + 1].place + leaves.vertices[i + 2].place) / 3.0f;
            const float layer = std::floor((middle.y + 0.6f) / thick);
            const float share = 0.1f + 0.45f * noise(layer * 1.9f, seed) + 0.4f * middle.y / height;
            for (size_t k = i; k < i + 3; k++) {
                Mesh::Vertex& vertex = leaves.vertices[k];
                if (vertex.normal.z > 0.4f * std::abs(vertex.normal.y)) vertex.normal = -vertex.normal;
                if (vertex.normal.y < -0.6f) vertex.normal = -vertex.normal;
                vertex.color = vertex.color * mixed(low, high, share);
            }
        }
        spot(1.6f);
    }

    void spikes() { // spikes that grow from the ground; scenes turn them over to hang them from a ceiling
        const PieceColors stone = ownStone();
        const float h = height;
        const size_t from = solid.here();
        solid.paint(dimmed(stone.dark, 0.9f), stone.light, 0.08f);
        for (int i = 0; i < 5; i++) {
            const float tall = i ? h * solid.between(0.3f, 0.65f) : h, r = 0.12f * tall + 0.1f;
            const Vector3 foot = i ? aside(72.0f * static_cast<float>(i) + solid.around(20), 0.42f, 0) : Vector3();
            const Vector3 lean{solid.around(0.08f), 0, solid.around(0.08f)};
            solid.tube({{r * 1.5f, foot - Vector3{0, 0.25f, 0}},
                        {r * 1.1f, foot + Vector3{0, 0.12f * tall, 0}},
                        {r * 0.75f, foot + lean * 0.5f + Vector3{0, 0.42f * tall, 0}},
                        {r * 0.42f, foot + lean * 0.8f + Vector3{0, 0.74f * tall, 0}},
                        {0.01f, foot + lean + Vector3{0, tall, 0}}},
                       8, true);
        }
        solid.dent(from, 0.12f, 2.7f);
        spot(1);
    }

    void crystals() {
        const PieceColors colors = colorsOf("1E6E9A", "9CF4F4");
        const size_t from = solid.here();
        solid.paint(colors.dark, colors.light);
        for (int i = 0; i < 7; i++) {
            const float high = i ? solid.between(0.5f, 0.9f) : 1.35f, angle = 52.0f * static_cast<float>(i);
            const Vector3 root = i ? aside(angle, 0.2f) : Vector3(), lean = i ? aside(angle, 0.45f * high) : Vector3();
            solid.tube({{0.1f, root - Vector3{0, 0.1f, 0}},
                        {0.1f, root + lean * 0.75f + Vector3{0, high * 0.75f, 0}},
                        {0.004f, root + lean + Vector3{0, high, 0}}},
                       6, true);
        }
        solid.shade(from, {1, 1, 1, 0.5f}); // makes the crystals glow
    }

    void monolith() { // a standing stone; if the scene sets the colour `light`, a symbol glows on it
        const Color stone = dark("6E6A72"), sign = light("9CE8F0");
        const size_t from = solid.here();
        solid.paint(dimmed(stone, 0.62f), mixed(stone, tinted("FFFFFF"), 0.22f), 0.1f);
        solid.ball({0, height / 2 - 0.15f, 0}, {width / 2, height / 2 + 0.15f, 0.3f}, 14, 5, {}, true);
        const float lean = solid.around(0.1f);
        for (size_t i = from; i < solid.vertices.size(); i++) {
            Vector3& place = solid.vertices[i].place;
            const float up = std::clamp(place.y / height, 0.0f, 1.0f);
            place.x = place.x * (1.08f - 0.3f * up) + lean * up;
            place.z *= 1.1f - 0.3f * up;
            place.y += 0.3f * place.x * up * (piece.seed % 2 ? 1.0f : -1.0f); // the top is slanted
        }
        solid.dent(from, 0.22f, 1.3f);
        spot(1.2f);
        if (piece.light.a <= 0) return;
        const auto stroke = [&](float x, float y, float long_, float turn) {
            const float up = y / height;
            into.signs.box({x + lean * up, y, -0.3f * (1.1f - 0.3f * up) - 0.05f}, {0.028f, long_ / 2, 0.03f},
                           Quaternion::euler(0, 0, turn));
        };
        const float middle = 0.56f * height;
        into.signs.paint(dimmed(sign, 0.86f), sign);
        stroke(0, middle, 0.8f, 0);
        switch (piece.seed % 4) {
            case 0: stroke(0.11f, middle + 0.26f, 0.3f, 45), stroke(0.11f, middle + 0.02f, 0.3f, 45); break;
            case 1: stroke(-0.11f, middle + 0.28f, 0.32f, 45), stroke(0.11f, middle + 0.28f, 0.32f, -45); break;
            case 2: stroke(0, middle + 0.1f, 0.4f, 62), stroke(0, middle - 0.14f, 0.4f, -62); break;
            default: stroke(0.1f, middle - 0.26f, 0.3f, 40), stroke(-0.1f, middle - 0.26f, 0.3f, -40); break;
        }
    }

    void wholeColumn() { column(false); }
    void brokenColumn() { column(true); }
    void column(bool broken) {
        const PieceColors colors = ownStone();
        solid.paint(colors.dark, colors.light, 0.05f);
        solid.ball({0, 0.12f, 0}, {0.46f, 0.14f, 0.46f}, 12, 7);
        const int drums = std::max(1, static_cast<int>(std::lround(height / 0.62f)));
        float y = 0.26f;
        for (int i = 0; i < drums; i++, y += 0.61f) {
            const float radius = 0.31f - 0.012f * static_cast<float>(i);
            const Vector3 at{solid.around(0.02f), y, solid.around(0.02f)};
            const bool last = broken && i == drums - 1;
            const size_t from = solid.here();
            solid.sheet(6, 24, [&](float along, float across) {
                const float a = across * 2 * pi;
                const float fluted = radius * (1 - 0.05f * (0.5f + 0.5f * std::cos(12 * a)));
                const float rim = along < 0.1f || along > 0.9f ? 0.93f : 1;
                const float out = along == 0 || along == 1 ? 0 : fluted * rim;
                float up = std::clamp((along - 1.0f / 6) * 1.5f, 0.0f, 1.0f) * 0.61f;
                if (last) up *= 0.7f + 0.3f * std::sin(a + 1);
                return at + Vector3{std::sin(a) * out, up, std::cos(a) * out};
            });
            solid.dent(from, broken ? 0.06f : 0.02f, 4);
        }
        if (broken) {
            solid.ball({0, y - 0.1f, 0}, {0.28f, 0.1f, 0.28f}, 10, 2, {}, true);
        } else {
            solid.ball({0, y + 0.04f, 0}, {0.37f, 0.1f, 0.37f}, 12);
            solid.ball({0, y + 0.2f, 0}, {0.5f, 0.12f, 0.5f}, 8, 7);
        }
        spot(1.1f);
    }

    void arch() {
        const float wide = width, high = height;
        for (float side : {-0.5f, 0.5f})
            for (int i = 0; static_cast<float>(i) * 0.4f < high; i++)
                block({side * wide, 0.2f + 0.4f * static_cast<float>(i), 0}, {i % 2 ? 0.32f : 0.28f, 0.205f, 0.3f},
                      Quaternion::euler(0, solid.around(3), 0), solid.between(0.86f, 1.05f));
        for (int i = 0; i < 11; i++) {
            const float a = (static_cast<float>(i) + 0.5f) / 11 * 180 - 90;
            block(Vector3{std::sin(a * pi / 180) * wide / 2, high + std::cos(a * pi / 180) * wide / 2, 0},
                  {0.0855f * wide * 1.1f, i == 5 ? 0.36f : 0.28f, 0.31f}, Quaternion::euler(0, 0, -a),
                  solid.between(0.86f, 1.05f));
        }
    }

    void wall() { // a wall along x; outdoors its top is ragged
        const float wide = width, high = height;
        const bool ragged = !soilOf(into.soil).indoors;
        const float b = ragged ? 0.42f : 0.5f;
        const Color joint = dimmed(ownStone().dark, 0.6f);
        // The joints are filled up to this height.
        const float top = std::floor(high / (0.72f * b) + 0.5f) * 0.72f * b - 0.12f;
        for (int row = 0; static_cast<float>(row) * 0.72f * b < high; row++) {
            const float y = (static_cast<float>(row) + 0.5f) * 0.72f * b;
            float from = wide, to = -wide; // x of the left and the right end of this row's stones
            for (float x = -wide / 2 - (row % 2 ? 0.6f * b : 0); x < wide / 2;) {
                const float length = b * solid.between(0.95f, 1.7f), middle = x + length / 2;
                x += length;
                const float outline =
                    ragged ? high * (0.55f + 0.45f * std::sin(1.9f * middle + static_cast<float>(piece.seed) * 2.1f))
                           : high;
                if (y > outline + solid.around(0.05f) || std::abs(middle) > wide / 2) continue;
                block({middle, y, 0},
                      Vector3{length * 0.5f + 0.045f * b, 0.375f * b, 0.2f * solid.between(0.95f, 1.1f)},
                      Quaternion::euler(solid.around(2), solid.around(2), solid.around(2)),
                      solid.between(0.84f, 1.1f) * (0.72f + 0.28f * std::clamp(y / 0.8f, 0.0f, 1.0f)));
                from = std::min(from, middle - length / 2);
                to = std::max(to, middle + length / 2);
            }
            const float low = y - 0.36f * b, up = std::min(y + 0.36f * b, top);
            if (ragged || to - from < 0.12f || up <= low) continue;
            solid.paint(joint, joint); // fills the joints, so that nothing shines through them
            solid.box({(from + to) / 2, (low + up) / 2, 0}, {(to - from) / 2 - 0.06f, (up - low) / 2, 0.1f});
        }
    }
};

const PieceKinds kinds{
    {"Rock", &Stone::rock},
    {"Rubble", &Stone::rubble},
    {"Cliff", &Stone::cliff, 6, 5},
    {"Spikes", &Stone::spikes, 1.8f},
    {"Crystals", &Stone::crystals},
    {"Monolith", &Stone::monolith, 3, 0.95f},
    {"Column", &Stone::wholeColumn, 4},
    {"BrokenColumn", &Stone::brokenColumn, 2.4f},
    {"Arch", &Stone::arch, 2.4f, 2.6f},
    {"Wall", &Stone::wall, 2, 3},
};

} // namespace
} // namespace game

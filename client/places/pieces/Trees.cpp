#include <cmath>

#include "client/places/PieceBuilder.h"

namespace game {
namespace {

struct Trees : PieceBuilder {
    // Adds leaves around a ball, each in the shape of a diamond. Their normals point away from `heart`, the middle of
    // the crown, so that the light shows one crown instead of single balls.
    void leavesAround(Vector3 heart, Vector3 at, float radius, int count, float size, float height,
                      PieceColors colors) {
        for (int i = 0; i < count; i++) {
            const Vector3 out = Vector3{leaves.around(1), leaves.between(-0.8f, 1), leaves.around(1)}.normalized();
            const Vector3 place = at + out * (radius * leaves.between(0.94f, 1.18f));
            const float half = size * leaves.between(0.6f, 1), length = size * leaves.between(1.1f, 1.7f);
            const Vector3 side = cross(out, Vector3{leaves.around(1), 1, leaves.around(1)}).normalized();
            const Vector3 along = (cross(side, out) + out * leaves.between(-0.1f, 0.5f)).normalized();
            const Vector3 normal = ((place - heart).normalized() + out * 0.6f + Vector3{0, 0.25f, 0}).normalized();
            const Color color =
                mixed(colors.dark, colors.light, 0.5f + 0.5f * (place.y - heart.y) / height + leaves.around(0.25f));
            const Vector3 root = place - along * length, tip = place + along * length;
            leaves.triangle(root, place - side * half, place + side * half, normal, color, color);
            leaves.triangle(place + side * half, place - side * half, tip, normal, color, dimmed(color, 1.08f));
        }
    }

    void crownBall(Vector3 at, float radius, PieceColors colors) {
        const size_t from = solid.here();
        solid.paint(mixed(colors.dark, tinted("102018"), 0.25f), mixed(colors.dark, colors.light, 0.45f), 0.16f);
        solid.ball(at, Vector3{1, 0.82f, 1} * radius, 14);
        solid.dent(from, 0.35f * radius, 2.2f);
    }

    void tree() {
        const float h = height > 0 ? height : solid.between(4.6f, 6.2f);
        const PieceColors colors = colorsOf("2F5E3A", "B6CF5A");
        const Vector3 top{solid.around(0.2f), 0.62f * h, solid.around(0.2f)};
        solid.paint("4A3428", "86664A", 0.2f);
        solid.tube({{0.34f, {0, -0.2f, 0}}, {0.24f, {0, 0.15f, 0}}, {0.17f, top * 0.5f}, {0.11f, top}}, 9);
        for (int i = 0; i < 4; i++) {
            const float angle = 92.0f * static_cast<float>(i) + solid.between(0, 34);
            solid.tube(
                {{0.12f, {0, 0.22f, 0}}, {0.09f, aside(angle, 0.32f, 0.05f)}, {0.01f, aside(angle, 0.62f, -0.05f)}}, 6);
        }
        for (int i = 0; i < 3; i++) {
            const float angle = 120.0f * static_cast<float>(i) + solid.around(50);
            solid.tube({{0.08f, top * 0.72f},
                        {0.06f, top * 0.9f + aside(angle, 0.4f, 0.1f)},
                        {0.02f, top + aside(angle, 0.8f, 0.5f)}},
                       6);
        }
        const Vector3 heart = top + Vector3{0, 0.18f * h, 0};
        auto ball = [&](Vector3 at, float radius) {
            crownBall(at, radius, colors);
            leavesAround(heart, at, radius, 110, 0.12f, 0.3f * h, colors);
        };
        ball(heart, 0.26f * h);
        for (int i = 0; i < 7; i++)
            ball(heart + aside(52.0f * static_cast<float>(i) + solid.between(0, 29), 0.24f * h,
                               solid.between(-0.1f, 0.22f) * h),
                 solid.between(0.13f, 0.2f) * h);
        spot(1.7f);
    }

    void farTree() {
        const float h = height > 0 ? height : far.between(4.6f, 6.2f);
        const PieceColors colors = colorsOf("2F5E3A", "B6CF5A");
        far.paint("4A3428", "7A5C44");
        far.tube({{0.5f, {0, -0.4f, 0}}, {0.25f, {0, 0.35f, 0}}, {0.13f, {0, 0.6f * h, 0}}}, 6);
        auto ball = [&](Vector3 at, float radius) {
            const size_t from = far.here();
            far.paint(colors.dark, mixed(colors.dark, colors.light, 0.6f), 0.25f);
            far.ball(at, Vector3{1, 0.82f, 1} * radius, 8);
            far.dent(from, 0.4f * radius, 2.2f);
        };
        ball({0, 0.8f * h, 0}, 0.26f * h);
        for (int i = 0; i < 3; i++)
            ball(aside(120.0f * static_cast<float>(i) + far.around(30), 0.22f * h, far.between(0.68f, 0.9f) * h),
                 far.between(0.15f, 0.2f) * h);
        spot(1.7f);
    }

    void fir() {
        const float h = height > 0 ? height : far.between(5, 7);
        const PieceColors colors = colorsOf("23493C", "6E9A56");
        far.paint("3A2A22", "6E5440");
        far.tube({{0.42f, {0, -0.5f, 0}}, {0.2f, {0, 0.3f, 0}}, {0.13f, {0, 0.3f * h, 0}}}, 8);
        const float start = far.between(0, 6);
        for (int i = 0; i < 5; i++) {
            const float f = static_cast<float>(i) / 5;
            far.paint(colors.dark, mixed(colors.dark, colors.light, 0.4f + 0.6f * f), 0.12f);
            far.sheet(4, 36, [&](float t, float across) {
                const float a = across * 2 * pi,
                            jag = 1 + 0.16f * std::cos(9 * a + start + static_cast<float>(i)) * (1 - t);
                const float radius = 0.26f * h * (1 - 0.78f * f) * (1 - t) * jag;
                return Vector3{std::sin(a) * radius,
                               h * (0.16f + 0.7f * f + 0.3f * t - 0.08f * (1 - t) * (1 - t) - 0.05f * (jag - 1)),
                               std::cos(a) * radius};
            });
        }
        spot(1.7f);
    }

    void bush() {
        const PieceColors colors = colorsOf("2F5E3A", "B6CF5A");
        struct {
            float radius;
            Vector3 at;
        } balls[] = {{0.42f, {0, 0.35f, 0}},
                     {0.3f, {0.4f, 0.25f, 0.1f}},
                     {0.3f, {-0.38f, 0.22f, 0}},
                     {0.28f, {0.1f, 0.2f, -0.3f}}};
        for (auto& [radius, at] : balls) {
            const size_t from = solid.here();
            solid.paint(mixed(colors.dark, tinted("102018"), 0.25f), mixed(colors.dark, colors.light, 0.35f), 0.16f);
            solid.ball(at, Vector3{1, 0.85f, 1} * radius, 12);
            solid.dent(from, 0.08f, 4);
            leavesAround({0, 0.1f, 0}, at, radius, 46, 0.07f, 0.5f, colors);
        }
        spot(0.9f);
    }

    // Adds leaves to the upper side of an ellipsoid.
    void foliage(Vector3 middle, Vector3 radius, int count, float size, Color low, Color high) {
        for (int i = 0; i < count; i++) {
            const Vector3 out = Vector3{leaves.around(1), leaves.between(-0.4f, 1), leaves.around(1)}.normalized();
            const Vector3 at = middle + out * radius * leaves.between(0.96f, 1.06f);
            const Vector3 to = at + Vector3{out.x, -0.7f, out.z} * (size * leaves.between(1.8f, 3.2f));
            const Vector3 half = cross(out, Vector3::up()).normalized() * size;
            const Color color = mixed(low, high, 0.45f + 0.5f * out.y + leaves.around(0.2f));
            const Vector3 normal = (out + Vector3{0, 0.4f, 0}).normalized();
            leaves.triangle(at - half, at + half, to, normal, color, dimmed(color, 1.08f));
            leaves.triangle(at - half, at + half, at * 2.0f - to, normal, color, color);
        }
    }

    void willow() { // a pale trunk under a veil of leaves
        const float h = height > 0 ? height : solid.between(4.6f, 5.6f);
        const Color low = dark("3E6A78"), high = light("C8E8E0");
        solid.paint("8A8C9C", "E4E6EC", 0.16f);
        const Vector3 top{solid.around(0.35f), 0.6f * h, solid.around(0.2f)};
        solid.tube(
            {{0.36f, {0, -0.2f, 0}}, {0.24f, {0, 0.2f, 0}}, {0.17f, top * 0.5f + Vector3{0.12f, 0, 0}}, {0.12f, top}},
            9);
        for (int i = 0; i < 4; i++) {
            const float angle = 92.0f * static_cast<float>(i) + solid.between(0, 30);
            solid.tube(
                {{0.13f, {0, 0.22f, 0}}, {0.09f, aside(angle, 0.34f, 0.05f)}, {0.01f, aside(angle, 0.7f, -0.06f)}}, 6);
        }
        for (int i = 0; i < 9; i++) {
            const float angle = 40.0f * static_cast<float>(i) + solid.between(0, 24),
                        far = solid.between(0.2f, 0.3f) * h;
            const Vector3 crown = top + aside(angle, far * 0.6f, solid.between(0.2f, 0.3f) * h);
            const Vector3 end = top + aside(angle, far, solid.between(0.12f, 0.22f) * h);
            solid.paint("8A8C9C", "D4D8E2", 0.1f);
            solid.tube({{0.07f, top - Vector3{0, 0.1f, 0}}, {0.045f, crown}, {0.01f, end}}, 5);
            const size_t from = solid.here();
            solid.paint(dimmed(low, 0.7f), mixed(low, high, 0.5f), 0.12f);
            solid.ball((crown + end) * 0.5f, Vector3{0.15f, 0.1f, 0.15f} * h * solid.between(0.8f, 1.1f), 12);
            solid.dent(from, 0.3f, 2.2f);
            foliage((crown + end) * 0.5f, Vector3{0.16f, 0.11f, 0.16f} * h, 70, 0.06f, low, high);
            for (int k = 0; k < 24; k++) { // hanging strands of leaves
                const Vector3 root =
                    (crown + end) * 0.5f + aside(leaves.between(0, 360), leaves.between(0.03f, 0.17f) * h);
                const float length = leaves.between(0.14f, 0.42f) * h, sway = leaves.around(0.16f);
                const Vector3 normal = ((root - top).normalized() + Vector3{0, 0.5f, 0}).normalized();
                const Vector3 across = aside(leaves.between(0, 360), leaves.between(0.05f, 0.085f));
                Vector3 last = root;
                for (int part = 1; part <= 4; part++) {
                    const float f = static_cast<float>(part) / 4;
                    const Vector3 next = root + Vector3{sway * f * f, -length * f, 0};
                    const Color color = mixed(high, low, 0.2f + 0.75f * f + leaves.around(0.2f));
                    const Vector3 belly = mix(last, next, 0.4f);
                    leaves.triangle(belly - across, belly + across, last + Vector3{0, 0.04f, 0}, normal, color, color);
                    leaves.triangle(belly - across, belly + across, next, normal, color, dimmed(color, 0.9f));
                    last = next;
                }
            }
        }
        spot(1.7f);
    }

    void hedge() { // a hedge with a gate that looks like a mouth, below two eyes
        const Color low = dark("2C5434"), high = light("9CCC4A");
        const float half = width / 2, mouth = 0.95f;
        const auto clump = [&](Vector3 at, Vector3 radius) {
            const size_t from = solid.here();
            solid.paint(dimmed(low, 0.6f), mixed(low, high, 0.35f), 0.12f);
            solid.ball(at, radius, 14, 2.6f);
            solid.dent(from, 0.16f, 2.6f);
            foliage(at, radius * 1.02f, 130, 0.055f, low, high);
        };
        solid.paint("0A140E", "0E2014");
        solid.box({0, 0.9f, 0.25f}, {mouth + 0.1f, 1, 0.1f});
        for (float side : {-1.0f, 1.0f}) {
            for (float x = mouth + 0.55f; x < half; x += 0.85f) {
                clump({side * x, 0.6f, 0}, {0.62f, 0.85f, 0.6f});
                clump({side * x, 1.7f, 0}, {0.6f, 0.75f, 0.55f});
            }
            clump({side * mouth, 2.5f, 0}, {0.75f, 0.62f, 0.55f});
            clump({side * (half - 0.2f), 2.4f, 0}, {0.5f, 0.5f, 0.5f});
            lights.paint("E8E070", "FCFAC0");
            lights.ball({side * 0.62f, 2.36f, -0.56f}, {0.21f, 0.19f, 0.06f}, 14);
            lights.paint("16281A", "16281A");
            lights.ball({side * 0.56f, 2.31f, -0.62f}, {0.07f, 0.1f, 0.03f}, 10);
            solid.paint(dimmed(low, 0.7f), low);
            solid.ball({side * 0.64f, 2.56f, -0.6f}, {0.32f, 0.09f, 0.14f}, 10, 2.6f,
                       Quaternion::euler(0, 0, side * 20));
        }
        clump({0, 2.55f, 0.05f}, {0.62f, 0.5f, 0.5f});
        solid.paint("D8D0A8", "FFF8DC");
        for (int i = 0; i < 5; i++) { // thorns that hang from the top of the gate like teeth
            const float x = 0.34f * static_cast<float>(i - 2), y = 1.98f - 0.5f * x * x;
            solid.tube({{0.005f, {x, y - 0.34f, -0.32f}}, {0.085f, {x, y, -0.3f}}}, 6, true);
        }
        spot(half);
    }

    // An old trunk whose top is out of sight, with roots as thick as a man.
    void greatTree() {
        const float r = width / 2, h = height;
        const PieceColors bark = colorsOf("3A2C2A", "8A6C50");
        const float start = solid.between(0, 6);
        const size_t from = solid.here();
        solid.paint(bark.dark, mixed(bark.dark, bark.light, 0.8f), 0.16f);
        solid.sheet(14, 44, [&](float along, float across) {
            const float a = across * 2 * pi, up = along * along, low = std::exp(-7 * up);
            const float lobes = 1 + low * (0.35f * std::cos(5 * a + start) + 0.15f * std::cos(3 * a + 2 * start));
            const float ridges = 1 + 0.045f * std::cos(22 * a + 2 * std::sin(5 * up + a));
            const float radius = r * (0.62f + 0.55f * low) * lobes * ridges;
            return Vector3{std::sin(a + 0.5f * up) * radius + 0.25f * std::sin(3 * up), up * h - 0.3f,
                           std::cos(a + 0.5f * up) * radius};
        });
        for (int i = 0; i < 7; i++) {
            const float angle = 360.0f / 7 * static_cast<float>(i) + solid.around(14),
                        reach = r * solid.between(2, 3.1f);
            const float thick = r * solid.between(0.22f, 0.34f), bend = solid.around(28);
            solid.branch({{thick * 1.25f, aside(angle, 0.55f * r, 1.05f * r)},
                          {thick * 1.1f, aside(angle, 1.05f * r, 0.5f * r)},
                          {thick * 0.85f, aside(angle + 0.3f * bend, std::lerp(r, reach, 0.4f), 0.2f * r)},
                          {thick * 0.6f, aside(angle + 0.7f * bend, std::lerp(r, reach, 0.7f), -0.05f * r)},
                          {thick * 0.25f, aside(angle + bend, reach, -0.55f * r)}},
                         9);
        }
        solid.grow(from, tinted("5E7A3C"), 0.42f);
        spot(2.6f * r);
    }
};

const PieceKinds kinds{
    {"Tree", &Trees::tree},
    {"FarTree", &Trees::farTree},
    {"Fir", &Trees::fir},
    {"Bush", &Trees::bush},
    {"Willow", &Trees::willow},
    {"Hedge", &Trees::hedge, 0, 5},
    {"GreatTree", &Trees::greatTree, 8, 2.4f},
};

} // namespace
} // namespace game

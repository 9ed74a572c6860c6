#include <algorithm>
#include <cmath>

#include "client/places/PieceBuilder.h"

namespace game {
namespace {

struct Wayside : PieceBuilder {
    // ---- A signpost, somewhat eaten ----

    // An arrow of thin slats. If `bite` is above 0, somebody has bitten it this many metres from the post: its upper
    // edge shows fresh wood and marks of teeth there.
    void arm(float y, float angle, float length, float bite) {
        constexpr float half = 0.15f, slat = 0.003f, tip = 0.2f;
        const float side = angle < 0 ? -1.0f : 1.0f;
        for (float x = -0.16f; x < length; x += slat) {
            const float narrow = std::clamp((length - x) / tip, 0.0f, 1.0f);
            float high = half * narrow;
            const float from = std::abs(x - bite) / 0.24f;
            if (bite > 0 && from < 1)
                high = std::min(high, half - 0.23f * std::sqrt(1 - from * from) + 0.02f * std::abs(std::sin(42 * x)));
            const float low = -half * narrow;
            if (high <= low) continue;
            solid.paint("9A6E46", "D8AE78", 0.06f);
            solid.box({side * (x + slat / 2), y + (high + low) / 2, -0.07f}, {slat * 0.6f, (high - low) / 2, 0.028f});
            if (bite > 0 && from < 1) {
                solid.paint("FFF0CC", "FFF6DC");
                solid.box({side * (x + slat / 2), y + high, -0.075f}, {slat * 0.6f, 0.014f, 0.03f});
            }
            if (std::abs(x - length * 0.2f) > length * 0.24f || from < 1.15f) continue;
            solid.paint("3A241A", "4A3020"); // the writing
            for (float line : {0.05f, -0.045f})
                if (std::sin(31 * x + 60 * line) > -0.55f)
                    solid.box({side * (x + slat / 2), y + line, -0.1f}, {slat * 0.5f, 0.014f, 0.004f});
        }
    }

    void signpost() {
        solid.paint("4A3226", "8A6242", 0.06f);
        solid.tube({{0.1f, {0, -0.2f, 0}}, {0.07f, {0, 0.15f, 0}}, {0.055f, {0, height, 0}}}, 8);
        solid.ball({0, height, 0}, {0.075f, 0.05f, 0.075f}, 8);
        arm(0.86f * height, 1, 0.98f, 0.62f);
        arm(0.66f * height, -1, 0.82f, 0);
        spot(0.6f);
    }

    // ---- An inn in a mushroom ----

    void cap(Vector3 top, float radius, float high) {
        const PieceColors red = colorsOf("A83428", "E2604A");
        solid.paint(red.dark, red.light, 0.05f);
        const auto on = [&](float out, float angle) {
            const float bow = out * pi / 2;
            return top + aside(angle, radius * std::cos(bow), high * std::sin(bow));
        };
        solid.sheet(9, 32, [&](float along, float across) { return on(along, across * 360); });
        solid.paint("C8A888", "F2DCC0");
        const size_t gills = solid.here();
        solid.sheet(2, 40, [&](float along, float across) {
            return top + aside(across * 360, radius * (1 - 0.6f * along), 0.03f * high - 0.1f * high * along);
        });
        for (size_t i = gills; i < solid.vertices.size(); i++) solid.vertices[i].normal = {0, -1, 0};
        solid.paint("FFF2DC", "FFFAEE");
        for (int i = 0; i < 16; i++) {
            const float size = radius * solid.between(0.06f, 0.12f);
            solid.ball(on(solid.between(0.12f, 0.8f), 137.5f * static_cast<float>(i)), {size, 0.7f * size, size}, 10);
        }
    }

    void frame(Vector3 at, Vector3 half, Quaternion turn) {
        const size_t from = solid.here();
        solid.paint("4A2E20", "7A5236");
        for (float side : {-1.0f, 1.0f}) {
            beam({side * half.x, -half.y, 0}, {side * half.x, half.y, 0}, 0.05f);
            beam({-half.x, side * half.y, 0}, {half.x, side * half.y, 0}, 0.05f);
        }
        solid.lay(from, at, turn, Vector3::one());
    }

    void spoonless(Vector3 at) { // a board with a spoon that is crossed out
        solid.paint("E0C898", "F8EACA", 0.02f);
        solid.box(at, {0.62f, 0.27f, 0.03f});
        solid.paint("4A2E20", "7A5236");
        for (float side : {-1.0f, 1.0f}) {
            beam(at + Vector3{-0.64f, side * 0.27f, -0.02f}, at + Vector3{0.64f, side * 0.27f, -0.02f}, 0.035f);
            beam(at + Vector3{side * 0.62f, -0.27f, -0.02f}, at + Vector3{side * 0.62f, 0.27f, -0.02f}, 0.035f);
        }
        solid.paint("3E2E2A", "5A4640");
        solid.ball(at + Vector3{-0.26f, 0, -0.04f}, {0.15f, 0.1f, 0.015f}, 16);
        solid.box(at + Vector3{0.1f, 0, -0.04f}, {0.26f, 0.028f, 0.012f});
        solid.paint("C03828", "D84A34");
        const size_t bar = solid.here();
        solid.box({}, {0.4f, 0.04f, 0.012f});
        solid.lay(bar, at + Vector3{0, 0, -0.065f}, Quaternion::euler(0, 0, 32), Vector3::one());
    }

    void mushroomInn() {
        const float wide = 0.3f * width; // radius of the mushroom's stalk
        solid.paint("C8B49C", "F6EAD4", 0.04f);
        solid.tube({{1.16f * wide, {0, -0.2f, 0}},
                    {1.08f * wide, {0, 0.06f * height, 0}},
                    {0.96f * wide, {0, 0.3f * height, 0}},
                    {1.02f * wide, {0, 0.56f * height, 0}}},
                   28);
        cap({0, 0.52f * height, 0}, width / 2, 0.44f * height);
        solid.paint("5E5660", "A89C98", 0.1f);
        solid.tube({{0.17f, {0.22f * width, 0.76f * height, 0.2f}}, {0.15f, {0.22f * width, 1.04f * height, 0.2f}}}, 8);

        const float front = -1.06f * wide; // z of the door
        solid.paint("3A2018", "8A5232", 0.08f);
        solid.box({0, 0.75f, front}, {0.46f, 0.75f, 0.12f});
        solid.ball({0, 1.5f, front}, {0.46f, 0.32f, 0.12f}, 16);
        solid.paint("A87A4A", "D8AC74", 0.05f);
        const size_t plank = solid.here();
        solid.box({}, {0.68f, 0.085f, 0.03f});
        solid.lay(plank, {0, 0.98f, front - 0.16f}, Quaternion::euler(0, 0, -14), Vector3::one());
        solid.paint("8E8480", "C4B8AC");
        solid.box({0, 0.03f, front - 0.3f}, {0.66f, 0.07f, 0.34f});

        constexpr float aslant = 42; // degrees between the door and the kitchen's window
        const Vector3 window = aside(180 - aslant, 1.0f * wide, 1.18f);
        const Quaternion turn = Quaternion::euler(0, -aslant, 0);
        shine(window, {0.36f, 0.3f, 0.03f}, light("FFD27A"), turn);
        frame(window + turn * Vector3{0, 0, -0.04f}, {0.38f, 0.32f, 0.03f}, turn);
        spoonless({0, 0.475f * height, front - 0.1f});
        spot(0.7f * width);
    }

    // ---- Supper ----

    void woodenBowl(float radius, float high) {
        solid.paint("6E4428", "C08A54", 0.04f);
        solid.sheet(8, 20, [&](float along, float across) { // runs up the outside of the bowl, then down its inside
            const bool isInside = along > 0.55f;
            const float up = isInside ? (1 - along) / 0.45f : along / 0.55f;
            const float out = std::sqrt(std::max(0.0f, 1 - (1 - up) * (1 - up)));
            return aside(across * 360, radius * (isInside ? 0.9f : 1) * std::max(out, isInside ? 0.0f : 0.45f),
                         high * (isInside ? 0.12f + 0.88f * up : up));
        });
    }
    void bowl() { woodenBowl(width / 2, height); }
    void stool(Vector3 at, float high) {
        const size_t from = solid.here();
        solid.paint("5E3C26", "9A6A42", 0.06f);
        for (float x : {-1.0f, 1.0f})
            for (float z : {-1.0f, 1.0f}) beam({0.17f * x, 0, 0.15f * z}, {0.12f * x, high, 0.1f * z}, 0.028f);
        solid.paint("6E4428", "A87044", 0.05f);
        solid.ball({0, high - 0.03f, 0}, {0.21f, 0.035f, 0.19f}, 16, 4);
        solid.lay(from, at, {}, Vector3::one());
    }
    void table() { // a table with an empty bowl and a spoon
        solid.paint("5E3C26", "9A6A42", 0.06f);
        for (float x : {-0.42f, 0.42f})
            for (float z : {-0.2f, 0.2f}) beam({x * width, 0, z}, {x * 0.9f * width, height, z}, 0.035f);
        solid.paint("6E4428", "A87044", 0.05f);
        for (int i = 0; i < 3; i++)
            solid.box({0, height, -0.21f + 0.21f * static_cast<float>(i)}, {width / 2, 0.03f, 0.1f});
        const size_t from = solid.here();
        woodenBowl(0.17f, 0.13f);
        solid.lay(from, {0, height + 0.03f, 0}, {}, Vector3::one());
        solid.paint("8E8A94", "E8E4E8");
        solid.ball({0.26f, height + 0.045f, -0.1f}, {0.05f, 0.014f, 0.035f}, 10);
        solid.box({0.38f, height + 0.045f, -0.1f}, {0.1f, 0.008f, 0.01f});
    }
    void supper() {
        table();
        stool({0, 0, -0.55f}, 0.42f);
    }
    void supperForTwo() {
        table();
        for (float x : {-0.35f, 0.35f}) stool({x, 0, -0.55f}, 0.42f);
    }
    void soup() {
        woodenBowl(width / 2, height);
        solid.paint("D8862E", "F0B048", 0.1f);
        solid.ball({0, 0.95f * height, 0}, {0.44f * width, 0.24f * height, 0.44f * width}, 16);
        for (int i = 0; i < 6; i++) {
            solid.paint(i % 2 ? "E8663A" : "8EB84A", i % 2 ? "F0824A" : "A8CC5C");
            solid.ball(aside(61.0f * static_cast<float>(i), 0.24f * width, 1.12f * height),
                       Vector3{0.07f, 0.05f, 0.07f} * width, 6);
        }
    }

    void spoon() { // a large upright spoon for a kettle
        solid.paint("8E8A94", "F0EEF4");
        solid.tube({{0.014f, {0, 0, 0}}, {0.018f, {0, 0.7f * height, 0}}}, 6);
        solid.ball({0, 0.85f * height, 0}, {0.15f * height, 0.19f * height, 0.05f * height}, 14);
    }
    void paper() { // a sheet of paper whose lower edge is torn
        const size_t from = solid.here();
        constexpr float strip = 0.004f;
        for (float x = (strip - width) / 2; x < width / 2; x += strip) {
            const float low = 0.02f + 0.035f * std::abs(std::sin(21 * x)), bent = -0.9f * x * x;
            solid.paint("DDBE84", "F2DCA6");
            solid.box({x, (height + low) / 2, bent}, {0.6f * strip, (height - low) / 2, 0.004f});
        }
        solid.paint("9C7A4C", "A88654");
        for (int line = 0; line < 6; line++) {
            const float end = line == 5 ? 0 : 0.32f * width + 0.02f * std::sin(5.0f * static_cast<float>(line));
            for (float x = -0.34f * width; x < end; x += 0.02f)
                solid.box({x + 0.009f, height * (0.86f - 0.12f * static_cast<float>(line)), -0.9f * x * x},
                          {0.0075f, 0.005f, 0.006f});
        }
        solid.shade(from, {1, 1, 1, 0.6f}); // brightens the paper, as if light fell through
    }

    void spear() { // an upright spear; 0,0,0 is where a hand holds it
        const float low = -0.36f * height, high = 0.64f * height;
        solid.paint("5A3A28", "B8845A");
        solid.tube({{0.026f, {0, low, 0}}, {0.026f, {0, high, 0}}}, 8);
        solid.paint("A87828", "F2CC6A");
        solid.tube({{0.045f, {0, high - 0.06f, 0}}, {0.045f, {0, high, 0}}}, 8);
        solid.paint("7A8498", "EEF4FC");
        solid.tube({{0.03f, {0, high, 0}}, {0.085f, {0, high + 0.09f, 0}}, {0.002f, {0, high + 0.32f, 0}}}, 4);
    }

    // ---- A tree to sit in ----

    void bough() { // a branch that grows from a trunk at its right end
        const size_t bark = solid.here();
        solid.paint("4A3428", "8E6A4A", 0.1f);
        solid.branch({{0.05f, {-1.25f, 0.09f, 0}},
                      {0.085f, {-0.6f, 0.02f, 0}},
                      {0.11f, {0.2f, 0, 0}},
                      {0.17f, {0.95f, -0.1f, 0.1f}},
                      {0.25f, {1.35f, -0.2f, 0.15f}}},
                     10);
        solid.branch({{0.03f, {-0.75f, 0.34f, 0.1f}}, {0.05f, {-0.4f, 0.02f, 0}}}, 7);
        solid.tube({{0.5f, {1.3f, -2, 0.15f}}, {0.4f, {1.35f, 0, 0.15f}}, {0.36f, {1.3f, 1.8f, 0.15f}}}, 12);
        solid.dent(bark, 0.04f, 5);
        const PieceColors leaf = colorsOf("2A4438", "8A8A4E");
        for (int i = 0; i < 9; i++) {
            solid.paint(leaf.dark, leaf.light, 0.12f);
            const Vector3 at = i < 3
                                   ? Vector3{-1.2f + 0.16f * static_cast<float>(i), 0.2f + solid.around(0.08f), 0.05f}
                                   : Vector3{solid.between(0.1f, 1.4f), solid.between(1.15f, 1.4f), solid.around(0.2f)};
            solid.ball(at, Vector3{1.2f, 0.8f, 1} * (i < 3 ? 0.12f : solid.between(0.24f, 0.4f)), 8, 2, {}, true);
        }
    }

    // ---- The Long Road from above ----

    static float roadAt(float z) { return 0.05f * z * std::sin(0.11f * z) + 7 * std::sin(0.052f * z + 0.3f); }
    static float landAt(float x, float z) {
        const float aside = std::abs(x - roadAt(z));
        return smooth(2, 16, aside) * (7 * cloud(0.055f * x + 3, 0.055f * z + 7) - 1.5f);
    }

    void keep(Vector3 foot, float radius, float high) {
        far.paint("0A0E26", "1A2148");
        far.tube({{1.1f * radius, foot}, {radius, foot + Vector3{0, high, 0}}}, 14);
        far.tube({{1.25f * radius, foot + Vector3{0, high, 0}}, {0.02f, foot + Vector3{0, high + 3 * radius, 0}}}, 14);
    }

    void candlewick(Vector3 at, float high) { // the distant castle Candlewick, without windows
        const float share = high / 26;
        keep(at, 3.2f * share, 17 * share);
        keep(at + Vector3{-6.5f, 0, 2} * share, 2.2f * share, 11 * share);
        keep(at + Vector3{6, 0, 1} * share, 2.4f * share, 9 * share);
        keep(at + Vector3{11, 0, 3} * share, 1.8f * share, 7 * share);
        far.paint("0A0E26", "161C40");
        far.box(at + Vector3{2, 3, 1} * share, Vector3{10, 3.4f, 1.5f} * share);
    }
    void candlewick() { candlewick({}, height); }

    static constexpr int miles = 24;
    static constexpr float roadBegin = -6;
    struct Mile {
        Vector3 post;
        float arm; // metres from the post to its lantern, along x
    };
    Mile mile(int i) const {
        const float z = (width - roadBegin) * std::pow(static_cast<float>(i) / miles, 1.25f) - 1;
        return {{roadAt(z) + (i % 2 ? 1.5f : -1.5f), 0, z}, i % 2 ? -0.5f : 0.5f};
    }

    void roadAndLand() {
        constexpr float from = roadBegin;
        const float length = width - from;
        const PieceColors grass = colorsOf("141E3A", "2C4058");
        const size_t land = far.here();
        far.sheet(90, 110, [&](float along, float across) {
            const float z = from + length * along, x = (0.5f - across) * 1.8f * (z + 28);
            return Vector3{x, landAt(x, z), z};
        });
        for (size_t i = land; i < far.vertices.size(); i++) {
            auto& corner = far.vertices[i];
            corner.color = mixed(grass.dark, grass.light, cloud(0.3f * corner.place.x, 0.3f * corner.place.z));
        }
        const size_t road = far.here();
        far.paint("8C8074", "B4A898", 0.05f);
        far.sheet(220, 4, [&](float along, float across) {
            const float z = from + length * along, wide = 1.7f + 0.5f * noise(0.8f * z, 5);
            return Vector3{roadAt(z) + (0.5f - across) * wide, 0.06f + 0.002f * z, z};
        });
        for (size_t i = road; i < far.vertices.size(); i++) far.vertices[i].normal = Vector3::up();
        for (int i = 1; i < miles; i++) {
            const auto [post, arm] = mile(i);
            solid.paint("0C1024", "1E2444");
            solid.tube({{0.08f, post - Vector3{0, 0.2f, 0}}, {0.06f, post + Vector3{0, height, 0}}}, 5);
            beam(post + Vector3{0, height - 0.1f, 0}, post + Vector3{arm, height - 0.1f, 0}, 0.05f);
            solid.box(post + Vector3{arm, height - 0.45f, 0}, {0.15f, 0.2f, 0.15f});
        }
    }

    // The road to the castle, with an unlit lantern at each mile.
    void longRoad() {
        roadAndLand();
        candlewick({roadAt(width), 0, width}, 26);
    }

    // The road back from the castle to an inn, when all lanterns burn.
    void shiningRoad() {
        const size_t ground = far.here();
        roadAndLand();
        for (size_t i = ground; i < far.vertices.size(); i++) {
            auto& corner = far.vertices[i];
            float light = 0;
            for (int each = 0; each < miles; each++) {
                const Vector3 away = corner.place - mile(each).post;
                light = std::max(light, 1 - std::hypot(away.x, away.z) / 5.5f);
            }
            const Color warm = mixed(corner.color, tinted("FFB45A"), 0.9f * light * light);
            corner.color = {warm.r, warm.g, warm.b, 1 - 0.85f * light};
        }
        for (int i = 1; i < miles; i++) {
            const auto [post, arm] = mile(i);
            const float size = 0.14f + 0.0028f * post.z; // larger far away, so that all lanterns stay visible
            shine(post + Vector3{arm, height - 0.45f, 0}, {size, 1.3f * size, size}, tinted("FFD67E"));
        }
        inn({roadAt(width) + 1, 0, width});
    }

    void inn(Vector3 at) {
        far.paint("2A2036", "4A3A50");
        far.box(at + Vector3{0, 2.4f, 0}, {5, 2.4f, 2.6f});
        far.tube({{7.4f, at + Vector3{0, 4.6f, 0}}, {0.4f, at + Vector3{0, 9, 0}}}, 4, true);
        far.box(at + Vector3{3, 7.6f, 0}, {0.5f, 2, 0.5f});
        for (float x : {-3.4f, -1.2f, 1.2f, 3.4f})
            shine(at + Vector3{x, 2.6f, -2.7f}, {0.6f, 0.8f, 0.1f}, tinted("FFD67E"));
    }

    // ---- Hills ----

    void hillock() {
        const PieceColors grass = colorsOf("3E6A3C", "9ABC5A");
        const size_t from = solid.here();
        solid.paint(grass.dark, grass.light, 0.05f);
        solid.sheet(12, 40, [&](float along, float across) {
            const float bow = along * pi / 2;
            return aside(-across * 360, width / 2 * std::pow(std::max(0.0f, std::cos(bow)), 0.8f),
                         height * std::sin(bow) - 0.1f);
        });
        solid.dent(from, 0.05f * height, 1.2f);
        const auto on = [&](float angle, float out) { // `out`: 0 at the top of the hillock, 1 at its foot
            return aside(angle, 0.5f * width * std::pow(out, 0.8f), height * std::sqrt(1 - out * out) - 0.12f);
        };
        for (int i = 0; i < 22; i++) {
            const Vector3 at = on(solid.between(90, 270), solid.between(0.25f, 0.85f));
            const float size = solid.between(0.1f, 0.26f);
            if (i % 3) {
                solid.paint(dimmed(grass.dark, 0.9f), dimmed(grass.light, 1.05f), 0.08f);
                solid.ball(at, {1.4f * size, size, 1.4f * size}, 8, 2, {}, true);
            } else {
                solid.paint("7E7A80", "C4BCB4", 0.06f);
                solid.ball(at, {size, 0.7f * size, size}, 7, 2, {}, true);
            }
        }
        spot(0.6f * width);
    }
    void mound() {
        hillock();
        solid.paint("A8701E", "FFD868"); // a ring of golden points at the top, like a crown
        for (int i = 0; i < 7; i++) {
            const Vector3 foot = aside(360.0f / 7 * static_cast<float>(i), 0.085f * width, 0.96f * height);
            solid.tube({{0.028f * width, foot},
                        {0.002f, foot + Vector3{foot.x * 0.25f, 0.13f * height, foot.z * 0.25f}}},
                       6);
        }
    }
};

const PieceKinds kinds{
    {"Signpost", &Wayside::signpost, 2},
    {"MushroomInn", &Wayside::mushroomInn, 4.9f, 5},
    {"Supper", &Wayside::supper, 0.74f, 1.2f},
    {"SupperForTwo", &Wayside::supperForTwo, 0.74f, 1.2f},
    {"Bough", &Wayside::bough},
    {"Paper", &Wayside::paper, 0.36f, 0.3f},
    {"Spear", &Wayside::spear, 1.7f},
    {"Spoon", &Wayside::spoon, 0.9f},
    {"Bowl", &Wayside::bowl, 0.13f, 0.3f},
    {"Soup", &Wayside::soup, 0.13f, 0.3f},
    {"Candlewick", &Wayside::candlewick, 10},
    {"LongRoad", &Wayside::longRoad, 2.6f, 60},
    {"ShiningRoad", &Wayside::shiningRoad, 2.6f, 60},
    {"Hillock", &Wayside::hillock, 1.6f, 4},
    {"Mound", &Wayside::mound, 2.6f, 7},
};

} // namespace
} // namespace game

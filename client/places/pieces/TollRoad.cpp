#include <algorithm>
#include <cmath>

#include "client/places/PieceBuilder.h"

namespace game {
namespace {

struct TollRoad : PieceBuilder {
    void board() { // a signboard without text; 0,0,0 is the middle of its lower edge
        const Color frame = dark("5A3A26"), face = light("E8D4A8");
        const float half = width / 2, rim = std::min(0.035f, 0.04f * width);
        solid.paint(dimmed(face, 0.84f), face, 0.03f);
        solid.box({0, height / 2, 0.02f}, {half, height / 2, 0.02f});
        solid.paint(dimmed(frame, 0.75f), frame, 0.08f);
        // A thicker frame would cast a shadow on the board, and shadows look jagged from close by.
        for (float side : {-1.0f, 1.0f}) {
            solid.box({side * half, height / 2, 0.02f}, {rim, height / 2 + rim, 0.032f});
            solid.box({0, height / 2 * (1 + side), 0.02f}, {half, rim, 0.03f});
        }
    }

    void ticketOffice() { // an abandoned counter below an awning
        const Color wood = dark("5C4034"), cloth = light("B8524A");
        const float half = width / 2, counter = 1.02f, deep = 1.1f;
        solid.paint("120C10", "1E1418"); // the dark inside
        solid.box({0, height / 2, deep}, {half - 0.05f, height / 2, 0.04f});
        for (float side : {-1.0f, 1.0f})
            solid.box({side * (half - 0.06f), height / 2, deep / 2}, {0.04f, height / 2, deep / 2});
        const int planks = std::max(4, static_cast<int>(width / 0.24f));
        for (int i = 0; i < planks; i++) {
            const float each = width / static_cast<float>(planks), x = each * (static_cast<float>(i) + 0.5f) - half;
            const float bright = solid.between(0.82f, 1.12f);
            solid.paint(dimmed(wood, 0.7f * bright), dimmed(mixed(wood, tinted("E0B890"), 0.35f), bright), 0.04f);
            solid.box({x, counter / 2, solid.around(0.012f)}, {each * 0.47f, counter / 2, 0.04f});
            solid.box({x, height - 0.16f, solid.around(0.012f)}, {each * 0.47f, 0.2f, 0.04f});
        }
        solid.paint(dimmed(wood, 0.6f), mixed(wood, tinted("E0B890"), 0.2f), 0.1f);
        for (float side : {-1.0f, 1.0f}) {
            beam({side * half, -0.1f, 0}, {side * half, height + 0.1f, 0}, 0.08f);
            beam({side * half, -0.1f, deep}, {side * half, height + 0.3f, deep}, 0.08f);
        }
        solid.paint("7A5A44", "C09A74", 0.05f);
        solid.box({0, counter, -0.14f}, {half + 0.12f, 0.045f, 0.26f});
        solid.paint("B8B0A8", "D8D2C8"); // dust on the counter
        solid.ball({0, counter + 0.045f, -0.14f}, {half + 0.08f, 0.022f, 0.24f}, 18, 5);
        for (float x : {-0.34f, 0.28f}) solid.ball({x * width, counter + 0.05f, -0.08f}, {0.2f, 0.06f, 0.14f}, 10);
        const int stripes = std::max(4, static_cast<int>(width / 0.3f)) | 1;
        for (int i = 0; i < stripes; i++) { // the awning, whose lower edge is torn in places
            const Color stripe = i % 2 ? tinted("E8DCC8") : cloth;
            leaves.paint(dimmed(stripe, 0.72f), stripe, 0.04f);
            const float each = (width + 0.5f) / static_cast<float>(stripes),
                        from = each * static_cast<float>(i) - half - 0.25f;
            const float torn = solid.between(0, 1) > 0.7f ? 0.16f : 0;
            leaves.sheet(5, 2, [&](float along, float across) {
                const float fall = along * along * 0.1f, hem = along == 1 ? torn + 0.05f * std::abs(across - 0.5f) : 0;
                return Vector3{from + each * across, height + 0.34f - 0.62f * along - fall + hem,
                               0.35f - 1.05f * along + 0.3f * hem};
            });
        }
        spot(half + 0.6f);
    }

    // Spoons on a wall of planks, as many as fit: one every 13 centimetres, in rows that are 26 centimetres apart.
    void spoons() {
        constexpr float each = 0.13f, row = 0.26f;
        const int columns = std::max(1, static_cast<int>(std::lround(width / each)));
        const int rows = std::max(1, static_cast<int>(std::lround(height / row)));
        solid.paint("2A1A18", "4A302A", 0.05f);
        solid.box({0, height / 2, 0.06f}, {width / 2 + 0.1f, height / 2 + 0.1f, 0.03f});
        const char* const metals[] = {"E8B45A", "DCE0E8", "D08C50", "F4DC98", "BCC4D0"};
        for (int i = 0; i < rows; i++) {
            const float top = height - row * static_cast<float>(i) - 0.02f;
            solid.paint("5A3A2A", "9A6A46", 0.06f);
            solid.box({0, top, 0.02f}, {width / 2 + 0.05f, 0.014f, 0.02f});
            for (int column = 0; column < columns; column++)
                spoon({each * (static_cast<float>(column) + 0.5f) - width / 2, top, -0.015f},
                      dimmed(tinted(metals[static_cast<size_t>(leaves.between(0, 4.99f))]),
                             leaves.between(0.8f, 1.1f)));
        }
    }

    void tripod() { // a tripod with an empty hook
        solid.paint("4A3226", "9A6E4A", 0.1f);
        for (float angle : {30.0f, 150.0f, 270.0f}) beam(aside(angle, 0.42f * height), {0, height, 0}, 0.05f);
        solid.paint("1E1A22", "5E5662");
        solid.tube({{0.018f, {0, 0.5f * height, 0}}, {0.018f, {0, 0.97f * height, 0}}}, 5);
        solid.branch({{0.018f, {0, 0.5f * height, 0}},
                      {0.018f, {0.07f, 0.45f * height, 0}},
                      {0.018f, {0.14f, 0.5f * height, 0}}},
                     5);
        solid.paint("3A2A24", "7A5A40", 0.2f);
        for (int i = 0; i < 6; i++) {
            const float angle = 60.0f * static_cast<float>(i);
            beam(aside(angle, 0.55f, 0.05f), aside(angle, 0.05f, 0.24f), 0.07f);
        }
        spot(1.3f);
    }

    // A nightgown that hangs from a clothes line by its shoulders, with its sleeves pegged out at both sides. The width
    // of the piece is the width of the hem.
    void nightgown() {
        const Color cloth = light("F6F0E4"), lace = dark("C89AA8"), shade = dimmed(cloth, 0.74f);
        const float h = height, w = width / 2;
        const auto wind = [&](float x, float down) { // how far the wind pushes the cloth along z
            return -0.16f * w * std::sin(pi * std::min(1.0f, down * 1.1f)) * (1 - 0.3f * x * x) +
                   0.05f * w * std::sin(9 * x + 4 * down) * down;
        };
        leaves.paint(shade, cloth);
        leaves.sheet(18, 28, [&](float along, float across) {
            const float x = 2 * across - 1, down = along, wide = w * (0.44f + 0.56f * std::pow(down, 0.8f));
            const float collar = 0.07f * h * std::max(0.0f, 1 - 9 * x * x) * (1 - down);
            return Vector3{x * wide, h * (1 - down) - collar, wind(x, down)};
        });
        for (float side : {-1.0f, 1.0f}) {
            leaves.paint(shade, cloth);
            const size_t sleeve = leaves.here();
            leaves.sheet(8, 10, [&](float along, float across) {
                const float x = w * (0.42f + 0.75f * across), drop = h * (0.1f + 0.2f * along * (1 - 0.15f * across));
                return Vector3{side * x, h - drop + 0.1f * h * (1 - 0.5f * across),
                               -0.1f * w * std::sin(pi * along) * (1 + 0.3f * std::sin(9 * across))};
            });
            for (size_t k = sleeve; k < leaves.vertices.size(); k++)
                leaves.vertices[k].normal = Vector3{0.2f * side, 0.15f, -1}.normalized();
            leaves.paint(lace, dimmed(lace, 1.15f));
            leaves.sheet(1, 14, [&](float along, float across) {
                const float y = h * (0.99f - 0.16f * across) - 0.03f * h;
                return Vector3{side * w * (1.16f + 0.05f * along + 0.015f * std::sin(40 * across)), y, -0.02f * w};
            });
        }
        leaves.paint(lace, dimmed(lace, 1.15f)); // the hem
        leaves.sheet(2, 60, [&](float along, float across) {
            const float x = 2 * across - 1;
            return Vector3{x * w * 1.01f,
                           0.012f * h - 0.045f * h * along * (1 + 0.3f * std::abs(std::sin(28 * across))),
                           wind(x, 1) - 0.02f};
        });
        solid.paint(lace, dimmed(lace, 1.2f));
        for (int i = 0; i < 4; i++) // the buttons
            solid.ball({0, h * (0.86f - 0.09f * static_cast<float>(i)),
                        wind(0, 0.14f + 0.09f * static_cast<float>(i)) - 0.05f},
                       Vector3::one() * (0.016f * h), 10);
        solid.paint("7A5236", "C89A6A");
        for (float x : {-1.1f, -0.4f, 0.4f, 1.1f}) // clothes pegs
            solid.box({x * w, h, -0.02f}, {0.012f * h, 0.035f * h, 0.012f * h});
    }

    void sheet() { // a bed sheet; scenes add the clothes line at its upper edge
        const Color cloth = light("F4EEE0");
        solid.paint(dimmed(cloth, 0.78f), cloth);
        const float start = solid.between(0, 6), half = width / 2;
        const size_t from = solid.here();
        solid.sheet(10, 24, [&](float along, float across) { // two layers, since `solid` draws no back faces
            const float angle = across * 2 * pi, x = half * std::clamp(1.3f * std::cos(angle), -1.0f, 1.0f);
            const float down = along, fold = 0.07f * std::sin(11 * x + start + down) * (0.4f + 0.6f * down);
            return Vector3{x, height * (1 - down), fold + (std::sin(angle) > 0 ? 0.012f : -0.012f)};
        });
        solid.dent(from, 0.012f, 5);
    }

    void drapedSheet() { // a sheet over somebody's head, with holes for the eyes
        const Color cloth = light("F4EEE0"), hole = tinted("2E2838");
        solid.paint(dimmed(cloth, 0.7f), cloth);
        constexpr float crown = 0.3f; // share of the height that covers the head
        const float start = solid.between(0, 6), head = 0.36f * width;
        solid.sheet(24, 44, [&](float up, float across) {
            const float angle = across * 2 * pi, down = 1 - up, below = std::max(0.0f, down - crown) / (1 - crown);
            const float dome = std::sqrt(std::max(0.0f, 1 - std::pow(1 - std::min(1.0f, down / crown), 2.0f)));
            const float out = std::lerp(head, width / 2, std::pow(below, 0.7f));
            const float fold = 1 + 0.16f * below * std::sin(8 * angle + start);
            return Vector3{dome * out * fold * std::sin(angle), height * up, -dome * out * fold * std::cos(angle)};
        });
        solid.paint(hole, hole);
        for (float side : {-1.0f, 1.0f})
            solid.ball({side * 0.36f * head, (1 - 0.8f * crown) * height, -0.92f * head}, {0.06f, 0.095f, 0.05f}, 12);
    }

    void book() {
        const Color cover = dark("4A3A7A");
        solid.paint(dimmed(cover, 0.8f), cover);
        for (float side : {-1.0f, 1.0f}) solid.box({side * 0.045f, 0, 0}, {0.008f, 0.17f, 0.13f});
        solid.box({0, 0, -0.125f}, {0.05f, 0.17f, 0.008f});
        solid.paint("D8C8A0", "F8ECD0");
        solid.box({0, 0, 0.005f}, {0.038f, 0.16f, 0.12f});
    }

    void armour() { // an empty suit of armour on a stand
        stand();
        helmet({0, 1.72f, 0}, {});
        breastplate({0, 1.22f, 0}, {});
        for (float side : {-1.0f, 1.0f}) {
            pauldron({side * 0.34f, 1.46f, 0}, {});
            sleeve({side * 0.4f, 1.14f, -0.04f}, Quaternion::euler(0, 0, side * 8));
            greave({side * 0.16f, 0.42f, 0}, {});
        }
        solid.paint("4A3226", "9A6E4A");
        beam({0.52f, 0, -0.12f}, {0.5f, 2.15f, -0.1f}, 0.022f);
        steel();
        solid.tube({{0.06f, {0.5f, 2.12f, -0.1f}}, {0.002f, {0.5f, 2.42f, -0.1f}}}, 4);
        spot(0.7f);
    }

    void fallenArmour() { // the suit of armour() after it fell apart
        stand();
        helmet({-0.62f, 0.2f, -0.5f}, Quaternion::euler(20, 40, 74));
        breastplate({0.5f, 0.3f, -0.3f}, Quaternion::euler(78, 20, 0));
        pauldron({0.95f, 0.12f, -0.6f}, Quaternion::euler(150, 0, 0));
        pauldron({-1, 0.12f, -0.1f}, Quaternion::euler(0, 0, 140));
        sleeve({0.05f, 0.1f, -0.75f}, Quaternion::euler(0, 30, 88));
        sleeve({-0.42f, 0.1f, 0.25f}, Quaternion::euler(0, -50, 92));
        greave({0.16f, 0.42f, 0}, {}); // one leg still stands
        greave({-0.85f, 0.14f, -0.72f}, Quaternion::euler(0, -24, 86));
        spot(1.1f);
    }

    void drawbridge() { // a raised drawbridge: planks, bands of iron and two chains
        const Color wood = dark("5A3E2C"), bright = light("A87C54");
        const int planks = std::max(3, static_cast<int>(width / 0.3f));
        const float each = width / static_cast<float>(planks);
        for (int i = 0; i < planks; i++) {
            const float by = solid.between(0.84f, 1.1f), x = each * (static_cast<float>(i) + 0.5f) - width / 2;
            solid.paint(dimmed(wood, by), dimmed(bright, by), 0.05f);
            solid.box({x, height / 2, solid.around(0.015f)}, {each * 0.47f, height / 2 + solid.around(0.03f), 0.09f});
        }
        solid.paint("22242C", "6E7480", 0.08f);
        for (float y : {0.14f, 0.5f, 0.86f}) {
            solid.box({0, y * height, -0.1f}, {width / 2, 0.06f, 0.025f});
            for (int i = 0; i < planks; i++)
                solid.ball({each * (static_cast<float>(i) + 0.5f) - width / 2, y * height, -0.13f},
                           {0.035f, 0.035f, 0.02f}, 8);
        }
        for (float side : {-1.0f, 1.0f})
            for (int i = 0; i < 9; i++)
                solid.ball({side * width * 0.42f, 0.9f * height + 0.11f * static_cast<float>(i),
                            -0.12f + 0.012f * static_cast<float>(i)},
                           i % 2 ? Vector3{0.045f, 0.07f, 0.018f} : Vector3{0.018f, 0.07f, 0.045f}, 8);
        solid.ball({0, 0.42f * height, -0.15f}, {0.13f, 0.13f, 0.03f}, 14); // a knocker
        spot(width / 2 + 0.6f);
    }

private:
    void spoon(Vector3 hook, Color metal) { // a hanging spoon with few triangles, since a wall has hundreds of spoons
        const float lean = leaves.around(0.012f);
        const Vector3 out{0, 0, -1}, thin{0.008f, 0, 0}, neck = hook + Vector3{lean * 0.6f, -0.13f, 0};
        const Color low = dimmed(metal, 0.5f), high = dimmed(metal, 1.4f);
        leaves.triangle(hook - thin, hook + thin, neck + thin, out, metal, low);
        leaves.triangle(hook - thin, neck + thin, neck - thin, out, metal, low);
        const Vector3 middle = hook + Vector3{lean, -0.175f, 0.012f};
        constexpr int sides = 8;
        const auto rim = [&](int i) {
            const float angle = 2 * pi * static_cast<float>(i) / sides;
            return middle + Vector3{0.037f * std::sin(angle), 0.05f * std::cos(angle), -0.012f};
        };
        for (int i = 0; i < sides; i++) { // the bowl of the spoon, whose normals make it look hollow
            const Vector3 from = rim(i), to = rim(i + 1), inwards = middle * 2 - from - to;
            leaves.triangle(middle, from, to, (out + inwards * 8).normalized(), inwards.y > 0 ? high : metal,
                            inwards.y > 0 ? metal : low);
        }
    }

    void steel() { solid.paint(dark("5A6478"), light("DCE4F0"), 0.04f); }

    void stand() {
        solid.paint("3E2A22", "7A5236", 0.06f);
        solid.box({0, 0.05f, 0}, {0.42f, 0.05f, 0.34f});
    }

    void lay(size_t from, Vector3 at, Quaternion turn) { solid.lay(from, at, turn, Vector3::one()); }

    void helmet(Vector3 at, Quaternion turn) {
        const size_t from = solid.here();
        steel();
        solid.ball({0, 0, 0}, {0.2f, 0.24f, 0.21f}, 18, 2.4f);
        solid.ball({0, -0.06f, -0.06f}, {0.17f, 0.13f, 0.2f}, 14, 2.2f);
        solid.paint("14121A", "14121A");
        solid.box({0, 0.03f, -0.2f}, {0.13f, 0.018f, 0.03f});
        solid.paint("8A2E3A", "D8586A");
        solid.branch({{0.03f, {0, 0.2f, 0}}, {0.07f, {0, 0.34f, 0.1f}}, {0.03f, {0, 0.24f, 0.28f}}}, 8);
        lay(from, at, turn);
    }

    void breastplate(Vector3 at, Quaternion turn) {
        const size_t from = solid.here();
        steel();
        solid.ball({0, 0.06f, 0}, {0.3f, 0.3f, 0.22f}, 18, 2.5f);
        solid.tube({{0.2f, {0, -0.2f, 0}}, {0.24f, {0, -0.28f, 0}}, {0.32f, {0, -0.46f, 0}}}, 16, true);
        solid.paint("8A6A3A", "F0CC74");
        solid.ball({0, 0.1f, -0.21f}, {0.06f, 0.09f, 0.03f}, 10);
        solid.tube({{0.215f, {0, -0.17f, 0}}, {0.215f, {0, -0.22f, 0}}}, 16);
        lay(from, at, turn);
    }

    void pauldron(Vector3 at, Quaternion turn) {
        const size_t from = solid.here();
        steel();
        solid.ball({}, {0.15f, 0.12f, 0.16f}, 14);
        lay(from, at, turn);
    }

    void sleeve(Vector3 at, Quaternion turn) {
        const size_t from = solid.here();
        steel();
        solid.tube({{0.075f, {0, 0.26f, 0}}, {0.085f, {0, 0, 0}}, {0.07f, {0, -0.2f, 0}}}, 10);
        solid.ball({0, -0.28f, 0}, {0.09f, 0.1f, 0.09f}, 10);
        lay(from, at, turn);
    }

    void greave(Vector3 at, Quaternion turn) {
        const size_t from = solid.here();
        steel();
        solid.tube({{0.11f, {0, 0.34f, 0}}, {0.09f, {0, 0.04f, 0}}, {0.1f, {0, -0.28f, 0}}}, 10);
        solid.ball({0, 0.04f, -0.06f}, {0.08f, 0.08f, 0.06f}, 10);
        solid.ball({0, -0.32f, -0.08f}, {0.1f, 0.07f, 0.18f}, 10);
        lay(from, at, turn);
    }
};

const PieceKinds kinds{
    {"Board", &TollRoad::board, 0.5f, 1.2f, Stands::AtItsHeight},
    {"TicketOffice", &TollRoad::ticketOffice, 2.3f, 2.6f},
    {"Spoons", &TollRoad::spoons, 4.42f, 10.79f, Stands::AtItsHeight},
    {"Tripod", &TollRoad::tripod, 1.9f},
    {"Nightgown", &TollRoad::nightgown, 5, 4, Stands::AtItsHeight},
    {"Sheet", &TollRoad::sheet, 1.4f, 1.1f, Stands::AtItsHeight},
    {"DrapedSheet", &TollRoad::drapedSheet, 1.8f, 1.3f},
    {"Book", &TollRoad::book},
    {"Armour", &TollRoad::armour},
    {"FallenArmour", &TollRoad::fallenArmour},
    {"Drawbridge", &TollRoad::drawbridge, 2.6f, 2.4f},
};

} // namespace
} // namespace game

#include "client/presentation/Soil.h"

#include <algorithm>
#include <cmath>

#include "client/presentation/PlaceShapes.h"
#include "engine/base/Number.h"

namespace game {

// ---- Paving ----

struct Slab {
    float id;    // 0..1, random for each
    float joint; // 1 between two slabs
    float shade;
};

static Slab slabAt(float x, float z, float size) {
    const float aside = 0.16f * (cloud(0.9f * x, 0.9f * z) - 0.5f);
    x += aside, z += aside;
    const float row = std::floor(z / size), width = size * std::lerp(1.25f, 1.75f, noise(row * 3 + 11, 5));
    const float along = x / width + noise(row * 7 + 3, 2) * 4, column = std::floor(along);
    const float left = (along - column) * width, near = z - row * size; // distances to the edges of this slab
    const float edge = std::min({left, width - left, near, size - near});
    Slab slab{noise(column * 5 + 1, row * 3 + 2), 0, 0};
    slab.joint = 1 - smooth(0.015f, 0.045f, edge + 0.015f * (noise(14 * x, 14 * z) * 2 - 1));
    slab.shade = 0.86f + 0.26f * slab.id;
    if (size - near > 0.02f && size - near < 0.07f) slab.shade += 0.22f;
    if (near < 0.08f) slab.shade -= 0.16f;
    return slab;
}

// ---- Each kind ----

static float beside(float x, float z) { // metres beside the forest's path; below 0 on it
    return std::abs(z - 0.7f * std::sin(0.35f * x) - 0.2f) - 1.75f - 1.3f * (cloud(1.3f * x, 1.3f * z) - 0.5f);
}

static float fromMiddle(float x, float z) { // how far the ruins' floor has fallen to the grass
    return std::hypot(0.62f * x, z - 0.6f) + 2.4f * (cloud(0.9f * x, 0.9f * z) - 0.5f);
}

static Color forest(float x, float z) {
    const float p = beside(x, z), coarse = cloud(1.1f * x + 30, 1.1f * z), fine = cloud(7 * x, 7 * z);
    Color green = mixed(tinted("47763F"), tinted("7C9C4C"), 1.5f * coarse - 0.3f);
    green = mixed(green, tinted("39653A"), 0.6f * smooth(0.5f, 0.8f, fine));
    Color earth =
        mixed(tinted("B08C5C"), tinted("D6B67E"), 1.3f * coarse - 0.1f + 0.35f * (noise(26 * x, 9 * z) - 0.5f));
    earth = mixed(earth, tinted("8E6C48"), 0.5f * smooth(0.58f, 0.8f, fine));
    if (noise(11 * x + 4, 11 * z) > 0.86f) earth = mixed(earth, tinted("E6D2AC"), 0.7f);
    const Color seen = mixed(earth, green, smooth(-0.05f, 0.12f, p + 0.5f * (fine - 0.5f)));
    return mixed(seen, seen * Color{0.72f, 0.7f, 0.7f, 1}, 0.8f * std::exp(-40 * p * p));
}

static Color ruins(float x, float z) {
    const Slab slab = slabAt(x, z, 0.72f);
    const float coarse = cloud(1.4f * x, 1.4f * z), fine = cloud(9 * x, 9 * z), a = fromMiddle(x, z);
    Color stone = dimmed(mixed(tinted("A89A90"), tinted("CDBCA4"), slab.id), slab.shade);
    stone = mixed(stone, tinted("8C8088"), 0.4f * smooth(0.5f, 0.75f, fine));
    stone = mixed(stone, tinted("5C5048"), 0.85f * slab.joint);
    Color green = mixed(tinted("5E7048"), tinted("93924E"), 1.6f * coarse - 0.3f);
    green = mixed(green, tinted("4A5C44"), 0.5f * smooth(0.5f, 0.8f, fine));
    const float grown = a + 0.9f * slab.joint + (slab.id > 0.86f ? 1.2f : 0);
    return mixed(stone, green, std::max(smooth(3.4f, 4.2f, grown), 0.8f * slab.joint * smooth(0.5f, 0.62f, coarse)));
}

static Color cellar(float x, float z) {
    const Slab slab = slabAt(x, z, 0.8f);
    const float coarse = cloud(1.4f * x, 1.4f * z), fine = cloud(9 * x, 9 * z);
    Color stone = dimmed(mixed(tinted("8A8290"), tinted("A99C98"), slab.id), slab.shade);
    stone = mixed(stone, tinted("6A6474"), 0.5f * smooth(0.45f, 0.75f, fine));
    stone = mixed(stone, tinted("5E7468"), 0.5f * smooth(0.6f, 0.75f, coarse));
    return mixed(stone, tinted("3A3440"), 0.9f * slab.joint);
}

static Color castle(float x, float z) { // swept slabs with a worn way through the middle
    const Slab slab = slabAt(x, z, 0.9f);
    const float fine = cloud(8 * x, 8 * z);
    Color stone = dimmed(mixed(tinted("9C9AA6"), tinted("C6C0BC"), slab.id), slab.shade);
    stone = mixed(stone, tinted("D8CCB8"), 0.5f * smooth(2.2f, 0.6f, std::abs(z - 0.3f)));
    stone = mixed(stone, tinted("7C7A8C"), 0.4f * smooth(0.5f, 0.78f, fine));
    return mixed(stone, tinted("56525E"), 0.85f * slab.joint);
}

static float fromFire(float x, float z) { return std::hypot(0.75f * x, z + 0.2f); }

static Color camp(float x, float z) {
    const float coarse = cloud(1.1f * x + 30, 1.1f * z), fine = cloud(8 * x, 8 * z);
    Color green = mixed(tinted("4E7050"), tinted("7C9456"), 1.5f * coarse - 0.3f);
    green = mixed(green, tinted("3E5E4A"), 0.6f * smooth(0.5f, 0.8f, fine));
    const Color earth = mixed(tinted("8A6A4E"), tinted("B8946A"), 1.4f * fine - 0.2f);
    return mixed(earth, green, smooth(1.7f, 2.1f, fromFire(x, z) + 1.6f * (coarse - 0.5f) + fine - 0.5f));
}

static Color snow(float x, float z) {
    const float p = beside(x, z), coarse = cloud(1.1f * x + 30, 1.1f * z), fine = cloud(7 * x, 7 * z);
    const Color drift = mixed(tinted("C6D6E8"), tinted("F4F8FC"), 1.6f * coarse - 0.2f);
    Color way = mixed(tinted("9AA6BC"), tinted("C2CCDC"), 1.4f * coarse - 0.2f);
    way = mixed(way, tinted("8A7C78"), 0.5f * smooth(0.6f, 0.82f, fine));
    return mixed(way, drift, smooth(-0.1f, 0.2f, p + 0.5f * (fine - 0.5f)));
}

// ---- Islands ----

float fromShore(float x, float z) {
    const float ragged =
        0.035f * std::sin(2.9f * x + 1.4f * std::sin(2.1f * z)) + 0.025f * std::sin(5.3f * z + 1.7f * x);
    return (std::hypot(x / 5.6f, z / 3.5f) + ragged - 1) * 4;
}

static float fromWay(float x, float z) { // metres from the path that joins the stages
    float nearest = 1e9f;
    for (size_t i = 0; i + 1 < std::size(isleStages); i++) {
        const Vector2 a = isleStages[i], along = isleStages[i + 1] - a;
        const float share =
            clamp01(((x - a.x) * along.x + (z - a.y) * along.y) / (along.x * along.x + along.y * along.y));
        nearest = std::min(nearest, std::hypot(x - a.x - along.x * share, z - a.y - along.y * share));
    }
    return nearest;
}
static float fromStage(float x, float z) {
    float nearest = 1e9f;
    for (Vector2 stage : isleStages) nearest = std::min(nearest, std::hypot(x - stage.x, z - stage.y));
    return nearest;
}

struct IsleLook {
    const char *sand, *wet, *ground, *light, *dark, *way;
};

static Color isle(const IsleLook& look, float x, float z) {
    const float coarse = cloud(1.5f * x + 30, 1.5f * z), fine = cloud(6 * x, 6 * z), shore = fromShore(x, z);
    Color green = mixed(tinted(look.ground), tinted(look.light), 1.7f * coarse - 0.35f);
    green = mixed(green, tinted(look.dark), 0.6f * smooth(0.52f, 0.8f, fine));
    Color sand = mixed(tinted(look.wet), tinted(look.sand), smooth(0.05f, -0.35f, shore));
    sand = dimmed(sand, 0.94f + 0.12f * fine);
    Color seen = mixed(sand, green, smooth(-0.5f, -0.72f, shore + 0.5f * (fine - 0.5f)));
    const float way = fromWay(x, z) + 0.16f * (fine - 0.5f);
    seen = mixed(seen, dimmed(tinted(look.way), 0.92f + 0.16f * coarse), smooth(0.3f, 0.2f, way));
    seen = mixed(seen, dimmed(seen, 0.78f), 0.7f * std::exp(-260 * (way - 0.3f) * (way - 0.3f)));
    const float stone = fromStage(x, z); // a flat one below each stage
    seen = mixed(seen, dimmed(tinted("D8D0C0"), 0.9f + 0.2f * fine), smooth(0.53f, 0.48f, stone));
    return mixed(seen, dimmed(seen, 0.62f), 0.8f * std::exp(-900 * (stone - 0.52f) * (stone - 0.52f)));
}

Color soilColor(SOIL soil, float x, float z) {
    switch (soil) {
        case SOIL::Forest: return forest(x, z);
        case SOIL::Ruins: return ruins(x, z);
        case SOIL::Cellar: return cellar(x, z);
        case SOIL::Camp: return camp(x, z);
        case SOIL::Castle: return castle(x, z);
        case SOIL::Snow: return snow(x, z);
        case SOIL::IsleWood: return isle({"E4CF9A", "B59A6C", "4C8A3E", "8CB84E", "3A7038", "DCC48C"}, x, z);
        case SOIL::IsleRuins: return isle({"E0C79A", "AC9068", "7E8E4A", "B9AE5E", "5E7444", "D8BE92"}, x, z);
        case SOIL::IsleCastle: return isle({"C9C2B4", "8E8A8C", "5E7A66", "8EA07A", "485E5A", "CFC4B0"}, x, z);
        case SOIL::IsleSnow: return isle({"BFC6D2", "8A94A8", "D2DEEC", "F6FAFE", "AEC0D8", "A8A2A8"}, x, z);
    }
    return {};
}

float soilHeight(SOIL soil, float x, float z) {
    switch (soil) {
        case SOIL::Forest:
        case SOIL::Snow: {
            const float r = std::max(0.0f, std::hypot(0.6f * x, z - 0.5f) - 4.2f);
            return 0.025f * r * r * std::min(1.0f, r / 3) +
                   0.5f * (cloud(0.3f * x, 0.3f * z) - 0.5f) * std::min(1.0f, r / 2) +
                   0.1f * smooth(-0.2f, 0.5f, beside(x, z));
        }
        case SOIL::Ruins: {
            const float r = std::max(0.0f, std::hypot(0.55f * x, z - 0.6f) - 4.6f);
            return -0.05f * r * r + 0.35f * (cloud(0.35f * x, 0.35f * z) - 0.5f) * std::min(1.0f, r);
        }
        case SOIL::Camp: {
            const float r = std::max(0.0f, z - 2.2f + 0.5f * std::sin(0.5f * x));
            const float aside =
                z < 4 ? 0.06f * std::max(0.0f, std::abs(x) - 2.5f) * std::max(0.0f, std::abs(x) - 2.5f) : 0;
            return -0.11f * r * r + 0.12f * (cloud(x, z) - 0.5f) * smooth(1.5f, 3, std::hypot(x, z)) +
                   std::min(aside, 1.5f);
        }
        case SOIL::IsleWood:
        case SOIL::IsleRuins:
        case SOIL::IsleCastle:
        case SOIL::IsleSnow: { // a beach, and a hill at the far right
            const float shore = fromShore(x, z), hill = std::hypot(x - 3.4f, 1.3f * (z - 2)) / 2.4f;
            return 0.4f * smooth(0.1f, -0.7f, shore) - 0.5f * smooth(-0.1f, 1.2f, shore) +
                   0.75f * smooth(1, 0.1f, hill) * smooth(-0.3f, -0.9f, shore) + 0.06f * (cloud(x, z) - 0.5f);
        }
        case SOIL::Cellar:
        case SOIL::Castle: return 0;
    }
    return 0;
}

float grassShare(SOIL soil, float x, float z) {
    switch (soil) {
        case SOIL::Forest: return smooth(0, 0.5f, beside(x, z)) * smooth(0.35f, 0.6f, cloud(0.8f * x + 9, 0.8f * z));
        case SOIL::Ruins: return smooth(3.7f, 4.6f, fromMiddle(x, z)) * smooth(0.3f, 0.55f, cloud(x + 9, z));
        case SOIL::Camp: return z < 5 ? smooth(2, 2.7f, fromFire(x, z)) * smooth(0.3f, 0.55f, cloud(x + 9, z)) : 0;
        default: return 0;
    }
}

float flowerShare(SOIL soil, float x, float z) {
    const bool grows = soil == SOIL::Forest && beside(x, z) > 0.25f && cloud(0.6f * x + 40, 0.6f * z) > 0.5f;
    return grows ? 1 : 0;
}

} // namespace game

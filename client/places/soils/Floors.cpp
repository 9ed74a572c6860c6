#include <algorithm>
#include <cmath>

#include "client/places/PlaceShapes.h"
#include "client/places/Soil.h"

namespace game {
namespace {

struct Slab {
    float id;    // random number from 0 to 1, the same for the whole slab
    float joint; // 1 in the joint between two slabs, 0 on a slab
    float shade;
};

Slab slabAt(float x, float z, float size) {
    const float aside = 0.16f * (cloud(0.9f * x, 0.9f * z) - 0.5f);
    x += aside, z += aside;
    const float row = std::floor(z / size), width = size * std::lerp(1.25f, 1.75f, noise(row * 3 + 11, 5));
    const float along = x / width + noise(row * 7 + 3, 2) * 4, column = std::floor(along);
    const float left = (along - column) * width, near = z - row * size; // metres from the slab's left and near edge
    const float edge = std::min({left, width - left, near, size - near});
    Slab slab{noise(column * 5 + 1, row * 3 + 2), 0, 0};
    slab.joint = 1 - smooth(0.015f, 0.045f, edge + 0.015f * (noise(14 * x, 14 * z) * 2 - 1));
    slab.shade = 0.86f + 0.26f * slab.id;
    if (size - near > 0.02f && size - near < 0.07f) slab.shade += 0.22f;
    if (near < 0.08f) slab.shade -= 0.16f;
    return slab;
}

struct Brick {
    float id;   // random number from 0 to 1, the same for the whole brick
    float edge; // metres from the point to the nearest edge of the brick
    float along, across; // metres from a corner, along the brick and across it
};

// Returns the brick at this point. Bricks are twice as long as wide and laid in a herringbone pattern.
Brick brickAt(float x, float z, float size) {
    const float u = (x + z) * 0.7071f / size, v = (x - z) * 0.7071f / size, column = std::floor(u), row = std::floor(v);
    // 0 and 1 are the left and right half of a lying brick, 2 and 3 the upper and lower half of an upright one.
    const int kind = static_cast<int>(column - row + 4096) % 4;
    const bool lies = kind < 2;
    const float left = column - (kind == 1 ? 1 : 0), low = row - (kind == 2 ? 1 : 0);
    const float along = lies ? u - left : v - low, across = lies ? v - low : u - left;
    return {noise(left * 5 + 1, low * 3 + 2), size * std::min({along, 2 - along, across, 1 - across}), size * along,
            size * across};
}

// ---- Ruins, courts and paths ----

// Returns the distance from the middle in metres, varied by noise so that edges look ragged. Beyond about 4, grass
// covers the floor of the ruins.
float fromMiddle(float x, float z) {
    return std::hypot(0.62f * x, z - 0.6f) + 2.4f * (cloud(0.9f * x, 0.9f * z) - 0.5f);
}

Color ruins(float x, float z) {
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

float ruinsHeight(float x, float z) {
    const float r = std::max(0.0f, std::hypot(0.55f * x, z - 0.6f) - 4.6f);
    return -0.05f * r * r + 0.35f * (cloud(0.35f * x, 0.35f * z) - 0.5f) * std::min(1.0f, r);
}

float ruinsGrass(float x, float z) {
    return smooth(3.7f, 4.6f, fromMiddle(x, z)) * smooth(0.3f, 0.55f, cloud(x + 9, z));
}

Color bricks(float x, float z) { // moss covers the bricks far from the middle
    const Brick brick = brickAt(x, z, 0.42f);
    const float coarse = cloud(1.2f * x + 7, 1.2f * z), fine = cloud(9 * x, 9 * z);
    Color clay = mixed(tinted("8A8472"), tinted("C6B690"), brick.id);
    clay = mixed(clay, tinted("7C7486"), 0.5f * smooth(0.45f, 0.75f, fine));
    clay = dimmed(clay, 0.9f + 0.16f * smooth(0.02f, 0.07f, brick.edge));
    clay = mixed(clay, tinted("4E4A46"), 0.85f * smooth(0.035f, 0.015f, brick.edge));
    const float grown = fromMiddle(x, z) + (brick.id > 0.84f ? 1 : 0);
    const Color moss = mixed(tinted("5A6E48"), tinted("8E9450"), 1.5f * coarse - 0.25f);
    return mixed(clay, dimmed(moss, 0.86f + 0.25f * fine),
                 std::max(smooth(3.5f, 4.2f, grown), 0.6f * smooth(0.66f, 0.74f, coarse)));
}

Color threshing(float x, float z) { // packed clay below straw and peppercorns
    const float coarse = cloud(0.9f * x + 17, 0.9f * z), fine = cloud(7 * x, 7 * z);
    Color clay = mixed(tinted("C09A5E"), tinted("E6CC92"), 1.4f * coarse - 0.2f);
    clay = mixed(clay, tinted("A8824E"), 0.45f * smooth(0.55f, 0.8f, fine));
    const float straw = std::max(noise(34 * (x + 0.4f * z), 5 * z), noise(5 * x, 34 * (z - 0.4f * x)));
    clay = mixed(clay, tinted("F8E6B0"), 0.6f * smooth(0.9f, 0.95f, straw));
    const float spilled = smooth(0.54f, 0.68f, cloud(0.8f * x + 52, 0.8f * z + 3));
    clay = mixed(clay, tinted("A07C50"), 0.5f * spilled);
    constexpr float cell = 0.11f; // metres; each cell has at most one peppercorn
    const float cellX = std::floor(x / cell), cellZ = std::floor(z / cell);
    for (float i = cellX - 1; i <= cellX + 1; i++)
        for (float k = cellZ - 1; k <= cellZ + 1; k++) {
            if (noise(i * 5 + 1, k * 3 + 2) < 0.93f - 0.45f * spilled) continue;
            const float away =
                std::hypot(x / cell - i - noise(i * 3 + 7, k * 5 + 4), z / cell - k - noise(i * 7 + 2, k * 7 + 5));
            clay = mixed(clay, tinted("4E3C34"), 0.85f * smooth(0.42f, 0.22f, away));
        }
    const Color green = mixed(tinted("8A8444"), tinted("B8A458"), 1.5f * fine - 0.25f);
    return mixed(clay, green, smooth(3.5f, 4.3f, fromMiddle(x, z)));
}

// A sun of coloured stones, set into the paving of the ruins.
Color mosaic(float x, float z) {
    const float out = std::hypot(x, z - 0.2f), way = std::atan2(z - 0.2f, x), fine = cloud(9 * x, 9 * z);
    if (out > 4.5f) return ruins(x, z);
    const Color gold = tinted("D6A858"), blue = tinted("6A7A9C"), light = tinted("D8C8B0"), green = tinted("7E9484");
    const float ray = std::abs(std::fmod(way / 6.2831853f * 16 + 32, 1.0f) - 0.5f) * 2; // 0 in the middle of a ray
    Color seen = light;
    float line = std::min({std::abs(out - 0.95f), std::abs(out - 2.75f), std::abs(out - 3.15f), std::abs(out - 4.0f),
                           std::abs(out - 4.45f)});
    if (out < 0.95f) seen = gold;
    else if (out < 2.75f) {
        const float edge = (2.75f - out) / 1.8f;
        seen = ray < edge ? gold : blue;
        line = std::min(line, std::abs(ray - edge) * out * 0.19f);
    } else if (out < 3.15f) seen = green;
    else if (out < 4.0f) {
        seen = mixed(light, tinted("B8A898"), noise(std::floor(way / 6.2831853f * 32) * 3 + 7, 3));
        line = std::min(line, std::abs(std::fmod(way / 6.2831853f * 32 + 64.5f, 1.0f) - 0.5f) * out * 0.196f);
    } else seen = blue;
    const float tile = noise(13 * x, 13 * z); // small stones of different brightness
    seen = dimmed(seen, 0.86f + 0.26f * tile);
    seen = mixed(seen, tinted("8C8088"), 0.5f * smooth(0.5f, 0.75f, fine));
    seen = mixed(seen, tinted("5C5048"), 0.85f * smooth(0.045f, 0.015f, line));
    const float worn = cloud(0.7f * x + 60, 0.7f * z);
    return mixed(seen, ruins(x, z), smooth(0.62f, 0.66f, worn + 0.1f * (fine - 0.5f)));
}

float mosaicGrass(float x, float z) { return ruinsGrass(x, z) * smooth(4.4f, 4.8f, std::hypot(x, z - 0.2f)); }

// Returns the distance in metres from the middle of the round floor. The floor is wider than deep, so x counts less.
float fromCircle(float x, float z) {
    return std::hypot(0.62f * x, z - 0.8f) + 0.5f * (cloud(0.8f * x + 5, 0.8f * z) - 0.5f);
}

Color circle(float x, float z) { // rings of slabs, so pale that PlaceGround::tint can give them any colour
    const float far = std::hypot(0.72f * x, z - 0.4f) + 0.05f * (cloud(x, z) - 0.5f), ring = std::floor(far / 0.78f);
    const float count = std::max(1.0f, std::round((ring + 0.5f) * 3.4f));
    const float along = (std::atan2(z - 0.4f, 0.72f * x) / 6.2831853f + 0.5f + 0.137f * ring) * count;
    const float id = noise(std::fmod(std::floor(along), count) * 5 + 2, ring * 3 + 1);
    const float in = far - ring * 0.78f,
                part = (along - std::floor(along)) * (ring + 0.5f) * 0.78f * 6.2831853f / count;
    const float edge = std::min({in, 0.78f - in, part, (ring + 0.5f) * 0.78f * 6.2831853f / count - part});
    const float fine = cloud(9 * x, 9 * z), coarse = cloud(1.3f * x, 1.3f * z);
    const float joint = 1 - smooth(0.02f, 0.055f, edge + 0.015f * (noise(14 * x, 14 * z) * 2 - 1));
    Color stone = dimmed(mixed(tinted("B4B0AC"), tinted("E4DED4"), id), 0.92f + 0.14f * coarse);
    if (static_cast<int>(ring) == 2 || static_cast<int>(ring) == 5) stone = dimmed(stone, 0.78f);
    stone = mixed(stone, tinted("9A949A"), 0.4f * smooth(0.5f, 0.78f, fine));
    stone = mixed(stone, tinted("6A6264"), 0.85f * joint);
    const Color earth = mixed(tinted("8C8880"), tinted("B2ACA0"), 1.6f * cloud(2.3f * x, 2.3f * z) - 0.3f);
    const float out = fromCircle(x, z) + 0.5f * joint + (id > 0.85f ? 0.7f : 0);
    return mixed(stone, dimmed(earth, 0.86f + 0.28f * fine), smooth(4.0f, 4.5f, out));
}

float circleHeight(float x, float z) {
    // Towards the camera, the ground's edge lies up to 2.4 metres farther out, since fighters can stand there, too.
    const float out = fromCircle(x, z), front = 2.4f * smooth(0, -2.5f, z);
    return 0.1f * smooth(4.2f, 4.8f, out) - 1.7f * smooth(5.2f, 6.9f, out - front);
}

float circleGrass(float x, float z) {
    return smooth(4.3f, 4.8f, fromCircle(x, z)) * smooth(5.9f, 5.3f, fromCircle(x, z)) *
           smooth(0.3f, 0.5f, cloud(x + 9, z));
}

float fromCauseway(float x, float z) { // metres from the edge of the causeway; below 0 on the causeway
    return std::max(z - 4.5f, -2.7f - z) - 0.6f * (cloud(0.9f * x + 3, z > 0 ? 2.0f : 7.0f) - 0.4f);
}

Color causeway(float x, float z) { // worn slabs beside earth, so pale that PlaceGround::tint can give them any colour
    const Slab slab = slabAt(x, z, 0.86f);
    const float fine = cloud(9 * x, 9 * z), coarse = cloud(1.3f * x, 1.3f * z);
    Color stone = dimmed(mixed(tinted("B0ACA8"), tinted("E0DAD0"), slab.id), slab.shade);
    stone = mixed(stone, tinted("9A949A"), 0.4f * smooth(0.5f, 0.78f, fine));
    stone = mixed(stone, tinted("6A6264"), 0.85f * slab.joint);
    const Color earth = mixed(tinted("8C8880"), tinted("B2ACA0"), 1.6f * cloud(2.3f * x, 2.3f * z) - 0.3f);
    const float out = fromCauseway(x, z) + 1.5f * (coarse - 0.5f) + 0.5f * slab.joint + (slab.id > 0.84f ? 0.8f : 0);
    return mixed(stone, dimmed(earth, 0.86f + 0.28f * fine), smooth(-1.5f, -0.9f, out));
}

// Towards the camera, the ground's edge lies 2.3 metres farther out, since fighters can stand there, too.
float causewayHeight(float x, float z) { return -1.7f * smooth(0, 0.7f, fromCauseway(x, z) - (z < 0 ? 2.7f : 0.4f)); }

float causewayGrass(float x, float z) {
    return smooth(-1.2f, -0.7f, fromCauseway(x, z)) * smooth(0.1f, -0.2f, fromCauseway(x, z)) *
           smooth(0.3f, 0.5f, cloud(x + 9, z));
}

Color yard(float x, float z) { // cobbles with sand in the gaps, and with grass far from the middle
    const float size = 0.36f, row = std::floor(z / size), shifted = x + (static_cast<int>(row) % 2 ? 0.5f * size : 0);
    const float column = std::floor(shifted / size), id = noise(column * 5 + 1, row * 3 + 2);
    const float u = (shifted / size - column - 0.5f) + 0.12f * (id - 0.5f), v = z / size - row - 0.5f;
    const float round = std::pow(std::pow(std::abs(u), 2.6f) + std::pow(std::abs(v), 2.6f), 1 / 2.6f);
    const float fine = cloud(8 * x, 8 * z), coarse = cloud(0.9f * x + 12, 0.9f * z);
    Color stone = mixed(tinted("94806E"), tinted("CDB698"), id);
    stone = dimmed(stone, 1.08f - 0.5f * round * round + 0.1f * v);
    stone = mixed(stone, tinted("7C6C66"), 0.35f * smooth(0.5f, 0.8f, fine));
    const Color sand = mixed(tinted("A8845C"), tinted("C8A478"), 1.3f * fine - 0.1f);
    const Color green = mixed(tinted("7C7A4E"), tinted("9C9458"), 1.4f * fine - 0.2f);
    const float rim = std::hypot(0.55f * x, z - 0.6f) + 1.8f * (coarse - 0.5f);
    const Color between = mixed(dimmed(sand, 0.72f), green, smooth(3.2f, 4.0f, rim));
    const Color seen = mixed(stone, between, smooth(0.4f, 0.5f, round + 0.06f * (fine - 0.5f)));
    return mixed(seen, sand, 0.85f * smooth(0.56f, 0.7f, coarse + 0.25f * (fine - 0.5f)));
}

float yardGrass(float x, float z) {
    return smooth(4.0f, 4.8f, std::hypot(0.55f * x, z - 0.6f)) * smooth(0.4f, 0.6f, cloud(x + 9, z));
}

constexpr float quayEdge = 4.4f;

Color quay(float x, float z) { // large slabs with traces of salt, and a kerb above the sea
    const Slab slab = slabAt(x, z, 0.95f);
    const float coarse = cloud(1.2f * x, 1.2f * z), fine = cloud(9 * x, 9 * z);
    Color stone = dimmed(mixed(tinted("A0948C"), tinted("D2C2AC"), slab.id), slab.shade);
    stone = mixed(stone, tinted("84787C"), 0.45f * smooth(0.5f, 0.75f, fine));
    stone = mixed(stone, tinted("E6DACA"), 0.35f * smooth(0.6f, 0.8f, coarse));
    stone = mixed(stone, tinted("5A4E50"), 0.85f * slab.joint);
    if (z < quayEdge - 0.55f) return stone;
    const float part = x / 1.5f - std::floor(x / 1.5f);
    const float joint =
        std::max(smooth(0.03f, 0.01f, std::min(part, 1 - part)), smooth(0.06f, 0.02f, z - quayEdge + 0.55f));
    return mixed(dimmed(tinted("D8C8B0"), 0.88f + 0.2f * fine), tinted("5A4E50"), 0.9f * joint);
}

float quayHeight(float x, float z) { return -2 * smooth(quayEdge, quayEdge + 0.5f, z); }

Color drowned(float x, float z) { // slabs below shallow, clear water, with light playing on them
    const float waveX = x + 0.06f * std::sin(7 * z + 2 * std::sin(2 * x)), waveZ = z + 0.05f * std::sin(6 * x + z);
    const Slab slab = slabAt(waveX, waveZ, 0.95f);
    const float coarse = cloud(0.8f * x + 21, 0.8f * z), fine = cloud(7 * x, 7 * z);
    Color stone = dimmed(mixed(tinted("4E8086"), tinted("7CAAA4"), slab.id), 0.5f + 0.5f * slab.shade);
    stone = mixed(stone, tinted("3E7068"), 0.6f * smooth(0.5f, 0.75f, fine));
    stone = mixed(stone, tinted("26505C"), 0.75f * slab.joint);
    const float deep = smooth(5.2f, 8.5f, std::hypot(0.62f * x, z - 0.4f) + 2 * (coarse - 0.5f));
    stone = mixed(stone, tinted("1E4A5A"), 0.85f * deep);
    const float play = 1 - std::abs(2 * cloud(1.7f * waveX + 3, 1.7f * waveZ + fine * 0.3f) - 1);
    return mixed(stone, tinted("C8F4E4"), 0.6f * smooth(0.93f, 1, play) * (1 - 0.6f * deep));
}

// ---- Indoors ----

Color cellar(float x, float z) {
    const Slab slab = slabAt(x, z, 0.8f);
    const float coarse = cloud(1.4f * x, 1.4f * z), fine = cloud(9 * x, 9 * z);
    Color stone = dimmed(mixed(tinted("8A8290"), tinted("A99C98"), slab.id), slab.shade);
    stone = mixed(stone, tinted("6A6474"), 0.5f * smooth(0.45f, 0.75f, fine));
    stone = mixed(stone, tinted("5E7468"), 0.5f * smooth(0.6f, 0.75f, coarse));
    return mixed(stone, tinted("3A3440"), 0.9f * slab.joint);
}

constexpr float canalNear = 4.3f, canalFar = 6.3f;

Color canal(float x, float z) {
    const float coarse = cloud(0.8f * x + 9, 0.8f * z), fine = cloud(8 * x, 8 * z);
    if (z > canalNear && z < canalFar) return mixed(tinted("2A3A34"), tinted("4A5E48"), coarse);
    Color stone = mixed(cellar(x, z), tinted("7E8A7A"), 0.35f);
    stone = mixed(stone, tinted("566E50"),
                  0.75f * smooth(0.52f, 0.66f, coarse + 0.25f * (fine - 0.5f) + 0.05f * std::max(0.0f, z - 1)));
    const float puddle = cloud(0.55f * x + 70, 0.9f * z + 12);
    return mixed(stone, tinted("3E5A5E"), 0.55f * smooth(0.64f, 0.67f, puddle));
}

float canalHeight(float x, float z) { return z > canalNear && z < canalFar ? -0.9f : 0; }

Color castle(float x, float z) { // swept slabs with a worn path through the middle
    const Slab slab = slabAt(x, z, 0.9f);
    const float fine = cloud(8 * x, 8 * z);
    Color stone = dimmed(mixed(tinted("9C9AA6"), tinted("C6C0BC"), slab.id), slab.shade);
    stone = mixed(stone, tinted("D8CCB8"), 0.5f * smooth(2.2f, 0.6f, std::abs(z - 0.3f)));
    stone = mixed(stone, tinted("7C7A8C"), 0.4f * smooth(0.5f, 0.78f, fine));
    return mixed(stone, tinted("56525E"), 0.85f * slab.joint);
}

Color hall(float x, float z) { // polished tiles, and a carpet that leads to the back
    const float u = (x + z) / 1.27f, v = (x - z) / 1.27f, fine = cloud(6 * x, 6 * z);
    const bool isDark = static_cast<int>(std::floor(u) + std::floor(v)) & 1;
    const float id = noise(std::floor(u) * 3 + 5, std::floor(v) * 5 + 2);
    const float edge = std::min({u - std::floor(u), std::ceil(u) - u, v - std::floor(v), std::ceil(v) - v}) * 1.27f;
    Color stone =
        isDark ? mixed(tinted("7C7280"), tinted("8E8490"), id) : mixed(tinted("A89C9C"), tinted("C0B2AC"), id);
    stone = mixed(stone, dimmed(stone, 0.85f), smooth(0.5f, 0.75f, fine));
    stone = mixed(stone, tinted("3E3A4A"), 0.8f * smooth(0.035f, 0.012f, edge));
    const float side = std::abs(x);
    if (side > 1.62f) return mixed(stone, dimmed(stone, 0.6f), smooth(1.78f, 1.62f, side));
    Color cloth = dimmed(tinted("5A4290"), 0.9f + 0.2f * noise(40 * x, 12 * z));
    const float diamond = std::abs(std::fmod(z + 64.0f, 1.6f) - 0.8f) + side;
    if (std::abs(diamond - 0.62f) < 0.05f || diamond < 0.16f) cloth = tinted("D6A04E");
    if (side > 1.2f) cloth = tinted("3A2A66");
    if (std::abs(side - 1.2f) < 0.04f || side > 1.5f) cloth = tinted("E0B25E");
    return dimmed(cloth, 0.92f + 0.16f * fine);
}

Color tiles(float x, float z) { // tiles of baked clay, cream and grey, laid diagonally
    constexpr float side = 0.62f;
    const float u = (x + z) * 0.7071f / side, v = (x - z) * 0.7071f / side, column = std::floor(u), row = std::floor(v);
    const float id = noise(column * 5 + 1, row * 3 + 2), fine = cloud(9 * x, 9 * z);
    const float edge = std::min({u - column, column + 1 - u, v - row, row + 1 - v}) * side;
    const bool isGrey = static_cast<int>(column + row) % 2 != 0;
    Color clay = isGrey ? mixed(tinted("66686A"), tinted("808478"), id) : mixed(tinted("B49C7E"), tinted("CDB696"), id);
    clay = mixed(clay, dimmed(clay, 0.8f), smooth(0.5f, 0.78f, fine));
    clay = dimmed(clay, 0.94f + 0.1f * smooth(0.02f, 0.08f, edge));
    return mixed(clay, tinted("40383A"), 0.85f * (1 - smooth(0.012f, 0.034f, edge)));
}

Color planks(float x, float z) { // worn boards and a round rug
    constexpr float side = 0.34f;
    const float row = std::floor(z / side), v = z / side - row, along = x / 2.6f + noise(row * 7 + 3, 2) * 5;
    const float column = std::floor(along), id = noise(column * 5 + 1, row * 3 + 2);
    const float edge = std::min({v * side, (1 - v) * side, (along - column) * 2.6f, (column + 1 - along) * 2.6f});
    const float grain = cloud(1.5f * x + 20 * id, 22 * z);
    Color wood = mixed(tinted("7E5436"), tinted("B98A58"), 0.65f * id + 0.5f * grain - 0.1f);
    wood = mixed(wood, tinted("3A2418"), 0.85f * (1 - smooth(0.008f, 0.028f, edge)));
    const float r = std::hypot(x / 1.55f, z - 0.1f), weave = cloud(20 * x, 20 * z);
    if (r > 2.5f) return mixed(wood, dimmed(wood, 0.6f), 1 - smooth(2.5f, 2.6f, r));
    Color rug = mixed(tinted("34588A"), tinted("4A74A4"), weave);
    if (r > 2.3f || std::abs(r - 1.25f) < 0.05f) rug = mixed(tinted("C89A48"), tinted("E8C47A"), weave);
    else if (r > 1.9f) rug = mixed(tinted("4A3668"), tinted("6A5288"), weave);
    const float star = std::abs(std::sin(4 * std::atan2(z - 0.1f, x / 1.55f)));
    if (r < 1.05f * (0.45f + 0.55f * star) && r > 0.2f) rug = mixed(rug, tinted("D8B878"), 0.6f);
    return rug;
}

Color parquet(float x, float z) {
    const Brick brick = brickAt(x, z, 0.34f);
    const float grain = cloud(2 * brick.along + 20 * brick.id, 24 * brick.across + 9 * brick.id),
                fine = cloud(8 * x, 8 * z);
    Color wood = mixed(tinted("5E4234"), tinted("9A7252"), 0.6f * brick.id + 0.5f * grain - 0.05f);
    wood = mixed(wood, tinted("B08A66"), 0.3f * smooth(0.6f, 0.8f, fine));
    return mixed(wood, tinted("2A1C1A"), 0.85f * smooth(0.022f, 0.008f, brick.edge));
}

Color vault(float x, float z) { // dark slabs joined with gold, and a golden paw print in the middle
    const Slab slab = slabAt(x, z, 1.15f);
    const float fine = cloud(8 * x, 8 * z), shine = cloud(20 * x, 3 * z);
    Color stone = dimmed(mixed(tinted("5E5674"), tinted("7E7690"), slab.id), 0.6f + 0.4f * slab.shade);
    stone = mixed(stone, tinted("4A4460"), 0.4f * smooth(0.5f, 0.8f, fine));
    const Color gold = mixed(tinted("C88A2C"), tinted("FFDC7C"), shine);
    const float middle = z - 0.1f, r = std::hypot(x, middle * 1.1f);
    float inlay = std::abs(r - 2.1f) < 0.07f || std::abs(r - 2.3f) < 0.025f ? 1 : 0;
    if (std::hypot(x / 0.85f, (middle + 0.45f) / 0.62f) < 1) inlay = 1;
    const float toes[][2] = {{-0.98f, 0.25f}, {-0.36f, 0.72f}, {0.36f, 0.72f}, {0.98f, 0.25f}};
    for (auto& [toeX, toeZ] : toes)
        if (std::hypot((x - toeX) / 0.27f, (middle - toeZ) / 0.36f) < 1) inlay = 1;
    return mixed(stone, gold, r < 2.35f ? inlay : slab.joint);
}

const Soils soils{
    {.name = "Ruins", .color = ruins, .height = ruinsHeight, .grass = ruinsGrass, .blades = {"5E7048", "C2AE62"}},
    {.name = "Mosaic", .color = mosaic, .height = ruinsHeight, .grass = mosaicGrass, .blades = {"5E7048", "C2AE62"}},
    {.name = "Bricks", .color = bricks, .height = ruinsHeight, .grass = ruinsGrass, .blades = {"5A6E48", "B4AE62"}},
    {.name = "Threshing",
     .color = threshing,
     .height = ruinsHeight,
     .grass = ruinsGrass,
     .blades = {"8A8444", "DCC474"}},
    {.name = "Circle", .color = circle, .height = circleHeight, .grass = circleGrass},
    {.name = "Causeway", .color = causeway, .height = causewayHeight, .grass = causewayGrass},
    {.name = "Yard", .color = yard, .grass = yardGrass},
    {.name = "Quay", .color = quay, .height = quayHeight},
    {.name = "Drowned", .color = drowned},
    {.name = "Cellar", .color = cellar, .indoors = true},
    {.name = "Canal", .color = canal, .height = canalHeight, .indoors = true},
    {.name = "Castle", .color = castle, .indoors = true},
    {.name = "Hall", .color = hall, .indoors = true},
    {.name = "Tiles", .color = tiles, .indoors = true},
    {.name = "Planks", .color = planks, .indoors = true},
    {.name = "Parquet", .color = parquet, .indoors = true},
    {.name = "Vault", .color = vault, .indoors = true},
};

} // namespace
} // namespace game

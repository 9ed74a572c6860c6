#include <algorithm>
#include <cmath>
#include <utility>

#include "client/places/PlaceShapes.h"
#include "client/places/Soil.h"

namespace game {
namespace {

float fromPath(float x, float z) { // metres from the edge of the forest's path; below 0 on the path
    return std::abs(z - 0.7f * std::sin(0.35f * x) - 0.2f) - 1.75f - 1.3f * (cloud(1.3f * x, 1.3f * z) - 0.5f);
}

// ---- Woods ----

Color forest(float x, float z) {
    const float p = fromPath(x, z), coarse = cloud(1.1f * x + 30, 1.1f * z), fine = cloud(7 * x, 7 * z);
    Color green = mixed(tinted("47763F"), tinted("7C9C4C"), 1.5f * coarse - 0.3f);
    green = mixed(green, tinted("39653A"), 0.6f * smooth(0.5f, 0.8f, fine));
    Color earth =
        mixed(tinted("B08C5C"), tinted("D6B67E"), 1.3f * coarse - 0.1f + 0.35f * (noise(26 * x, 9 * z) - 0.5f));
    earth = mixed(earth, tinted("8E6C48"), 0.5f * smooth(0.58f, 0.8f, fine));
    if (noise(11 * x + 4, 11 * z) > 0.86f) earth = mixed(earth, tinted("E6D2AC"), 0.7f);
    const Color seen = mixed(earth, green, smooth(-0.05f, 0.12f, p + 0.5f * (fine - 0.5f)));
    return mixed(seen, seen * Color{0.72f, 0.7f, 0.7f, 1}, 0.8f * std::exp(-40 * p * p));
}

float forestHeight(float x, float z) {
    const float r = std::max(0.0f, std::hypot(0.6f * x, z - 0.5f) - 4.2f);
    return 0.025f * r * r * std::min(1.0f, r / 3) + 0.5f * (cloud(0.3f * x, 0.3f * z) - 0.5f) * std::min(1.0f, r / 2) +
           0.1f * smooth(-0.2f, 0.5f, fromPath(x, z));
}

float forestGrass(float x, float z) {
    return smooth(0, 0.5f, fromPath(x, z)) * smooth(0.35f, 0.6f, cloud(0.8f * x + 9, 0.8f * z));
}

float forestFlowers(float x, float z) {
    return fromPath(x, z) > 0.25f && cloud(0.6f * x + 40, 0.6f * z) > 0.5f ? 1 : 0;
}

float fromBrook(float x, float z) { // metres from the edge of the brook; below 0 in its water
    return std::abs(z - 5.6f - 0.9f * std::sin(0.45f * x + 1)) - 1.9f - 0.5f * (cloud(0.9f * x, 0.9f * z + 40) - 0.5f);
}

Color brook(float x, float z) {
    const float shore = fromBrook(x, z);
    if (shore > 0.6f) return forest(x, z);
    const float fine = cloud(6 * x, 6 * z);
    const float pebble = noise(7 * x, 9 * z);
    Color gravel = mixed(tinted("8E8468"), tinted("C6B894"), pebble + 0.3f * (fine - 0.5f));
    gravel = mixed(gravel, tinted("4E5A48"), smooth(0.1f, -0.5f, shore));
    return mixed(gravel, forest(x, z), smooth(0.05f, 0.3f, shore + 0.4f * (fine - 0.5f)));
}

float brookHeight(float x, float z) {
    const float bank = forestHeight(x, z), shore = smooth(-0.9f, 0.5f, fromBrook(x, z));
    return std::lerp(-0.75f, bank, shore);
}

float brookGrass(float x, float z) {
    const float share = forestGrass(x, z);
    return share > 0 ? share * smooth(0.1f, 0.5f, fromBrook(x, z)) : 0;
}

float brookFlowers(float x, float z) { return fromBrook(x, z) > 0.3f ? forestFlowers(x, z) : 0; }

Color hollow(float x, float z) { // trodden earth among moss and old leaves
    const float coarse = cloud(0.9f * x + 30, 0.9f * z), fine = cloud(7 * x, 7 * z);
    Color earth = mixed(tinted("6A5444"), tinted("937A5E"), 1.5f * coarse - 0.25f);
    earth = mixed(earth, tinted("4A3A36"), 0.6f * smooth(0.55f, 0.8f, fine));
    if (noise(9 * x + 4, 12 * z) > 0.84f) earth = mixed(earth, tinted("B0743E"), 0.6f); // old leaves
    Color moss = mixed(tinted("34523A"), tinted("6A8444"), 1.5f * coarse - 0.3f);
    moss = mixed(moss, tinted("284034"), 0.6f * smooth(0.5f, 0.8f, fine));
    const float out =
        std::hypot(0.62f * x, z - 0.1f) + 1.7f * (cloud(0.8f * x, 0.8f * z) - 0.5f) + 0.4f * (fine - 0.5f);
    return mixed(earth, moss, smooth(2.2f, 2.7f, out));
}

float hollowHeight(float x, float z) {
    const float r = std::max(0.0f, std::hypot(0.6f * x, z) - 4.8f);
    return 0.05f * r * r + 0.6f * (cloud(0.35f * x, 0.35f * z) - 0.4f) * std::min(1.0f, r / 2);
}

float hollowGrass(float x, float z) {
    return smooth(3, 4.2f, std::hypot(0.6f * x, z)) * smooth(0.4f, 0.6f, cloud(0.8f * x + 9, 0.8f * z));
}

float fromLake(float x, float z) { // metres from the lake; below 0 in its water
    return 4.6f + 0.5f * std::sin(0.55f * x + 0.6f) + 0.7f * (cloud(0.7f * x, 3) - 0.5f) - z;
}

Color shore(float x, float z) {
    const float p = fromPath(x, z), coarse = cloud(1.1f * x + 30, 1.1f * z), fine = cloud(7 * x, 7 * z);
    Color green = mixed(tinted("4C6E62"), tinted("7E9C7C"), 1.5f * coarse - 0.3f);
    green = mixed(green, tinted("3C5C58"), 0.6f * smooth(0.5f, 0.8f, fine));
    Color sand = mixed(tinted("A09A94"), tinted("CFC6B6"), 1.4f * coarse - 0.2f + 0.3f * (noise(24 * x, 9 * z) - 0.5f));
    if (noise(9 * x + 4, 9 * z) > 0.88f) sand = mixed(sand, tinted("ECE6DA"), 0.7f);
    const float lake = fromLake(x, z) + 0.3f * (fine - 0.5f);
    const float grown = smooth(-0.05f, 0.14f, p + 0.5f * (fine - 0.5f)) * smooth(0.5f, 0.8f, lake);
    const Color seen = mixed(sand, green, grown);
    return mixed(seen, dimmed(seen, 0.55f), smooth(0.3f, -0.1f, lake));
}

float shoreHeight(float x, float z) {
    const float lake = fromLake(x, z), r = std::max(0.0f, std::hypot(0.6f * x, z + 1.5f) - 4.2f);
    return 0.1f * smooth(-0.2f, 0.5f, fromPath(x, z)) * smooth(0.3f, 1, lake) - 1.2f * smooth(0.7f, -2, lake) +
           0.3f * (cloud(0.4f * x, 0.4f * z) - 0.4f) * std::min(1.0f, r / 2) * smooth(0.2f, 1, lake);
}

float shoreGrass(float x, float z) {
    return smooth(0, 0.5f, fromPath(x, z)) * smooth(0.4f, 0.9f, fromLake(x, z)) *
           smooth(0.32f, 0.58f, cloud(0.8f * x + 9, 0.8f * z));
}

float shoreFlowers(float x, float z) { return fromLake(x, z) > 0.8f ? forestFlowers(x, z) : 0; }

// ---- Open land ----

float fromFire(float x, float z) { return std::hypot(0.75f * x, z + 0.2f); }

Color camp(float x, float z) {
    const float coarse = cloud(1.1f * x + 30, 1.1f * z), fine = cloud(8 * x, 8 * z);
    Color green = mixed(tinted("4E7050"), tinted("7C9456"), 1.5f * coarse - 0.3f);
    green = mixed(green, tinted("3E5E4A"), 0.6f * smooth(0.5f, 0.8f, fine));
    const Color earth = mixed(tinted("8A6A4E"), tinted("B8946A"), 1.4f * fine - 0.2f);
    return mixed(earth, green, smooth(1.7f, 2.1f, fromFire(x, z) + 1.6f * (coarse - 0.5f) + fine - 0.5f));
}

float campHeight(float x, float z) {
    const float r = std::max(0.0f, z - 2.2f + 0.5f * std::sin(0.5f * x));
    const float aside = z < 4 ? 0.06f * std::max(0.0f, std::abs(x) - 2.5f) * std::max(0.0f, std::abs(x) - 2.5f) : 0;
    return -0.11f * r * r + 0.12f * (cloud(x, z) - 0.5f) * smooth(1.5f, 3, std::hypot(x, z)) + std::min(aside, 1.5f);
}

float campGrass(float x, float z) {
    return z < 5 ? smooth(2, 2.7f, fromFire(x, z)) * smooth(0.3f, 0.55f, cloud(x + 9, z)) : 0;
}

float trodden(float x, float z) { // below 0 where armies have trodden down the grass
    return std::hypot(0.42f * x, 0.9f * (z - 0.2f)) - 2.5f + 2 * (cloud(0.9f * x + 4, 0.9f * z) - 0.5f);
}

Color field(float x, float z) {
    const float coarse = cloud(1.1f * x + 30, 1.1f * z), fine = cloud(7 * x, 7 * z), p = trodden(x, z);
    Color green = mixed(tinted("5E7A3C"), tinted("A6AA54"), 1.6f * coarse - 0.3f);
    green = mixed(green, tinted("4A6436"), 0.5f * smooth(0.5f, 0.8f, fine));
    Color earth =
        mixed(tinted("8E6C4C"), tinted("C09A6C"), 1.5f * coarse - 0.2f + 0.3f * (noise(20 * x, 7 * z) - 0.5f));
    earth = mixed(earth, tinted("6E5038"), 0.55f * smooth(0.56f, 0.78f, fine));
    for (float rut : {-1.1f, -0.35f}) {
        const float off = z - rut - 0.5f * std::sin(0.3f * x) + 0.05f * (fine - 0.5f);
        earth = mixed(earth, tinted("5E4432"), 0.6f * std::exp(-160 * off * off));
    }
    return mixed(earth, green, smooth(-0.1f, 0.25f, p + 0.7f * (fine - 0.5f)));
}

float fieldHeight(float x, float z) {
    const float r = std::max(0.0f, std::hypot(0.6f * x, z - 0.5f) - 4.2f);
    return (0.006f * r * r + 0.5f * (cloud(0.3f * x + 8, 0.3f * z) - 0.5f)) * std::min(1.0f, r / 3) +
           0.07f * smooth(-0.2f, 0.5f, trodden(x, z));
}

float fieldGrass(float x, float z) { return smooth(0.1f, 0.6f, trodden(x, z)) * smooth(0.3f, 0.55f, cloud(x + 9, z)); }

float longGrass(float x, float z) { // 0 near the middle, where the grass is short; 1 far from it
    return smooth(2.6f, 3.8f, std::hypot(0.5f * x, z - 0.2f) + 1.6f * (cloud(0.8f * x, 0.8f * z) - 0.5f));
}

Color meadow(float x, float z) { // short grass with clover, worn here and there
    const float coarse = cloud(0.7f * x + 30, 0.7f * z), fine = cloud(7 * x, 7 * z);
    Color green = mixed(tinted("5C8A3C"), tinted("A4BE58"), 1.7f * coarse - 0.35f);
    green = mixed(green, tinted("467634"), 0.5f * smooth(0.5f, 0.8f, fine));
    if (noise(10 * x + 4, 10 * z) > 0.9f) green = mixed(green, tinted("E8F0C8"), 0.7f * smooth(0.45f, 0.55f, coarse));
    const Color earth = mixed(tinted("A88A58"), tinted("CCB078"), 1.4f * fine - 0.2f);
    return mixed(green, earth, 0.8f * smooth(0.6f, 0.68f, cloud(0.6f * x + 11, 0.9f * z + 5) + 0.2f * (fine - 0.5f)));
}

float meadowHeight(float x, float z) {
    const float r = std::max(0.0f, std::hypot(0.6f * x, z - 0.5f) - 4.2f);
    const float height = (0.012f * r * r + 0.6f * (cloud(0.3f * x + 3, 0.3f * z) - 0.45f)) * std::min(1.0f, r / 2.5f);
    // There are no hills between the camera and the fight: they would hide the circles that warn of attacks.
    return height > 0 ? height * smooth(-1.5f, 2, z) : height;
}

float meadowGrass(float x, float z) { return longGrass(x, z) * smooth(0.3f, 0.55f, cloud(x + 9, z)); }
float meadowFlowers(float x, float z) {
    return longGrass(x, z) > 0.3f && cloud(0.6f * x + 40, 0.6f * z) > 0.45f ? 1 : 0;
}

Color snow(float x, float z) {
    const float p = fromPath(x, z), coarse = cloud(1.1f * x + 30, 1.1f * z), fine = cloud(7 * x, 7 * z);
    const Color drift = mixed(tinted("C6D6E8"), tinted("F4F8FC"), 1.6f * coarse - 0.2f);
    Color way = mixed(tinted("9AA6BC"), tinted("C2CCDC"), 1.4f * coarse - 0.2f);
    way = mixed(way, tinted("8A7C78"), 0.5f * smooth(0.6f, 0.82f, fine));
    return mixed(way, drift, smooth(-0.1f, 0.2f, p + 0.5f * (fine - 0.5f)));
}

Color gorge(float x, float z) { // a road of trodden earth between scree
    const float p = fromPath(x, z) + 0.35f, coarse = cloud(1.1f * x + 30, 1.1f * z), fine = cloud(7 * x, 7 * z);
    Color road = mixed(tinted("8E7664"), tinted("B89E82"), 1.3f * coarse - 0.1f + 0.4f * (noise(22 * x, 7 * z) - 0.5f));
    for (float rut : {-0.45f, 0.65f}) {
        const float away = z - 0.7f * std::sin(0.35f * x) - rut - 0.1f * std::sin(1.3f * x);
        road = mixed(road, tinted("6C5648"), 0.55f * std::exp(-90 * away * away));
    }
    if (noise(8 * x + 4, 8 * z) > 0.87f) road = mixed(road, tinted("D2C0A8"), 0.7f);
    Color scree = mixed(tinted("70645E"), tinted("8E8072"), 1.5f * coarse - 0.25f);
    scree = mixed(scree, tinted("6E7454"), 0.6f * smooth(0.6f, 0.75f, coarse));
    scree = mixed(scree, tinted("5E5450"), 0.45f * smooth(0.5f, 0.8f, fine));
    constexpr float cell = 0.42f; // metres; each cell has one stone
    const float cellX = std::floor(x / cell), cellZ = std::floor(z / cell);
    for (float i = cellX - 1; i <= cellX + 1; i++)
        // From far to near: each stone is painted over the shadows of those behind it.
        for (float k = cellZ + 1; k >= cellZ - 1; k--) {
            const float id = noise(i * 3 + 1, k * 5 + 2), size = 0.04f + 0.13f * id * id;
            const float aside = (x - cell * (i + noise(i * 5 + 7, k * 3 + 4))) / (1.3f * size);
            const float up = (z - cell * (k + noise(i * 7 + 2, k * 7 + 5))) / size, bent = 0.5f * (fine - 0.5f);
            scree = mixed(scree, tinted("51484A"), 0.5f * smooth(1.5f, 0.7f, std::hypot(aside, up + 0.4f) + bent));
            const Color stone = mixed(tinted("7C726C"), tinted("A89C8E"), 0.5f + 0.35f * up + 0.4f * (id - 0.5f));
            scree = mixed(scree, stone, smooth(1.05f, 0.85f, std::hypot(aside, up) + bent));
        }
    return mixed(road, scree, smooth(-0.1f, 0.25f, p + 0.7f * (fine - 0.5f)));
}

float gorgeHeight(float x, float z) {
    const float r = std::max(0.0f, z - 3.5f);
    return std::min(0.12f * r * r, 0.7f) + 0.1f * smooth(-0.2f, 0.5f, fromPath(x, z)) +
           0.5f * (cloud(0.8f * x, 0.8f * z) - 0.4f) * std::min(1.0f, r);
}

float gorgeGrass(float x, float z) {
    return smooth(0.1f, 0.8f, fromPath(x, z)) * smooth(0.45f, 0.62f, cloud(1.1f * x + 30, 1.1f * z));
}

// ---- Bare ground ----

Color cave(float x, float z) {
    const float coarse = cloud(0.8f * x + 20, 0.8f * z), fine = cloud(6 * x, 6 * z);
    const float out = std::hypot(0.55f * x, z - 0.2f) + 1.4f * (coarse - 0.5f);
    Color rock = mixed(tinted("5A4E6A"), tinted("8A7C92"), 1.5f * coarse - 0.25f);
    rock = mixed(rock, tinted("3E3650"), 0.6f * smooth(0.52f, 0.78f, fine));
    Color sand = mixed(tinted("9A8698"), tinted("C2AEAE"), 1.3f * coarse - 0.1f + 0.3f * (noise(24 * x, 9 * z) - 0.5f));
    sand = mixed(sand, tinted("7A6A80"), 0.5f * smooth(0.58f, 0.8f, fine));
    Color seen = mixed(sand, rock, smooth(2.3f, 2.8f, out + 0.5f * (fine - 0.5f)));
    const float crack = std::abs(cloud(0.7f * x + 3, 0.7f * z + 31) - 0.5f); // 0 in the middle of a crack
    seen = mixed(seen, tinted("2E2644"), 0.8f * smooth(0.016f, 0.008f, crack) * smooth(2, 3, out));
    return seen;
}

float caveHeight(float x, float z) { // flat where fighters walk: humps would hide the circles that warn of attacks
    const float r = std::max(0.0f, std::hypot(0.7f * x, z) - 5);
    return 0.06f * r * r + 0.7f * (cloud(0.6f * x, 0.6f * z) - 0.35f) * std::min(1.0f, r / 1.5f);
}

Color sand(float x, float z) { // raked sand, with a ring of stone around the middle of the place
    const float coarse = cloud(0.8f * x + 12, 0.8f * z), fine = cloud(7 * x, 7 * z),
                r = std::hypot(0.78f * x, z - 0.1f);
    Color seen = mixed(tinted("C89C64"), tinted("E6C68C"), 1.5f * coarse - 0.25f);
    seen = mixed(seen, tinted("B08A58"), 0.5f * smooth(0.55f, 0.8f, fine));
    seen = dimmed(seen, 1 + 0.045f * std::sin(30 * r + 5 * coarse) * smooth(3.6f, 4.4f, r));
    const float ring = std::abs(r - 3.5f);
    const Color stone = mixed(tinted("A8664A"), tinted("C8845C"), fine);
    seen = mixed(seen, stone, (1 - smooth(0.13f, 0.17f, ring)) * smooth(0.8f, 0.5f, fine));
    return mixed(seen, dimmed(seen, 0.7f), 0.8f * std::exp(-900 * (ring - 0.17f) * (ring - 0.17f)));
}

Color scorched(float x, float z) { // cracked ground, with embers in the cracks far from the middle of the place
    const float bentX = x + 0.5f * (cloud(1.3f * x, 1.3f * z) - 0.5f), bentZ = z + 0.5f * (cloud(1.3f * z, x) - 0.5f);
    float nearest = 9, second = 9; // distances to the middles of the two nearest plates
    const float cellX = std::floor(bentX / 1.3f), cellZ = std::floor(bentZ / 1.3f);
    for (float i = cellX - 1; i <= cellX + 1; i++)
        for (float k = cellZ - 1; k <= cellZ + 1; k++) {
            const float far = std::hypot(bentX / 1.3f - i - 0.15f - 0.7f * noise(i * 3 + 1, k * 5 + 2),
                                         bentZ / 1.3f - k - 0.15f - 0.7f * noise(i * 5 + 7, k * 3 + 4));
            if (far < nearest) second = std::exchange(nearest, far);
            else second = std::min(second, far);
        }
    const float edge = second - nearest, coarse = cloud(0.9f * x + 30, 0.9f * z), fine = cloud(8 * x, 8 * z);
    Color plate = mixed(tinted("6A5250"), tinted("A08678"), 1.5f * coarse - 0.3f);
    plate = mixed(plate, tinted("4E3C40"), 0.55f * smooth(0.5f, 0.78f, fine));
    plate = dimmed(plate, 0.86f + 0.2f * smooth(0.1f, 0.3f, edge));
    const float hot = smooth(2.6f, 4.2f, std::hypot(0.6f * x, z - 0.2f) + 2 * (coarse - 0.5f));
    const float crack = 1 - smooth(0.03f + 0.05f * hot, 0.07f + 0.09f * hot, edge);
    const Color ember = mixed(tinted("E8501C"), tinted("FFD468"), 1 - smooth(0, 0.06f, edge));
    return mixed(plate, mixed(tinted("2A1A1E"), ember, hot), crack);
}

float scorchedHeight(float x, float z) { // a plateau that falls off at its edge
    const float r = std::max(0.0f, std::hypot(0.6f * x, z - 0.5f) - 5.5f);
    return 0.3f * (cloud(0.5f * x, 0.5f * z) - 0.5f) * std::min(1.0f, r) - 0.09f * r * r;
}

const Soils soils{
    {.name = "Forest", .color = forest, .height = forestHeight, .grass = forestGrass, .flowers = forestFlowers},
    {.name = "Brook", .color = brook, .height = brookHeight, .grass = brookGrass, .flowers = brookFlowers},
    {.name = "Hollow", .color = hollow, .height = hollowHeight, .grass = hollowGrass},
    {.name = "Shore", .color = shore, .height = shoreHeight, .grass = shoreGrass, .flowers = shoreFlowers},
    {.name = "Camp", .color = camp, .height = campHeight, .grass = campGrass, .blades = {"4E7050", "A6B468"}},
    {.name = "Field", .color = field, .height = fieldHeight, .grass = fieldGrass},
    {.name = "Meadow", .color = meadow, .height = meadowHeight, .grass = meadowGrass, .flowers = meadowFlowers},
    {.name = "Snow", .color = snow, .height = forestHeight},
    {.name = "Gorge", .color = gorge, .height = gorgeHeight, .grass = gorgeGrass},
    {.name = "Cave", .color = cave, .height = caveHeight, .indoors = true},
    {.name = "Sand", .color = sand},
    {.name = "Scorched", .color = scorched, .height = scorchedHeight},
};

} // namespace
} // namespace game

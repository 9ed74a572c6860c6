/*
 * Computes the colour, height and plant cover of the ground at a point (x, z) for each SOIL, with
 * functions that keep no state of their own. soilColor hands the point to a painter, which builds
 * the colour in layers with mixed, so that later layers cover earlier ones. soilHeight, grassShare
 * and flowerShare describe the same places and share distance functions such as beside, fromBrook
 * and fromLake with the painters. A change to one of those therefore moves colour, height and
 * plants together.
 */
#include "client/presentation/Soil.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "client/presentation/PlaceShapes.h"
#include "engine/base/Number.h"

namespace game {

// ---- Paving ----

struct Slab {
    float id;    // 0..1, random for each
    float joint; // 1 between two slabs
    // Brightness for dimmed: 0.86 to 1.12 depending on id, then changed near two of the slab's
    // edges.
    float shade;
};

// Finds the slab that holds the point. Rows are as deep as size; each draws its own slab width,
// 1.25 to 1.75 times size, and its own shift along x, so that joints of neighbouring rows seldom
// line up. With size 0.72 and a draw of 0.5, the slabs of a row are 1.08 wide. Row and column seed
// the noise, which gives all points of a slab the same id.
static Slab slabAt(float x, float z, float size) {
    const float aside = 0.16f * (cloud(0.9f * x, 0.9f * z) - 0.5f);
    x += aside, z += aside;
    const float row = std::floor(z / size), width = size * std::lerp(1.25f, 1.75f, noise(row * 3 + 11, 5));
    // along counts in slabs: its whole part is the column, and its fraction times width is the
    // distance to the left edge.
    const float along = x / width + noise(row * 7 + 3, 2) * 4, column = std::floor(along);
    const float left = (along - column) * width, near = z - row * size; // distances to the edges of this slab
    const float edge = std::min({left, width - left, near, size - near});
    Slab slab{noise(column * 5 + 1, row * 3 + 2), 0, 0};
    // The noise moves the edge by up to 0.015 either way, which makes the joints ragged. From an
    // edge distance of 0.06 on, joint is 0.
    slab.joint = 1 - smooth(0.015f, 0.045f, edge + 0.015f * (noise(14 * x, 14 * z) * 2 - 1));
    slab.shade = 0.86f + 0.26f * slab.id;
    // A light strip inside the far edge and a dark one along the near edge make the slab look
    // raised.
    if (size - near > 0.02f && size - near < 0.07f) slab.shade += 0.22f;
    if (near < 0.08f) slab.shade -= 0.16f;
    return slab;
}

// ---- Each kind ----

static float beside(float x, float z) { // metres beside the forest's path; below 0 on it
    // The path's middle follows a sine wave around z = 0.2, and half its width is 1.75 before
    // cloud varies it. At x = 0, z = 2.2 and a cloud of 0.5 the result is 2 - 1.75 = 0.25.
    return std::abs(z - 0.7f * std::sin(0.35f * x) - 0.2f) - 1.75f - 1.3f * (cloud(1.3f * x, 1.3f * z) - 0.5f);
}

static float fromMiddle(float x, float z) { // how far the ruins' floor has fallen to the grass
    // The factor 0.62 stretches the shape along x: a value of 3.4 is reached 3.4 from the middle
    // in z but about 5.5 in x, before cloud makes the outline uneven.
    return std::hypot(0.62f * x, z - 0.6f) + 2.4f * (cloud(0.9f * x, 0.9f * z) - 0.5f);
}

// Builds one colour for grass and one for earth, then chooses between them by the distance from
// the path.
static Color forest(float x, float z) {
    const float p = beside(x, z), coarse = cloud(1.1f * x + 30, 1.1f * z), fine = cloud(7 * x, 7 * z);
    Color green = mixed(tinted("47763F"), tinted("7C9C4C"), 1.5f * coarse - 0.3f);
    green = mixed(green, tinted("39653A"), 0.6f * smooth(0.5f, 0.8f, fine));
    Color earth =
        mixed(tinted("B08C5C"), tinted("D6B67E"), 1.3f * coarse - 0.1f + 0.35f * (noise(26 * x, 9 * z) - 0.5f));
    earth = mixed(earth, tinted("8E6C48"), 0.5f * smooth(0.58f, 0.8f, fine));
    if (noise(11 * x + 4, 11 * z) > 0.86f) earth = mixed(earth, tinted("E6D2AC"), 0.7f);
    // Adding fine to p frays the border, which would otherwise be a smooth curve.
    const Color seen = mixed(earth, green, smooth(-0.05f, 0.12f, p + 0.5f * (fine - 0.5f)));
    // Darkens the seam between path and grass: strongest at p = 0, and down to a fifth of that 0.2
    // to either side.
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
    // Grass takes joints and slabs with a high id first. A slab with an id above 0.86 is fully
    // overgrown from a = 3.0, the face of another one from 4.2. The second term of the maximum
    // below adds weaker growth to joints wherever coarse is high.
    const float grown = a + 0.9f * slab.joint + (slab.id > 0.86f ? 1.2f : 0);
    return mixed(stone, green, std::max(smooth(3.4f, 4.2f, grown), 0.8f * slab.joint * smooth(0.5f, 0.62f, coarse)));
}

static Color cellar(float x, float z) {
    const Slab slab = slabAt(x, z, 0.8f);
    const float coarse = cloud(1.4f * x, 1.4f * z), fine = cloud(9 * x, 9 * z);
    Color stone = dimmed(mixed(tinted("8A8290"), tinted("A99C98"), slab.id), slab.shade);
    stone = mixed(stone, tinted("6A6474"), 0.5f * smooth(0.45f, 0.75f, fine));
    stone = mixed(stone, tinted("5E7468"), 0.5f * smooth(0.6f, 0.75f, coarse));
    // The joints come last, so that the stains above don't cover them. canal builds on this colour
    // too.
    return mixed(stone, tinted("3A3440"), 0.9f * slab.joint);
}

static Color castle(float x, float z) { // swept slabs with a worn way through the middle
    const Slab slab = slabAt(x, z, 0.9f);
    const float fine = cloud(8 * x, 8 * z);
    Color stone = dimmed(mixed(tinted("9C9AA6"), tinted("C6C0BC"), slab.id), slab.shade);
    // The bounds stand in falling order, so the worn tint is full within 0.6 of the line z = 0.3
    // and gone from 2.2 on.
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
    // coarse makes wide bays in the border between earth and green, while fine only frays it.
    return mixed(earth, green, smooth(1.7f, 2.1f, fromFire(x, z) + 1.6f * (coarse - 0.5f) + fine - 0.5f));
}

// Shares the forest's layout: both take the path from beside, and soilHeight treats them as one
// case.
static Color snow(float x, float z) {
    const float p = beside(x, z), coarse = cloud(1.1f * x + 30, 1.1f * z), fine = cloud(7 * x, 7 * z);
    const Color drift = mixed(tinted("C6D6E8"), tinted("F4F8FC"), 1.6f * coarse - 0.2f);
    Color way = mixed(tinted("9AA6BC"), tinted("C2CCDC"), 1.4f * coarse - 0.2f);
    way = mixed(way, tinted("8A7C78"), 0.5f * smooth(0.6f, 0.82f, fine));
    return mixed(way, drift, smooth(-0.1f, 0.2f, p + 0.5f * (fine - 0.5f)));
}

static float fromBrook(float x, float z) { // metres beside its water; below 0 in it
    // The middle of the water winds around z = 5.6 and half its width is 1.9, so the value is
    // lowest, near -1.9, in midstream. The bed in soilHeight and the plants on the bank follow the
    // same line.
    return std::abs(z - 5.6f - 0.9f * std::sin(0.45f * x + 1)) - 1.9f - 0.5f * (cloud(0.9f * x, 0.9f * z + 40) - 0.5f);
}

static Color brook(float x, float z) {
    const float shore = fromBrook(x, z);
    // This shortcut leaves no visible edge. At 0.6 the last blend below gets at least 0.4, even
    // with fine at 0, which is past its upper bound of 0.3, so it would give the forest's colour
    // anyway.
    if (shore > 0.6f) return forest(x, z);
    const float fine = cloud(6 * x, 6 * z);
    const float pebble = noise(7 * x, 9 * z);
    Color gravel = mixed(tinted("8E8468"), tinted("C6B894"), pebble + 0.3f * (fine - 0.5f));
    gravel = mixed(gravel, tinted("4E5A48"), smooth(0.1f, -0.5f, shore));
    return mixed(gravel, forest(x, z), smooth(0.05f, 0.3f, shore + 0.4f * (fine - 0.5f)));
}

static Color hollow(float x, float z) { // trodden earth among moss and old leaves
    const float coarse = cloud(0.9f * x + 30, 0.9f * z), fine = cloud(7 * x, 7 * z);
    Color earth = mixed(tinted("6A5444"), tinted("937A5E"), 1.5f * coarse - 0.25f);
    earth = mixed(earth, tinted("4A3A36"), 0.6f * smooth(0.55f, 0.8f, fine));
    if (noise(9 * x + 4, 12 * z) > 0.84f) earth = mixed(earth, tinted("B0743E"), 0.6f); // leaves
    Color moss = mixed(tinted("34523A"), tinted("6A8444"), 1.5f * coarse - 0.3f);
    moss = mixed(moss, tinted("284034"), 0.6f * smooth(0.5f, 0.8f, fine));
    // The open earth is wider in x than in z; the broad cloud bends its outline and fine frays it.
    const float out =
        std::hypot(0.62f * x, z - 0.1f) + 1.7f * (cloud(0.8f * x, 0.8f * z) - 0.5f) + 0.4f * (fine - 0.5f);
    return mixed(earth, moss, smooth(2.2f, 2.7f, out));
}

// A sun of coloured stones, set into the paving of the ruins.
static Color mosaic(float x, float z) {
    const float out = std::hypot(x, z - 0.2f), way = std::atan2(z - 0.2f, x), fine = cloud(9 * x, 9 * z);
    // The outermost joint, at 4.45, has faded out by here, since joints end at a distance of
    // 0.045.
    if (out > 4.5f) return ruins(x, z);
    const Color gold = tinted("D6A858"), blue = tinted("6A7A9C"), light = tinted("D8C8B0"), red = tinted("B0705A");
    // The angle becomes -8 to 8, one unit for each of 16 rays. Adding 32 keeps the value positive,
    // as fmod would otherwise return negative remainders.
    const float ray = std::abs(std::fmod(way / 6.2831853f * 16 + 32, 1.0f) - 0.5f) * 2; // 0 in the middle of a ray
    Color seen = light;
    // Holds the distance to the nearest joint: first to the rings, then also to the rays or stones
    // of the ring that holds the point. The joints are drawn once, after the colours are chosen.
    float line = std::min({std::abs(out - 0.95f), std::abs(out - 2.75f), std::abs(out - 3.15f), std::abs(out - 4.0f),
                           std::abs(out - 4.45f)});
    if (out < 0.95f) seen = gold;
    else if (out < 2.75f) {
        // Makes the rays taper: edge is 1 at radius 0.95, where gold fills the whole circle, 0.5
        // at 1.85, and 0 at 2.75, where each ray ends in a point.
        const float edge = (2.75f - out) / 1.8f;
        seen = ray < edge ? gold : blue;
        // Multiplying by out turns the angle into a length, as half of a sixteenth of a turn is a
        // little over 0.19 radians. Without it the joints would widen outwards.
        line = std::min(line, std::abs(ray - edge) * out * 0.19f);
    } else if (out < 3.15f) seen = red;
    else if (out < 4.0f) {
        seen = mixed(light, tinted("B8A898"), noise(std::floor(way / 6.2831853f * 32) * 3 + 7, 3));
        // This ring has 32 stones. The extra half in 64.5 puts the zero of the absolute value on
        // the borders between stones, where the floor above changes.
        line = std::min(line, std::abs(std::fmod(way / 6.2831853f * 32 + 64.5f, 1.0f) - 0.5f) * out * 0.196f);
    } else seen = blue;
    const float tile = noise(13 * x, 13 * z); // small stones
    seen = dimmed(seen, 0.86f + 0.26f * tile);
    seen = mixed(seen, tinted("8C8088"), 0.5f * smooth(0.5f, 0.75f, fine));
    seen = mixed(seen, tinted("5C5048"), 0.85f * smooth(0.045f, 0.015f, line));
    const float worn = cloud(0.7f * x + 60, 0.7f * z);
    // The ruins' paving shows through where worn is high; the narrow bounds give these gaps a
    // clear rim.
    return mixed(seen, ruins(x, z), smooth(0.62f, 0.66f, worn + 0.1f * (fine - 0.5f)));
}

static Color hall(float x, float z) { // polished tiles, and a carpet that leads to the back
    // u and v run along the diagonals, so the tiles stand on their corners. One unit is 1.27
    // divided by the root of 2, about 0.9.
    const float u = (x + z) / 1.27f, v = (x - z) / 1.27f, fine = cloud(6 * x, 6 * z);
    // The lowest bit of the sum alternates between neighbouring tiles, for negative sums too.
    const bool isDark = static_cast<int>(std::floor(u) + std::floor(v)) & 1;
    const float id = noise(std::floor(u) * 3 + 5, std::floor(v) * 5 + 2);
    const float edge = std::min({u - std::floor(u), std::ceil(u) - u, v - std::floor(v), std::ceil(v) - v}) * 1.27f;
    Color stone =
        isDark ? mixed(tinted("7C7280"), tinted("8E8490"), id) : mixed(tinted("A89C9C"), tinted("C0B2AC"), id);
    stone = mixed(stone, dimmed(stone, 0.85f), smooth(0.5f, 0.75f, fine));
    stone = mixed(stone, tinted("3E3A4A"), 0.8f * smooth(0.035f, 0.012f, edge));
    const float side = std::abs(x);
    // Outside the carpet's half width of 1.62 there is only stone, with a shadow that ends at
    // 1.78.
    if (side > 1.62f) return mixed(stone, dimmed(stone, 0.6f), smooth(1.78f, 1.62f, side));
    Color cloth = dimmed(tinted("9A2E44"), 0.9f + 0.2f * noise(40 * x, 12 * z));
    // The sum of the distances in z and x is constant along a diamond. The pattern repeats every
    // 1.6 in z; adding 64, which is 40 repeats, keeps the argument of fmod positive near the scene
    // without moving the pattern.
    const float diamond = std::abs(std::fmod(z + 64.0f, 1.6f) - 0.8f) + side;
    if (std::abs(diamond - 0.62f) < 0.05f || diamond < 0.16f) cloth = tinted("D6A04E");
    // The border must come before the gold lines, or it would paint over the strip beyond 1.5.
    if (side > 1.2f) cloth = tinted("6E2038");
    if (std::abs(side - 1.2f) < 0.04f || side > 1.5f) cloth = tinted("E0B25E");
    return dimmed(cloth, 0.92f + 0.16f * fine);
}

// The channel's edges in z. canal and soilHeight test them alike, so that the colour of the bed
// and the drop of 0.9 start at the same place.
constexpr float canalNear = 3.5f, canalFar = 6.3f;

static Color canal(float x, float z) {
    const float coarse = cloud(0.8f * x + 9, 0.8f * z), fine = cloud(8 * x, 8 * z);
    if (z > canalNear && z < canalFar) return mixed(tinted("2A3A34"), tinted("4A5E48"), coarse);
    Color stone = mixed(cellar(x, z), tinted("7E8A7A"), 0.35f);
    // Growth gets denser towards the water: the last term adds nothing up to z = 1 and 0.125 at
    // the channel's near edge, z = 3.5.
    stone = mixed(stone, tinted("566E50"),
                  0.75f * smooth(0.52f, 0.66f, coarse + 0.25f * (fine - 0.5f) + 0.05f * std::max(0.0f, z - 1)));
    const float puddle = cloud(0.55f * x + 70, 0.9f * z + 12);
    return mixed(stone, tinted("3E5A5E"), 0.55f * smooth(0.64f, 0.67f, puddle));
}

static Color cave(float x, float z) {
    const float coarse = cloud(0.8f * x + 20, 0.8f * z), fine = cloud(6 * x, 6 * z);
    const float out = std::hypot(0.55f * x, z - 0.2f) + 1.4f * (coarse - 0.5f);
    Color rock = mixed(tinted("5A4E6A"), tinted("8A7C92"), 1.5f * coarse - 0.25f);
    rock = mixed(rock, tinted("3E3650"), 0.6f * smooth(0.52f, 0.78f, fine));
    Color sand = mixed(tinted("9A8698"), tinted("C2AEAE"), 1.3f * coarse - 0.1f + 0.3f * (noise(24 * x, 9 * z) - 0.5f));
    sand = mixed(sand, tinted("7A6A80"), 0.5f * smooth(0.58f, 0.8f, fine));
    Color seen = mixed(sand, rock, smooth(2.3f, 2.8f, out + 0.5f * (fine - 0.5f)));
    // cloud crosses 0.5 along winding lines, so this value is close to 0 only on thin curves. The
    // factor with out below keeps the cracks away from the middle.
    const float crack = std::abs(cloud(0.7f * x + 3, 0.7f * z + 31) - 0.5f); // something shines below
    seen = mixed(seen, tinted("2E2644"), 0.8f * smooth(0.016f, 0.008f, crack) * smooth(2, 3, out));
    return seen;
}

static float fromCircle(float x, float z) { // metres from the middle of the round of slabs, on its short side
    // circle, soilHeight and grassShare must agree on this value: slabs give way to earth around 4
    // to 4.5, grass grows beyond that, and the slope starts at 5.2.
    return std::hypot(0.62f * x, z - 0.8f) + 0.5f * (cloud(0.8f * x + 5, 0.8f * z) - 0.5f);
}

static Color circle(float x, float z) { // rings of slabs; pale, so that places can tint it
    // Rings are 0.78 deep. x is scaled by 0.72 here and in the angle below, which turns the rings
    // into ellipses.
    const float far = std::hypot(0.72f * x, z - 0.4f) + 0.05f * (cloud(x, z) - 0.5f), ring = std::floor(far / 0.78f);
    // The number of slabs grows with the ring's middle radius, so that they stay about equally
    // long: 2 in ring 0, 5 in ring 1 and 12 in ring 3.
    const float count = std::max(1.0f, std::round((ring + 0.5f) * 3.4f));
    // The angle becomes a share of a turn from 0 to 1; the shift of 0.137 per ring keeps the
    // joints of neighbouring rings from lining up.
    const float along = (std::atan2(z - 0.4f, 0.72f * x) / 6.2831853f + 0.5f + 0.137f * ring) * count;
    // Wrapping by count gives the slab that lies across the start of the turn the same id on both
    // sides. Without it a false border would cut through that slab.
    const float id = noise(std::fmod(std::floor(along), count) * 5 + 2, ring * 3 + 1);
    // in is the depth within the ring and part the arc length from the slab's first joint. A slab
    // of ring 3 is 3.5 * 0.78 * 6.283 / 12 long, about 1.43.
    const float in = far - ring * 0.78f,
                part = (along - std::floor(along)) * (ring + 0.5f) * 0.78f * 6.2831853f / count;
    const float edge = std::min({in, 0.78f - in, part, (ring + 0.5f) * 0.78f * 6.2831853f / count - part});
    const float fine = cloud(9 * x, 9 * z), coarse = cloud(1.3f * x, 1.3f * z);
    const float joint = 1 - smooth(0.02f, 0.055f, edge + 0.015f * (noise(14 * x, 14 * z) * 2 - 1));
    Color stone = dimmed(mixed(tinted("B4B0AC"), tinted("E4DED4"), id), 0.92f + 0.14f * coarse);
    if (static_cast<int>(ring) == 2 || static_cast<int>(ring) == 5) stone = dimmed(stone, 0.78f); // two darker rings
    stone = mixed(stone, tinted("9A949A"), 0.4f * smooth(0.5f, 0.78f, fine));
    stone = mixed(stone, tinted("6A6264"), 0.85f * joint);
    const Color earth = mixed(tinted("8C8880"), tinted("B2ACA0"), 1.6f * cloud(2.3f * x, 2.3f * z) - 0.3f);
    // Joints and slabs with a high id turn to earth sooner, so the rim breaks up slab by slab.
    const float out = fromCircle(x, z) + 0.5f * joint + (id > 0.85f ? 0.7f : 0);
    return mixed(stone, dimmed(earth, 0.86f + 0.28f * fine), smooth(4.0f, 4.5f, out));
}

static float fromCauseway(float x, float z) { // metres; below 0 on its stones
    // The larger of the distances to the two edges is below 0 only between them: halfway, at z =
    // 0.9, it is -3.6 before the noise. Each edge reads its own row of cloud, so that they don't
    // mirror each other.
    return std::max(z - 4.5f, -2.7f - z) - 0.6f * (cloud(0.9f * x + 3, z > 0 ? 2.0f : 7.0f) - 0.4f);
}

static Color causeway(float x, float z) { // worn slabs between earth, as pale as the round
    const Slab slab = slabAt(x, z, 0.86f);
    const float fine = cloud(9 * x, 9 * z), coarse = cloud(1.3f * x, 1.3f * z);
    Color stone = dimmed(mixed(tinted("B0ACA8"), tinted("E0DAD0"), slab.id), slab.shade);
    stone = mixed(stone, tinted("9A949A"), 0.4f * smooth(0.5f, 0.78f, fine));
    stone = mixed(stone, tinted("6A6264"), 0.85f * slab.joint);
    const Color earth = mixed(tinted("8C8880"), tinted("B2ACA0"), 1.6f * cloud(2.3f * x, 2.3f * z) - 0.3f);
    // The slabs give way well before the edge, which leaves a strip of earth between them and the
    // slope that soilHeight starts at 0.
    const float out = fromCauseway(x, z) + 1.5f * (coarse - 0.5f) + 0.5f * slab.joint + (slab.id > 0.84f ? 0.8f : 0);
    return mixed(stone, dimmed(earth, 0.86f + 0.28f * fine), smooth(-1.5f, -0.9f, out));
}

static float fromLake(float x, float z) { // metres; below 0 in the water
    // The cloud term depends on x alone, so there is one waterline for each x and the value falls
    // by 1 per metre of z. With the sine at 0 and cloud at 0.5 the water starts at z = 4.6.
    return 4.6f + 0.5f * std::sin(0.55f * x + 0.6f) + 0.7f * (cloud(0.7f * x, 3) - 0.5f) - z;
}

static Color shore(float x, float z) {
    const float p = beside(x, z), coarse = cloud(1.1f * x + 30, 1.1f * z), fine = cloud(7 * x, 7 * z);
    Color green = mixed(tinted("4C6E62"), tinted("7E9C7C"), 1.5f * coarse - 0.3f);
    green = mixed(green, tinted("3C5C58"), 0.6f * smooth(0.5f, 0.8f, fine));
    Color sand = mixed(tinted("A09A94"), tinted("CFC6B6"), 1.4f * coarse - 0.2f + 0.3f * (noise(24 * x, 9 * z) - 0.5f));
    if (noise(9 * x + 4, 9 * z) > 0.88f) sand = mixed(sand, tinted("ECE6DA"), 0.7f);
    const float lake = fromLake(x, z) + 0.3f * (fine - 0.5f);
    // A product, because grass needs both conditions: to be off the path and far enough from the
    // water.
    const float grown = smooth(-0.05f, 0.14f, p + 0.5f * (fine - 0.5f)) * smooth(0.5f, 0.8f, lake);
    const Color seen = mixed(sand, green, grown);
    // Darkens the wet ground, from 0.3 before the water to full strength 0.1 inside it. It comes
    // last, so that it covers sand and grass alike.
    return mixed(seen, dimmed(seen, 0.55f), smooth(0.3f, -0.1f, lake));
}

static Color yard(float x, float z) { // cobbles, worn in the middle, with grass between them at the rim
    // Odd rows are shifted by half a cobble. Row -1 has the remainder -1, which also counts as
    // true, so the pattern carries on below z = 0.
    const float size = 0.36f, row = std::floor(z / size), shifted = x + (static_cast<int>(row) % 2 ? 0.5f * size : 0);
    const float column = std::floor(shifted / size), id = noise(column * 5 + 1, row * 3 + 2);
    const float u = (shifted / size - column - 0.5f) + 0.12f * (id - 0.5f), v = z / size - row - 0.5f;
    // A shape between circle and square. Without the shift in u it is 0 in the middle of a cobble,
    // 0.5 at the middle of an edge and about 0.65 in a corner. The gap is complete at about 0.5,
    // so the corners belong to it.
    const float round = std::pow(std::pow(std::abs(u), 2.6f) + std::pow(std::abs(v), 2.6f), 1 / 2.6f);
    const float fine = cloud(8 * x, 8 * z), coarse = cloud(0.9f * x + 12, 0.9f * z);
    Color stone = mixed(tinted("94806E"), tinted("CDB698"), id);
    // Darkening towards the rim makes the cobble look domed: 1.08 in the middle and 0.955 where
    // round is 0.5, before v brightens the far side.
    stone = dimmed(stone, 1.08f - 0.5f * round * round + 0.1f * v);
    stone = mixed(stone, tinted("7C6C66"), 0.35f * smooth(0.5f, 0.8f, fine));
    const Color sand = mixed(tinted("A8845C"), tinted("C8A478"), 1.3f * fine - 0.1f);
    const Color green = mixed(tinted("7C7A4E"), tinted("9C9458"), 1.4f * fine - 0.2f);
    const float rim = std::hypot(0.55f * x, z - 0.6f) + 1.8f * (coarse - 0.5f);
    const Color between = mixed(dimmed(sand, 0.72f), green, smooth(3.2f, 4.0f, rim));
    const Color seen = mixed(stone, between, smooth(0.4f, 0.5f, round + 0.06f * (fine - 0.5f)));
    return mixed(seen, sand, 0.85f * smooth(0.56f, 0.7f, coarse + 0.25f * (fine - 0.5f)));
}

// The z at which the quay ends. quay lays its kerb just before it, and soilHeight lowers the
// ground by 2 within the next 0.5.
static constexpr float quayEdge = 4.4f;

static Color quay(float x, float z) { // large slabs, a kerb and the sea's salt
    const Slab slab = slabAt(x, z, 0.95f);
    const float coarse = cloud(1.2f * x, 1.2f * z), fine = cloud(9 * x, 9 * z);
    Color stone = dimmed(mixed(tinted("A0948C"), tinted("D2C2AC"), slab.id), slab.shade);
    stone = mixed(stone, tinted("84787C"), 0.45f * smooth(0.5f, 0.75f, fine));
    stone = mixed(stone, tinted("E6DACA"), 0.35f * smooth(0.6f, 0.8f, coarse));
    stone = mixed(stone, tinted("5A4E50"), 0.85f * slab.joint);
    if (z < quayEdge - 0.55f) return stone;
    // part is a share of a kerb stone of length 1.5, so the bounds of the first smooth are shares
    // as well: 0.03 means 0.045 in length. The second smooth draws the joint between the kerb and
    // the slabs.
    const float part = x / 1.5f - std::floor(x / 1.5f);
    const float joint =
        std::max(smooth(0.03f, 0.01f, std::min(part, 1 - part)), smooth(0.06f, 0.02f, z - quayEdge + 0.55f));
    return mixed(dimmed(tinted("D8C8B0"), 0.88f + 0.2f * fine), tinted("5A4E50"), 0.9f * joint);
}

static Color gorge(float x, float z) { // a road of trodden earth between scree
    // Adding 0.35 narrows the road by that much on each side, compared with the path that
    // soilHeight and grassShare take from beside.
    const float p = beside(x, z) + 0.35f, coarse = cloud(1.1f * x + 30, 1.1f * z), fine = cloud(7 * x, 7 * z);
    Color road = mixed(tinted("8E7664"), tinted("B89E82"), 1.3f * coarse - 0.1f + 0.4f * (noise(22 * x, 7 * z) - 0.5f));
    // The two ruts lie 1.1 apart and follow the same sine wave as the path, with a small sway of
    // their own.
    for (float rut : {-0.45f, 0.65f}) {
        const float away = z - 0.7f * std::sin(0.35f * x) - rut - 0.1f * std::sin(1.3f * x);
        road = mixed(road, tinted("6C5648"), 0.55f * std::exp(-90 * away * away));
    }
    if (noise(8 * x + 4, 8 * z) > 0.87f) road = mixed(road, tinted("D2C0A8"), 0.7f);
    Color scree = mixed(tinted("70645E"), tinted("8E8072"), 1.5f * coarse - 0.25f);
    scree = mixed(scree, tinted("6E7454"), 0.6f * smooth(0.6f, 0.75f, coarse));
    const float stones = 0.7f * noise(3.3f * x, 4.1f * z) + 0.3f * noise(7.7f * x + 9, 8.3f * z);
    scree = mixed(scree, tinted("453E46"), 0.6f * smooth(0.5f, 0.56f, stones)); // their shade
    // Samples the same stones slightly lower in z: 0.14 / 4.1 and 0.28 / 8.3 both come to about
    // 0.034, so the two shifts must change together. The minimum below lights a stone only where
    // it covers that lower point too, which leaves a dark rim on its side of low z.
    const float lit = 0.7f * noise(3.3f * x, 4.1f * z - 0.14f) + 0.3f * noise(7.7f * x + 9, 8.3f * z - 0.28f);
    scree = mixed(scree, mixed(tinted("8C827A"), tinted("AC9E90"), fine), smooth(0.58f, 0.62f, std::min(stones, lit)));
    return mixed(road, scree, smooth(-0.1f, 0.25f, p + 0.7f * (fine - 0.5f)));
}

// ---- Islands ----

float fromShore(float x, float z) {
    const float ragged =
        0.035f * std::sin(2.9f * x + 1.4f * std::sin(2.1f * z)) + 0.025f * std::sin(5.3f * z + 1.7f * x);
    // Below 0 on the island, an ellipse with half axes 5.6 and 3.5 and a wavy rim. The result is
    // only roughly a distance: near the rim it grows by about 1.1 per unit along z but 0.7 along
    // x, and it is -4 in the middle.
    return (std::hypot(x / 5.6f, z / 3.5f) + ragged - 1) * 4;
}

static float fromWay(float x, float z) { // metres from the path that joins the stages
    float nearest = 1e9f;
    // Measures to each stretch between neighbouring stages. share is the point's projection onto
    // the stretch, clamped so that a point beyond an end is measured to that stage. Neighbours
    // must not coincide, because their squared distance is the divisor. The y of a stage is used
    // as z.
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

// The colours of one kind of island, as text for tinted. soilColor fills the fields by position,
// so their order must match its lists.
struct IsleLook {
    const char *sand, *wet, *ground, *light, *dark, *way;
};

// Paints from the bottom up: sand, green, path, then the stones of the stages. The path runs
// through the middle of each stage, so the stones must come after it to cover it.
static Color isle(const IsleLook& look, float x, float z) {
    const float coarse = cloud(1.5f * x + 30, 1.5f * z), fine = cloud(6 * x, 6 * z), shore = fromShore(x, z);
    Color green = mixed(tinted(look.ground), tinted(look.light), 1.7f * coarse - 0.35f);
    green = mixed(green, tinted(look.dark), 0.6f * smooth(0.52f, 0.8f, fine));
    // fromShore falls inland: the sand is wet from 0.05 outwards and dry from -0.35, and green
    // takes over around -0.5 to -0.72.
    Color sand = mixed(tinted(look.wet), tinted(look.sand), smooth(0.05f, -0.35f, shore));
    sand = dimmed(sand, 0.94f + 0.12f * fine);
    Color seen = mixed(sand, green, smooth(-0.5f, -0.72f, shore + 0.5f * (fine - 0.5f)));
    const float way = fromWay(x, z) + 0.16f * (fine - 0.5f);
    seen = mixed(seen, dimmed(tinted(look.way), 0.92f + 0.16f * coarse), smooth(0.3f, 0.2f, way));
    // A thin dark rim along the path's edge at 0.3; a distance of 0.1 from there leaves about 7
    // percent of it.
    seen = mixed(seen, dimmed(seen, 0.78f), 0.7f * std::exp(-260 * (way - 0.3f) * (way - 0.3f)));
    const float stone = fromStage(x, z); // a flat one below each stage
    seen = mixed(seen, dimmed(tinted("D8D0C0"), 0.9f + 0.2f * fine), smooth(0.53f, 0.48f, stone));
    return mixed(seen, dimmed(seen, 0.62f), 0.8f * std::exp(-900 * (stone - 0.52f) * (stone - 0.52f)));
}

// ---- Great fights ----

static Color scorched(float x, float z) { // cracked plates, and embers in the cracks away from the fight
    // Bending the point before the search makes the borders between plates curved.
    const float bentX = x + 0.5f * (cloud(1.3f * x, 1.3f * z) - 0.5f), bentZ = z + 0.5f * (cloud(1.3f * z, x) - 0.5f);
    float nearest = 9, second = 9; // distances to the middles of two plates
    const float cellX = std::floor(bentX / 1.3f), cellZ = std::floor(bentZ / 1.3f);
    // Each cell of 1.3 holds the middle of one plate, kept 0.15 of a cell away from its sides. The
    // search covers the point's own cell and the eight around it.
    for (float i = cellX - 1; i <= cellX + 1; i++)
        for (float k = cellZ - 1; k <= cellZ + 1; k++) {
            const float far = std::hypot(bentX / 1.3f - i - 0.15f - 0.7f * noise(i * 3 + 1, k * 5 + 2),
                                         bentZ / 1.3f - k - 0.15f - 0.7f * noise(i * 5 + 7, k * 3 + 4));
            // A new nearest pushes the former one down to second, so nearest stays the smaller of
            // the two.
            if (far < nearest) second = std::exchange(nearest, far);
            else second = std::min(second, far);
        }
    // edge is 0 on the border between two plates, where both middles are equally far, and grows
    // towards the inside.
    const float edge = second - nearest, coarse = cloud(0.9f * x + 30, 0.9f * z), fine = cloud(8 * x, 8 * z);
    Color plate = mixed(tinted("6A5250"), tinted("A08678"), 1.5f * coarse - 0.3f);
    plate = mixed(plate, tinted("4E3C40"), 0.55f * smooth(0.5f, 0.78f, fine));
    plate = dimmed(plate, 0.86f + 0.2f * smooth(0.1f, 0.3f, edge));
    const float hot = smooth(2.6f, 4.2f, std::hypot(0.6f * x, z - 0.2f) + 2 * (coarse - 0.5f));
    // Cracks widen with hot: they fade out at an edge of 0.07 where hot is 0 and at 0.16 where it
    // is 1. Only hot ones show the ember colour.
    const float crack = 1 - smooth(0.03f + 0.05f * hot, 0.07f + 0.09f * hot, edge);
    const Color ember = mixed(tinted("E8501C"), tinted("FFD468"), 1 - smooth(0, 0.06f, edge));
    return mixed(plate, mixed(tinted("2A1A1E"), ember, hot), crack);
}

static Color sand(float x, float z) { // raked, with a ring of stone around the fight
    const float coarse = cloud(0.8f * x + 12, 0.8f * z), fine = cloud(7 * x, 7 * z),
                r = std::hypot(0.78f * x, z - 0.1f);
    Color seen = mixed(tinted("C89C64"), tinted("E6C68C"), 1.5f * coarse - 0.25f);
    seen = mixed(seen, tinted("B08A58"), 0.5f * smooth(0.55f, 0.8f, fine));
    // Ripples about 0.21 apart that run around the ring; they start outside it, at 3.6, and are
    // full from 4.4.
    seen = dimmed(seen, 1 + 0.045f * std::sin(30 * r + 5 * coarse) * smooth(3.6f, 4.4f, r));
    const float ring = std::abs(r - 3.5f);
    const Color stone = mixed(tinted("A8664A"), tinted("C8845C"), fine);
    // Where fine is high the sand stays on top, so the ring looks partly buried.
    seen = mixed(seen, stone, (1 - smooth(0.13f, 0.17f, ring)) * smooth(0.8f, 0.5f, fine));
    return mixed(seen, dimmed(seen, 0.7f), 0.8f * std::exp(-900 * (ring - 0.17f) * (ring - 0.17f)));
}

static Color tiles(float x, float z) { // of baked clay, cream and red, laid aslant
    constexpr float side = 0.62f;
    // 0.7071 is 1 divided by the root of 2, so u and v count whole tiles along the turned axes and
    // side is the true length of a tile's edge.
    const float u = (x + z) * 0.7071f / side, v = (x - z) * 0.7071f / side, column = std::floor(u), row = std::floor(v);
    const float id = noise(column * 5 + 1, row * 3 + 2), fine = cloud(9 * x, 9 * z);
    const float edge = std::min({u - column, column + 1 - u, v - row, row + 1 - v}) * side;
    // Compares with 0, since an odd negative sum has the remainder -1, not 1.
    const bool isRed = static_cast<int>(column + row) % 2 != 0;
    Color clay = isRed ? mixed(tinted("8A4C40"), tinted("A8604A"), id) : mixed(tinted("B49C7E"), tinted("CDB696"), id);
    clay = mixed(clay, dimmed(clay, 0.8f), smooth(0.5f, 0.78f, fine));
    clay = dimmed(clay, 0.94f + 0.1f * smooth(0.02f, 0.08f, edge));
    return mixed(clay, tinted("4A3230"), 0.85f * (1 - smooth(0.012f, 0.034f, edge)));
}

static Color planks(float x, float z) { // worn boards and a round rug
    constexpr float side = 0.34f;
    // Boards are 0.34 wide and 2.6 long. Each row has its own shift, so that their ends don't line
    // up.
    const float row = std::floor(z / side), v = z / side - row, along = x / 2.6f + noise(row * 7 + 3, 2) * 5;
    const float column = std::floor(along), id = noise(column * 5 + 1, row * 3 + 2);
    const float edge = std::min({v * side, (1 - v) * side, (along - column) * 2.6f, (column + 1 - along) * 2.6f});
    // The noise changes much faster across a board than along it, which gives long grain; id moves
    // it, so that boards differ.
    const float grain = cloud(1.5f * x + 20 * id, 22 * z);
    Color wood = mixed(tinted("7E5436"), tinted("B98A58"), 0.65f * id + 0.5f * grain - 0.1f);
    wood = mixed(wood, tinted("3A2418"), 0.85f * (1 - smooth(0.008f, 0.028f, edge)));
    // Dividing x by 1.55 stretches the rug in that direction. It ends at r = 2.5, and the wood
    // beside it has a shadow up to 2.6.
    const float r = std::hypot(x / 1.55f, z - 0.1f), weave = cloud(20 * x, 20 * z);
    if (r > 2.5f) return mixed(wood, dimmed(wood, 0.6f), 1 - smooth(2.5f, 2.6f, r));
    Color rug = mixed(tinted("34588A"), tinted("4A74A4"), weave);
    if (r > 2.3f || std::abs(r - 1.25f) < 0.05f) rug = mixed(tinted("C89A48"), tinted("E8C47A"), weave);
    else if (r > 1.9f) rug = mixed(tinted("8E3A44"), tinted("AA5250"), weave);
    // Gives eight points per turn. The star reaches between about 0.47 and 1.05, so it stays
    // inside the thin ring at 1.25.
    const float star = std::abs(std::sin(4 * std::atan2(z - 0.1f, x / 1.55f)));
    if (r < 1.05f * (0.45f + 0.55f * star) && r > 0.2f) rug = mixed(rug, tinted("D8B878"), 0.6f);
    return rug;
}

static Color vault(float x, float z) { // dark slabs joined with gold, and the print of a paw in the middle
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
    // Within 2.35 the inlay replaces the joints, so that no slab border cuts through the paw or
    // the rings.
    return mixed(stone, gold, r < 2.35f ? inlay : slab.joint);
}

static Color drowned(float x, float z) { // slabs below a hand of clear water, with light playing on them
    // Slabs and light are looked up at a shifted point, as if seen through ripples, while stains
    // and depth use the true one.
    const float waveX = x + 0.06f * std::sin(7 * z + 2 * std::sin(2 * x)), waveZ = z + 0.05f * std::sin(6 * x + z);
    const Slab slab = slabAt(waveX, waveZ, 0.95f);
    const float coarse = cloud(0.8f * x + 21, 0.8f * z), fine = cloud(7 * x, 7 * z);
    Color stone = dimmed(mixed(tinted("4E8086"), tinted("7CAAA4"), slab.id), 0.5f + 0.5f * slab.shade);
    stone = mixed(stone, tinted("3E7068"), 0.6f * smooth(0.5f, 0.75f, fine));
    stone = mixed(stone, tinted("26505C"), 0.75f * slab.joint);
    const float deep = smooth(5.2f, 8.5f, std::hypot(0.62f * x, z - 0.4f) + 2 * (coarse - 0.5f));
    stone = mixed(stone, tinted("1E4A5A"), 0.85f * deep);
    // play is 1 where cloud crosses 0.5, which makes the light a net of thin curves. It drops to
    // 40 percent where the water is deepest.
    const float play = 1 - std::abs(2 * cloud(1.7f * waveX + 3, 1.7f * waveZ + fine * 0.3f) - 1);
    return mixed(stone, tinted("C8F4E4"), 0.6f * smooth(0.93f, 1, play) * (1 - 0.6f * deep));
}

static float trodden(float x, float z) { // below 0 where armies have walked
    // The area is a stretched ellipse around z = 0.2. field, soilHeight and grassShare all read
    // this value, so bare earth, the lower ground and the lack of grass coincide.
    return std::hypot(0.42f * x, 0.9f * (z - 0.2f)) - 2.5f + 2 * (cloud(0.9f * x + 4, 0.9f * z) - 0.5f);
}

static Color field(float x, float z) {
    const float coarse = cloud(1.1f * x + 30, 1.1f * z), fine = cloud(7 * x, 7 * z), p = trodden(x, z);
    Color green = mixed(tinted("5E7A3C"), tinted("A6AA54"), 1.6f * coarse - 0.3f);
    green = mixed(green, tinted("4A6436"), 0.5f * smooth(0.5f, 0.8f, fine));
    Color earth =
        mixed(tinted("8E6C4C"), tinted("C09A6C"), 1.5f * coarse - 0.2f + 0.3f * (noise(20 * x, 7 * z) - 0.5f));
    earth = mixed(earth, tinted("6E5038"), 0.55f * smooth(0.56f, 0.78f, fine));
    // The ruts go into the earth before the grass is mixed in, so they disappear under it.
    for (float rut : {-1.1f, -0.35f}) { // of a wagon
        const float off = z - rut - 0.5f * std::sin(0.3f * x) + 0.05f * (fine - 0.5f);
        earth = mixed(earth, tinted("5E4432"), 0.6f * std::exp(-160 * off * off));
    }
    return mixed(earth, green, smooth(-0.1f, 0.25f, p + 0.7f * (fine - 0.5f)));
}

Color soilColor(SOIL soil, float x, float z) {
    // Without a default case a compiler can warn about a kind that is not handled here.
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
        case SOIL::Scorched: return scorched(x, z);
        case SOIL::Sand: return sand(x, z);
        case SOIL::Tiles: return tiles(x, z);
        case SOIL::Planks: return planks(x, z);
        case SOIL::Vault: return vault(x, z);
        case SOIL::Field: return field(x, z);
        case SOIL::Drowned: return drowned(x, z);
        case SOIL::IsleSnow: return isle({"BFC6D2", "8A94A8", "D2DEEC", "F6FAFE", "AEC0D8", "A8A2A8"}, x, z);
        case SOIL::Brook: return brook(x, z);
        case SOIL::Hollow: return hollow(x, z);
        case SOIL::Mosaic: return mosaic(x, z);
        case SOIL::Hall: return hall(x, z);
        case SOIL::Canal: return canal(x, z);
        case SOIL::Cave: return cave(x, z);
        case SOIL::Circle: return circle(x, z);
        case SOIL::Causeway: return causeway(x, z);
        case SOIL::Shore: return shore(x, z);
        case SOIL::Yard: return yard(x, z);
        case SOIL::Quay: return quay(x, z);
        case SOIL::Gorge: return gorge(x, z);
    }
    return {};
}

bool isIndoors(SOIL soil) {
    // A kind that is missing from this list counts as outdoors.
    constexpr SOIL those[] = {SOIL::Cellar, SOIL::Castle, SOIL::Hall,   SOIL::Canal,
                              SOIL::Cave,   SOIL::Tiles,  SOIL::Planks, SOIL::Vault};
    return std::ranges::count(those, soil) > 0;
}

float soilHeight(SOIL soil, float x, float z) {
    // Many kinds share a pattern: r is 0 within a stretched circle, which keeps the middle nearly
    // level, and the ground beyond it changes with r * r. Bumps are multiplied by a term such as
    // min(1, r / 2), which fades them in; without it a step would run around the level part.
    switch (soil) {
        case SOIL::Brook: {
            // Takes the bank from the forest's height and sinks to -0.75 where fromBrook is -0.9
            // or less.
            const float bank = soilHeight(SOIL::Forest, x, z), shore = smooth(-0.9f, 0.5f, fromBrook(x, z));
            return std::lerp(-0.75f, bank, shore);
        }
        case SOIL::Hollow: {
            const float r = std::max(0.0f, std::hypot(0.6f * x, z - 0.3f) - 3.6f);
            return 0.05f * r * r + 0.6f * (cloud(0.35f * x, 0.35f * z) - 0.4f) * std::min(1.0f, r / 2);
        }
        case SOIL::Canal: return z > canalNear && z < canalFar ? -0.9f : 0;
        case SOIL::Cave: {
            const float r = std::max(0.0f, std::hypot(0.55f * x, z - 0.3f) - 3.4f);
            return 0.06f * r * r + 0.7f * (cloud(0.6f * x, 0.6f * z) - 0.35f) * std::min(1.0f, r / 1.5f);
        }
        case SOIL::Forest:
        case SOIL::Snow: {
            const float r = std::max(0.0f, std::hypot(0.6f * x, z - 0.5f) - 4.2f);
            // At r = 2 the first term is 0.025 * 4 * 2 / 3, about 0.07. The last term lets the
            // path lie 0.1 lower than the ground beside it.
            return 0.025f * r * r * std::min(1.0f, r / 3) +
                   0.5f * (cloud(0.3f * x, 0.3f * z) - 0.5f) * std::min(1.0f, r / 2) +
                   0.1f * smooth(-0.2f, 0.5f, beside(x, z));
        }
        case SOIL::Ruins:
        case SOIL::Mosaic: {
            const float r = std::max(0.0f, std::hypot(0.55f * x, z - 0.6f) - 4.6f);
            // The minus sign lets the ground fall away outside the floor: r = 2 gives -0.2 before
            // the bumps.
            return -0.05f * r * r + 0.35f * (cloud(0.35f * x, 0.35f * z) - 0.5f) * std::min(1.0f, r);
        }
        case SOIL::Camp: {
            // r depends mainly on z, so the ground falls away behind the camp. aside raises the
            // sides and is capped at 1.5, which it reaches at 7.5 from the middle.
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
            // The first two terms lead from 0.4 inland to -0.5 out in the water. The hill's second
            // factor is 0 from a shore value of -0.3 outwards, which keeps the beach flat.
            return 0.4f * smooth(0.1f, -0.7f, shore) - 0.5f * smooth(-0.1f, 1.2f, shore) +
                   0.75f * smooth(1, 0.1f, hill) * smooth(-0.3f, -0.9f, shore) + 0.06f * (cloud(x, z) - 0.5f);
        }
        case SOIL::Scorched: { // a plateau
            const float r = std::max(0.0f, std::hypot(0.6f * x, z - 0.5f) - 5.5f);
            return 0.3f * (cloud(0.5f * x, 0.5f * z) - 0.5f) * std::min(1.0f, r) - 0.09f * r * r;
        }
        case SOIL::Field: {
            const float r = std::max(0.0f, std::hypot(0.6f * x, z - 0.5f) - 4.2f);
            return (0.006f * r * r + 0.5f * (cloud(0.3f * x + 8, 0.3f * z) - 0.5f)) * std::min(1.0f, r / 3) +
                   0.07f * smooth(-0.2f, 0.5f, trodden(x, z));
        }
        case SOIL::Circle: {
            const float out = fromCircle(x, z);
            // A low lip of earth around the slabs, then a slope down to -1.6 from 6.9 on.
            return 0.1f * smooth(4.2f, 4.8f, out) - 1.7f * smooth(5.2f, 6.9f, out);
        }
        case SOIL::Causeway: return -1.7f * smooth(0, 0.7f, fromCauseway(x, z));
        case SOIL::Shore: {
            const float lake = fromLake(x, z), r = std::max(0.0f, std::hypot(0.6f * x, z + 1.5f) - 4.2f);
            // The path's step and the bumps are both 0 near and in the lake, so the middle term
            // alone shapes its bed.
            return 0.1f * smooth(-0.2f, 0.5f, beside(x, z)) * smooth(0.3f, 1, lake) - 1.2f * smooth(0.7f, -2, lake) +
                   0.3f * (cloud(0.4f * x, 0.4f * z) - 0.4f) * std::min(1.0f, r / 2) * smooth(0.2f, 1, lake);
        }
        case SOIL::Gorge: {
            const float r = std::max(0.0f, z - 3.5f);
            // The rise is capped at 0.7, which it reaches near z = 5.9.
            return std::min(0.12f * r * r, 0.7f) + 0.1f * smooth(-0.2f, 0.5f, beside(x, z)) +
                   0.5f * (cloud(0.8f * x, 0.8f * z) - 0.4f) * std::min(1.0f, r);
        }
        case SOIL::Quay: return -2 * smooth(quayEdge, quayEdge + 0.5f, z);
        case SOIL::Yard:
        case SOIL::Cellar:
        case SOIL::Castle:
        case SOIL::Hall:
        case SOIL::Drowned:
        case SOIL::Sand:
        case SOIL::Tiles:
        case SOIL::Planks:
        case SOIL::Vault: return 0;
    }
    return 0;
}

float grassShare(SOIL soil, float x, float z) {
    // In general a distance says where grass may grow and cloud breaks it into patches; as they
    // are multiplied, a 0 in either keeps the place bare. Kinds without a case, such as Snow, have
    // no grass.
    switch (soil) {
        case SOIL::Forest: return smooth(0, 0.5f, beside(x, z)) * smooth(0.35f, 0.6f, cloud(0.8f * x + 9, 0.8f * z));
        case SOIL::Ruins: return smooth(3.7f, 4.6f, fromMiddle(x, z)) * smooth(0.3f, 0.55f, cloud(x + 9, z));
        case SOIL::Brook: {
            const float share = grassShare(SOIL::Forest, x, z);
            return share > 0 ? share * smooth(0.1f, 0.5f, fromBrook(x, z)) : 0;
        }
        case SOIL::Hollow:
            return smooth(3, 4.2f, std::hypot(0.6f * x, z)) * smooth(0.4f, 0.6f, cloud(0.8f * x + 9, 0.8f * z));
        // The coloured sun ends at 4.5 from the same middle, so grass begins only around its rim.
        case SOIL::Mosaic: return grassShare(SOIL::Ruins, x, z) * smooth(4.4f, 4.8f, std::hypot(x, z - 0.2f));
        case SOIL::Camp: return z < 5 ? smooth(2, 2.7f, fromFire(x, z)) * smooth(0.3f, 0.55f, cloud(x + 9, z)) : 0;
        case SOIL::Field: return smooth(0.1f, 0.6f, trodden(x, z)) * smooth(0.3f, 0.55f, cloud(x + 9, z));
        case SOIL::Circle:
            // Two opposite slopes make a band: grass starts at 4.3, where the slabs end, and is
            // gone at 5.9, on the way down.
            return smooth(4.3f, 4.8f, fromCircle(x, z)) * smooth(5.9f, 5.3f, fromCircle(x, z)) *
                   smooth(0.3f, 0.5f, cloud(x + 9, z));
        case SOIL::Causeway:
            return smooth(-1.2f, -0.7f, fromCauseway(x, z)) * smooth(0.1f, -0.2f, fromCauseway(x, z)) *
                   smooth(0.3f, 0.5f, cloud(x + 9, z));
        case SOIL::Shore:
            return smooth(0, 0.5f, beside(x, z)) * smooth(0.4f, 0.9f, fromLake(x, z)) *
                   smooth(0.32f, 0.58f, cloud(0.8f * x + 9, 0.8f * z));
        case SOIL::Yard:
            return smooth(4.0f, 4.8f, std::hypot(0.55f * x, z - 0.6f)) * smooth(0.4f, 0.6f, cloud(x + 9, z));
        case SOIL::Gorge:
            return smooth(0.1f, 0.8f, beside(x, z)) * smooth(0.45f, 0.62f, cloud(1.1f * x + 30, 1.1f * z));
        default: return 0;
    }
}

float flowerShare(SOIL soil, float x, float z) {
    // All or nothing, unlike grassShare. Brook and Shore first need a distance from the water;
    // then the same test of path and patches applies to all three kinds.
    const bool grows = (soil == SOIL::Forest || (soil == SOIL::Brook && fromBrook(x, z) > 0.3f) ||
                        (soil == SOIL::Shore && fromLake(x, z) > 0.8f)) &&
                       beside(x, z) > 0.25f && cloud(0.6f * x + 40, 0.6f * z) > 0.5f;
    return grows ? 1 : 0;
}

} // namespace game

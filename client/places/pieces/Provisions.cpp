/*
 * Builds food and kitchen things for a place: a hive, a jam jar, a puddle, a sack, a pepper mill,
 * a stocked shelf and a heap of spoons. Functions named in the closing table scale their shapes by
 * `width` and `height` and append them to `solid` and `leaves`. The paint set last on a mesh
 * colours the shapes added after it, so parts are built in groups by colour. Where a step reworks
 * finished vertices, the function first notes the mesh's position with `here` and does the rework
 * before it adds parts that should stay as they are.
 */
#include <algorithm>
#include <cmath>

#include "client/places/PieceBuilder.h"

namespace game {
namespace {

struct Provisions : PieceBuilder {
    void beehive() { // a hive of coiled straw on a stool
        const PieceColors straw = colorsOf("A8722C", "F4CC6A");
        const float radius = width / 2, foot = 0.3f * height, dome = height - foot;
        solid.paint("5E3C26", "9A6A42", 0.06f);
        for (float x : {-0.7f, 0.7f})
            for (float z : {-0.6f, 0.6f}) beam({x * radius, -0.05f, z * radius}, {x * radius, foot, z * radius}, 0.05f);
        solid.box({0, foot, 0}, {1.1f * radius, 0.04f, 1.05f * radius});
        constexpr int coils = 8;
        for (int i = 0; i < coils; i++) {
            const float up = (static_cast<float>(i) + 0.5f) / coils, bright = solid.between(0.9f, 1.08f);
            // The outline of a dome, wide at the bottom and narrow at the top. The 0.96 keeps the
            // top coil from getting too small: the lowest coil has 0.998 of the radius, the eighth
            // 0.395.
            const float out = radius * std::sqrt(1 - up * up * 0.96f);
            solid.paint(dimmed(straw.dark, bright), dimmed(straw.light, bright), 0.08f);
            // Half the height of a coil is 0.62 of the spacing rather than 0.5, so that coils
            // overlap and only their bulges show.
            solid.ball({0, foot + 0.04f + up * dome, 0}, {out, 0.62f * dome / coils, out}, 18);
        }
        solid.paint("2A1810", "3A2418");
        solid.ball({0, foot + 0.2f * dome, -0.96f * radius}, {0.2f * radius, 0.13f * dome, 0.08f}, 12);
        spot(radius + 0.4f);
    }

    void jamJar() { // a jar of jam, closed with a cloth; PlacePiece::light is the colour of the jam
        const Color jam = light("6A3494"), cloth = dark("F4E4C4");
        const float radius = width / 2, glass = 0.78f * height;
        // Taken before the jar is built, as the shade below applies from here on; label and cloth
        // come later and keep their full colours.
        const size_t from = solid.here();
        solid.paint(dimmed(jam, 0.6f), mixed(jam, tinted("FFE8F0"), 0.22f));
        solid.tube({{0.8f * radius, {}},
                    {radius, {0, 0.1f * glass, 0}},
                    {radius, {0, 0.8f * glass, 0}},
                    {0.8f * radius, {0, glass, 0}}},
                   18);
        solid.shade(from, {1, 1, 1, 0.8f}); // brightens the jar, as if light fell through the glass
        solid.paint("FFF4DC", "FFFAEE");
        solid.ball({0, 0.46f * glass, -0.94f * radius}, {0.52f * radius, 0.2f * glass, 0.1f * radius}, 14, 6);
        solid.paint(dimmed(cloth, 0.78f), cloth);
        solid.ball({0, glass + 0.02f * height, 0}, {1.02f * radius, 0.14f * height, 1.02f * radius}, 16);
        // The start of the cloth's hem in `leaves`, needed for replacing its normals after the
        // sheet has been added.
        const size_t hem = leaves.here();
        leaves.paint(dimmed(cloth, 0.7f), cloth);
        leaves.sheet(2, 32, [&](float along, float across) {
            // The hem widens from 0.98 of the radius at the top (`along` 1) to 1.28 at the lower
            // edge, and the sine adds eight folds of 0.08 around the jar.
            const float angle = across * 360, out = 1.28f - 0.3f * along + 0.08f * std::sin(8 * angle * pi / 180);
            return aside(angle, out * radius, glass - 0.1f * height + 0.1f * height * along);
        });
        // One common normal of length 1, up and to the front, replaces those of the folds, so the
        // hem is lit evenly.
        for (size_t i = hem; i < leaves.vertices.size(); i++) leaves.vertices[i].normal = {0, 0.6f, -0.8f};
        solid.paint("8A4A2A", "C07A4A");
        solid.tube({{0.98f * radius, {0, glass - 0.02f * height, 0}}, {0.98f * radius, {0, glass + 0.02f * height, 0}}},
                   16);
        spot(2 * radius);
    }

    void puddle() { // a puddle of something spilled; `width` along x, `height` along z
        const Color own = light("5A2C84");
        const float start = solid.between(0, 40), half = width / 2, deep = height / 2;
        solid.paint(dimmed(own, 0.72f), own, 0.04f);
        solid.sheet(4, 40, [&](float along, float across) {
            // The noise is read along a circle, so the outline closes without a step: `across` 0
            // and 1 give the same point. `start` moves the circle to another part of the noise for
            // variety.
            const float angle = across * 2 * pi, x = std::sin(angle), z = std::cos(angle);
            const float out = (1 - along) * (0.55f + 0.7f * cloud(1.5f * x + start, 1.5f * z + 9));
            // `along` runs from the rim at 0 to the middle at 1. The fourth power makes a flat top
            // with a steep edge: the height is 0.005 at the rim, already 0.047 halfway and 0.05 in
            // the middle.
            return Vector3{x * out * half, 0.005f + 0.045f * (1 - std::pow(1 - along, 4.0f)), z * out * deep};
        });
        solid.paint(mixed(own, tinted("FFFFFF"), 0.45f), mixed(own, tinted("FFFFFF"), 0.65f));
        for (int i = 0; i < 3; i++) // reflections of the sky
            solid.ball({half * solid.around(0.4f), 0.05f, deep * solid.around(0.35f)},
                       {half * solid.between(0.06f, 0.16f), 0.008f, 0.05f * deep + 0.02f}, 10);
    }

    void sack() { // an open sack; PlacePiece::light is the colour of its content
        const Color cloth = dark("A8875C"), grain = light("3A2A26");
        const float radius = width / 2;
        const size_t from = solid.here();
        solid.paint(dimmed(cloth, 0.66f), mixed(cloth, tinted("FFF0D0"), 0.25f), 0.06f);
        // The rings follow the cloth from the bottom up, narrow at the neck, and the last one
        // turns back down inside the mouth, which gives the rim its thickness.
        solid.tube({{0.86f * radius, {0, -0.03f, 0}},
                    {1.06f * radius, {0, 0.2f * height, 0}},
                    {1.02f * radius, {0, 0.5f * height, 0}},
                    {0.84f * radius, {0, 0.8f * height, 0}},
                    {0.98f * radius, {0, 0.9f * height, 0}},
                    {0.92f * radius, {0, 0.98f * height, 0}},
                    {0.8f * radius, {0, 0.9f * height, 0}}},
                   16);
        // Dented before the content is added, so that only the cloth becomes uneven.
        solid.dent(from, 0.16f * radius, 5);
        solid.paint(dimmed(grain, 0.8f), mixed(grain, tinted("FFE0C0"), 0.2f), 0.3f);
        // The content rises to 1.06 of the height, above the rim at 0.98, and is wider than the
        // innermost ring (0.84 against 0.8), so no gap shows around it.
        solid.ball({0, 0.86f * height, 0}, {0.84f * radius, 0.2f * height, 0.84f * radius}, 16);
        spot(1.6f * radius);
    }

    void pepperMill() { // a wooden mill, higher than a man, with a crank
        const PieceColors wood = colorsOf("6A3A22", "C88A54");
        const float h = height, r = width / 2;
        solid.paint(wood.dark, wood.light, 0.04f);
        solid.tube({{r, {0, -0.1f, 0}},
                    {r, {0, 0.1f * h, 0}},
                    {0.84f * r, {0, 0.14f * h, 0}},
                    {0.92f * r, {0, 0.2f * h, 0}},
                    {0.7f * r, {0, 0.38f * h, 0}},
                    {0.58f * r, {0, 0.54f * h, 0}},
                    {0.82f * r, {0, 0.63f * h, 0}},
                    {0.6f * r, {0, 0.69f * h, 0}}},
                   28);
        // The head is a tube of its own, starting 0.01 * h above the body.
        solid.tube({{0.66f * r, {0, 0.7f * h, 0}},
                    {0.88f * r, {0, 0.76f * h, 0}},
                    {0.84f * r, {0, 0.86f * h, 0}},
                    {0.4f * r, {0, 0.93f * h, 0}}},
                   28);
        solid.paint("8A5E22", "F2C868");
        // Two metal bands. The upper one spans 0.683 to 0.707 of the height and hides the gap
        // between body and head at 0.69 to 0.7; the test on `y` picks a radius that fits the wood
        // at each place.
        for (float y : {0.12f, 0.695f})
            solid.tube({{(y < 0.5f ? 0.94f : 0.66f) * r, {0, (y - 0.012f) * h, 0}},
                        {(y < 0.5f ? 0.94f : 0.66f) * r, {0, (y + 0.012f) * h, 0}}},
                       28);
        solid.ball({0, 0.96f * h, 0}, Vector3::one() * (0.05f * h), 14);
        beam({0, 0.95f * h, 0}, {1.25f * r, 0.98f * h, -0.2f * r}, 0.035f);
        solid.paint("4A2418", "A8603C");
        solid.ball({1.25f * r, 1.02f * h, -0.2f * r}, {0.06f * h, 0.07f * h, 0.06f * h}, 12);
        solid.paint("140E0C", "241814"); // the outlet of the pepper mill
        solid.ball({0, 0.17f * h, -0.86f * r}, {0.34f * r, 0.09f * h, 0.1f * r}, 14);
        solid.paint("2A201E", "6A544A", 0.35f);
        // The ground pepper is centred at y = 0, so its lower half is below the ground and the
        // rest looks like a pile.
        solid.ball({0, 0, -1.15f * r}, {0.72f * r, 0.13f * h, 0.5f * r}, 18);
        spot(1.6f * r);
    }

    void pantry() { // a shelf with cheeses, jars, loaves and pumpkins
        const float half = width / 2, floor = 0.58f;
        const PieceColors wood = colorsOf("4A3024", "9A6E48");
        solid.paint(dimmed(wood.dark, 0.6f), dimmed(wood.dark, 0.9f));
        solid.box({0, height / 2, 0.24f}, {half, height / 2, 0.03f});
        solid.paint(wood.dark, wood.light, 0.08f);
        for (float side : {-1.0f, 1.0f}) solid.box({side * half, height / 2, 0}, {0.06f, height / 2, 0.27f});
        solid.box({0, height, -0.02f}, {half + 0.12f, 0.07f, 0.32f});
        const char* const jams[] = {"6A3494", "D8862E", "7E9A3C", "B85A7A"};
        // Boards are 0.58 apart, and none starts within 0.3 of the top, where goods would have no
        // room. A height of 2.6 gives boards at 0.1, 0.68, 1.26 and 1.84.
        for (float y = 0.1f; y < height - 0.3f; y += floor) {
            // Set again for each board, since the goods on the one below have changed the paint.
            solid.paint(wood.dark, wood.light, 0.08f);
            solid.box({0, y, 0}, {half, 0.035f, 0.26f});
            for (float x = -half + 0.12f; x < half - 0.34f;) {
                const float size = solid.between(0.13f, 0.18f);
                // Goods stand on the board's upper face, 0.035 above its middle. The position is
                // fixed before `x` moves on past this item and a random gap.
                const Vector3 at{x + size, y + 0.035f, -0.05f};
                x += 2 * size + solid.between(0.03f, 0.1f);
                // Cutting off the fraction gives 0 to 4. Both 3 and 4 lead to `default`, so jam
                // has two of the five numbers.
                switch (static_cast<int>(solid.between(0, 4.99f))) {
                    case 0: // a cheese, already cut
                        solid.paint("D8962C", "FFDC7A", 0.06f);
                        solid.tube({{size, at}, {size, at + Vector3{0, 0.16f, 0}}}, 14);
                        solid.paint("FFF0B8", "FFF6D0");
                        solid.box(at + Vector3{0.3f * size, 0.09f, -0.8f * size}, {0.4f * size, 0.07f, 0.25f * size});
                        break;
                    case 1: // a loaf
                        solid.paint("8A4E24", "E0A45C", 0.08f);
                        solid.ball(at + Vector3{0, 0.09f, 0}, {1.1f * size, 0.12f, 0.9f * size}, 12);
                        break;
                    case 2: // a pumpkin
                        solid.paint("A8501C", "F09A3C", 0.06f);
                        solid.ball(at + Vector3{0, 0.13f, 0}, {size, 0.14f, size}, 12);
                        solid.paint("4A5A2A", "7A9A44");
                        solid.tube({{0.025f, at + Vector3{0, 0.24f, 0}}, {0.02f, at + Vector3{0.02f, 0.32f, 0}}}, 6);
                        break;
                    default: { // jam
                        // The limit of 3.99 keeps the index within the four colours; a draw of 4
                        // would read past the end.
                        const Color jam = tinted(jams[static_cast<size_t>(solid.between(0, 3.99f))]);
                        solid.paint(dimmed(jam, 0.7f), jam);
                        solid.tube({{0.75f * size, at}, {0.75f * size, at + Vector3{0, 0.24f, 0}}}, 12);
                        solid.paint("D8C4A0", "FFF2DC");
                        solid.ball(at + Vector3{0, 0.25f, 0}, {0.85f * size, 0.05f, 0.85f * size}, 10);
                    }
                }
            }
        }
        spot(half + 0.5f);
    }

    void spoonHeap() { // a heap of spoons, the treasure of goblins
        const PieceColors metal = colorsOf("7A7488", "E4E4EC");
        const float radius = width / 2;
        // Height of the heap at a point: a cosine bell, full in the middle and 0 from `radius`
        // outwards, made uneven by noise that the seed shifts. Halfway out, the bell gives half
        // the height before the noise. Base, lying spoons and standing spoons use the same
        // function and so fit together.
        const auto hill = [&](float x, float z) {
            const float r = std::hypot(x, z) / radius;
            return r < 1 ? height * (0.5f + 0.5f * std::cos(r * pi)) *
                               (0.85f + 0.3f * cloud(1.7f * x + static_cast<float>(piece.seed), 1.7f * z))
                         : 0;
        };
        solid.paint(dimmed(metal.dark, 0.5f), dimmed(metal.light, 0.5f), 0.1f);
        solid.sheet(8, 24, [&](float along, float across) {
            const float angle = across * 2 * pi, out = radius * (1 - along), x = std::sin(angle) * out,
                        z = std::cos(angle) * out;
            // The dark base lies 0.05 below the heap's surface, so that the spoons cover it and
            // gaps between them look deep.
            return Vector3{x, hill(x, z) - 0.05f, z};
        });
        const Color tints[] = {metal.light, dimmed(metal.light, 0.86f), tinted("F4CC70"), metal.light,
                               tinted("C8CCDC")};
        // The count grows with the area: a radius of 1.3 gives 160 + 20 = 180 spoons. The limit of
        // 420 is reached at a radius of about 2.05 and bounds the number of triangles, 9 for each
        // lying spoon.
        const int spoons = std::min(420, static_cast<int>(95 * radius * radius) + 20);
        for (int i = 0; i < spoons; i++) {
            // The square root spreads the spoons evenly over the area; without it they would crowd
            // in the middle. Values above 1 put some on the ground around the heap, up to 1.07 of
            // the radius.
            const float out = std::sqrt(leaves.between(0, 1.15f)), angle = leaves.between(0, 360);
            const Vector3 at = aside(angle, radius * out);
            // Differences over a step of 0.1 give the slope in both directions. Multiplied by -10
            // below, they form the surface's normal, on which the spoon is laid.
            const float y = hill(at.x, at.z), dx = hill(at.x + 0.1f, at.z) - y, dz = hill(at.x, at.z + 0.1f) - y;
            lyingSpoon(at + Vector3{0, y + 0.03f, 0}, Vector3{-10 * dx, 1, -10 * dz}.normalized(),
                       leaves.between(0, 360), dimmed(tints[i % 5], leaves.between(0.8f, 1.1f)));
        }
        for (int i = 0; i < 4; i++) { // some spoons stick in the heap
            const Vector3 at = aside(95.0f * static_cast<float>(i) + 130, 0.4f * radius);
            // The foot is 0.1 inside the heap, so that the handle does not seem to float where the
            // surface falls away.
            const Vector3 foot{at.x, hill(at.x, at.z) - 0.1f, at.z},
                lean{solid.around(0.16f), 0.55f, solid.around(0.1f)};
            solid.paint(metal.dark, metal.light);
            solid.tube({{0.022f, foot}, {0.025f, foot + lean}}, 6);
            // The bowl's centre lies beyond the handle's end at 1.22 of its length, and the bowl
            // still reaches down over that end.
            solid.ball(foot + lean * 1.22f, {0.11f, 0.15f, 0.04f}, 12);
        }
        spot(radius + 0.4f);
    }

private:
    void lyingSpoon(Vector3 at, Vector3 up, float angle, Color metal) { // a spoon on a surface with the normal `up`
        // Turns the horizontal direction `angle` into one that lies in the surface: `side` and
        // `along` are at right angles to `up` and to each other. `up` must have length 1 and must
        // not be horizontal along `flat`, or `side` would vanish.
        const Vector3 flat = aside(angle, 1), side = cross(up, flat).normalized(), along = cross(side, up);
        const Vector3 neck = at + along * 0.06f, middle = at + along * 0.17f;
        // One normal for the whole spoon, leaning from the surface towards the front, so its
        // triangles are lit alike.
        const Vector3 towardsEye = (up + Vector3{0, 0, -0.4f}).normalized();
        const Color low = dimmed(metal, 0.62f), high = dimmed(metal, 1.12f);
        leaves.triangle(at - along * 0.26f - side * 0.02f, at - along * 0.26f + side * 0.02f, neck, towardsEye, metal,
                        metal);
        // Corner `i` of a hexagon stretched along the spoon; corner 0 lies towards the handle and
        // overlaps its tip. Smaller sizes are lifted slightly: 0.6 gives 0.004, which keeps the
        // hollow from lying in the same plane as the bowl.
        const auto rim = [&](int i, float size) {
            const float angle = 2 * pi * static_cast<float>(i) / 6;
            return middle - along * (0.125f * size * std::cos(angle)) + side * (0.085f * size * std::sin(angle)) +
                   up * (0.01f * (1 - size));
        };
        // Four triangles fanned out from corner 0 fill the six corners.
        for (int i = 1; i < 5; i++) leaves.triangle(rim(0, 1), rim(i, 1), rim(i + 1, 1), towardsEye, high, metal);
        for (int i = 1; i < 5; i++) // the hollow of the spoon
            leaves.triangle(rim(0, 0.6f), rim(i, 0.6f), rim(i + 1, 0.6f), towardsEye, low, metal);
    }
};

// Pairs the names with the functions above and gives two numbers for each; `lyingSpoon` is a
// helper of `spoonHeap` and has no entry.
const PieceKinds kinds{
    {"Beehive", &Provisions::beehive, 1.15f, 0.8f},
    {"JamJar", &Provisions::jamJar, 0.6f, 0.42f},
    {"Puddle", &Provisions::puddle, 1, 2},
    {"Sack", &Provisions::sack, 0.8f, 0.7f},
    {"PepperMill", &Provisions::pepperMill, 2.2f, 1},
    {"Pantry", &Provisions::pantry, 2.6f, 2.2f},
    {"SpoonHeap", &Provisions::spoonHeap, 0.9f, 2.6f},
};

} // namespace
} // namespace game

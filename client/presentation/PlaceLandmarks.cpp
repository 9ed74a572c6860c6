// The large things that give a place its face.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "client/presentation/PlacePieces.h"

namespace game {
namespace {

constexpr float pi = std::numbers::pi_v<float>;
// Marks what shines by itself, such as flames and window panes. Parts that are only partly lit get
// an alpha between 0 and 1, for example 0.25 for the gills of the fungus and 0.6 for wax.
constexpr Color glowing{1, 1, 1, 0};
using Ring = PlaceShapes::Ring;

// Builds one piece: build() chooses a method by the kind, and the method appends its shapes to the
// meshes in into. It holds references only, so it must not outlive the meshes or the piece.
// Heights count from the piece's own place, and things with a front, such as the statue, the shelf
// and the throne, turn it towards -z.
struct Landmark {
    PlaceMeshes& into;
    const PlacePiece& piece;
    // These refer to members of into and so have to be declared after it, because members are
    // initialised in the order of their declaration.
    PlaceShapes &solid = into.solid, &leaves = into.leaves, &far = into.far;

    // A size of 0 or less in the piece stands for the usual one, which each method passes in;
    // high() follows the same rule.
    float wide(float usual) const { return piece.width > 0 ? piece.width : usual; }
    float high(float usual) const { return piece.height > 0 ? piece.height : usual; }
    void block(Vector3 at, Vector3 half, Quaternion turn = {}, float bright = 1) {
        hewn(solid, stoneOf(into.soil, piece), at, half, turn, bright);
    }

    // ---- Wood ----

    // An old trunk whose top is out of sight, with roots as thick as a man.
    void greatTree() {
        const float r = wide(2.4f) / 2, h = high(8);
        const PieceColors bark = colorsOf(piece, "3A2C2A", "8A6C50");
        const float start = solid.between(0, 6);
        const size_t from = solid.here();
        solid.paint(bark.dark, mixed(bark.dark, bark.light, 0.8f), 0.16f);
        // along runs from the foot to the top and across once around. Squaring along puts the rows
        // closer together near the foot, where the shape changes fastest: at along 0.5, up is 0.25
        // and low has already dropped from 1 to about 0.17.
        solid.sheet(14, 44, [&](float along, float across) {
            const float a = across * 2 * pi, up = along * along, low = std::exp(-7 * up);
            // The factors of a are whole numbers, here and in the ridges, so that the surface
            // closes without a seam where across 1 meets across 0.
            const float lobes = 1 + low * (0.35f * std::cos(5 * a + start) + 0.15f * std::cos(3 * a + 2 * start));
            const float ridges = 1 + 0.045f * std::cos(22 * a + 2 * std::sin(5 * up + a));
            // Without lobes and ridges this is 1.17 r at the foot and about 0.62 r at the top.
            const float radius = r * (0.62f + 0.55f * low) * lobes * ridges;
            // The term 0.5 * up twists the trunk by half a radian, about 29 degrees, on its way
            // up. It begins 0.3 below the ground, so that no gap shows at the foot.
            return Vector3{std::sin(a + 0.5f * up) * radius + 0.25f * std::sin(3 * up), up * h - 0.3f,
                           std::cos(a + 0.5f * up) * radius};
        });
        for (int i = 0; i < 7; i++) {
            // The seven roots are spaced by about 51 degrees, and a random turn for each hides the
            // even spacing.
            const float way = 360.0f / 7 * static_cast<float>(i) + solid.around(14), reach = r * solid.between(2, 3.1f);
            const float thick = r * solid.between(0.22f, 0.34f), bend = solid.around(28);
            // Each ring is a radius and a centre. The first centre lies inside the trunk and the
            // last one 0.55 r below the ground, so neither end of a root is seen. The growing
            // share of bend curves the root sideways.
            solid.branch({{thick * 1.25f, aside(way, 0.55f * r, 1.05f * r)},
                          {thick * 1.1f, aside(way, 1.05f * r, 0.5f * r)},
                          {thick * 0.85f, aside(way + 0.3f * bend, std::lerp(r, reach, 0.4f), 0.2f * r)},
                          {thick * 0.6f, aside(way + 0.7f * bend, std::lerp(r, reach, 0.7f), -0.05f * r)},
                          {thick * 0.25f, aside(way + bend, reach, -0.55f * r)}},
                         9);
        }
        // Starts at the index taken before the trunk was built, so the roots are covered as well.
        solid.grow(from, tinted("5E7A3C"), 0.42f);
        into.spots.push_back({{}, 2.6f * r});
    }

    void trunk() { // fallen, along x
        const float half = wide(5) / 2, thick = high(0.7f) / 2;
        const PieceColors bark = colorsOf(piece, "4A3428", "8E6E50");
        const size_t from = solid.here();
        solid.paint(bark.dark, bark.light, 0.2f);
        // This ring shares its x with the first one of the loop but is narrower, 0.9 against about
        // 1.08 of thick, which closes in the cut end around the disc that is added below.
        std::vector<Ring> rings{{thick * 0.9f, {-half, thick, 0}}};
        for (int i = 0; i <= 6; i++) {
            const float t = static_cast<float>(i) / 6;
            // The trunk gets thinner from 1.08 to 0.8 of thick. Its axis stays near the height
            // thick, so the log lies on the ground.
            rings.push_back({thick * (1.08f - 0.28f * t) * solid.between(0.95f, 1.05f),
                             {std::lerp(-half, half, t), thick + solid.around(0.03f), solid.around(0.05f)}});
        }
        solid.branch(rings, 16);
        for (int i = 0; i < 4; i++) { // what is left of its boughs
            const float x = std::lerp(-0.5f, 0.85f, static_cast<float>(i) / 3) * half, way = solid.between(-60, 60);
            // way turns around the trunk's axis: 0 points straight up, and -60 and 60 lean to the
            // two sides. The foot is half of thick above the axis and so inside the wood, which
            // hides the joint.
            const Vector3 foot{x, thick * 1.5f, 0}, out{0.25f, std::cos(way * pi / 180), std::sin(way * pi / 180)};
            const float length = solid.between(0.25f, 0.6f);
            solid.branch({{0.25f * thick, foot},
                          {0.18f * thick, foot + out * length},
                          {0.02f, foot + out * (length + 0.03f)}},
                         7);
        }
        // The depth is 0.09 at the usual thick of 0.35 and scales with it, so that a thin trunk
        // isn't crushed.
        solid.dent(from, 0.09f * thick / 0.35f, 5);
        solid.grow(from, tinted("7C9A48"), 0.36f);
        for (float end : {-1.0f, 1.0f}) { // where it was cut
            // These radii fit the rings above: 0.9 is that of the first ring, and 0.76 is 0.8 *
            // 0.95, the smallest that the last ring can have. So the disc doesn't stand out over
            // the bark.
            const float r = thick * (end < 0 ? 0.9f : 0.76f);
            // The cut faces are added after dent() and grow(), so that they stay even and bare.
            // The second, darker disc begins where the first one ends, 0.035 beyond the trunk, so
            // the two don't lie in one plane.
            solid.paint("A8804E", "E2C088", 0.1f);
            solid.branch({{r, {end * (half - 0.05f), thick, 0}},
                          {r * 0.95f, {end * (half + 0.03f), thick, 0}},
                          {0.001f, {end * (half + 0.035f), thick, 0}}},
                         12);
            solid.paint("7A5634", "946C42");
            solid.branch({{r * 0.5f, {end * (half + 0.035f), thick, 0}}, {0.001f, {end * (half + 0.045f), thick, 0}}},
                         12);
        }
        for (float x : {-0.7f, 0.0f, 0.7f}) into.spots.push_back({{x * half, 0, 0}, 0.9f});
    }

    // As high as a man or higher, with light below its cap.
    void fungus() {
        const float h = high(2), r = wide(0.95f * h) / 2;
        const PieceColors cap = colorsOf(piece, "2E6E86", "6AD0C8");
        // This is the middle of the cap's underside, not the highest point: the dome adds 0.31 h,
        // so a fungus of height 2 reaches about 2.2.
        const Vector3 top{solid.around(0.12f * h), 0.8f * h, solid.around(0.08f * h)};
        solid.paint("8E8698", "E6DCD0", 0.05f);
        solid.branch({{0.13f * h, {0, -0.1f, 0}},
                      {0.085f * h, {top.x * 0.1f, 0.2f * h, top.z * 0.1f}},
                      {0.06f * h, {top.x * 0.5f, 0.5f * h, top.z * 0.5f}},
                      {0.07f * h, top}},
                     12);
        const size_t dome = solid.here();
        solid.paint(mixed(cap.dark, cap.light, 0.25f), cap.light, 0.08f);
        // along 0 is the rim and 1 the crown: bow goes from 0 to 90 degrees, while the radius
        // shrinks from r to 0 and the height rises from -0.03 h to 0.31 h above top.
        solid.sheet(7, 24, [&](float along, float across) {
            const float a = across * 2 * pi, bow = along * pi / 2;
            return top + Vector3{std::sin(a) * r * std::cos(bow), 0.34f * h * std::sin(bow) - 0.03f * h,
                                 std::cos(a) * r * std::cos(bow)};
        });
        for (size_t i = dome; i < solid.vertices.size(); i++) solid.vertices[i].color.a = 0.72f;
        const size_t gills = solid.here();
        solid.paint(cap.light, mixed(cap.light, tinted("FFFFF0"), 0.6f));
        // The 48 columns are two for each of the 24 folds, so the cosine is 1 and -1 by turns;
        // with 24 columns it would be 1 everywhere and the folds would vanish.
        solid.sheet(3, 48, [&](float along, float across) { // from the rim to the stalk
            const float a = across * 2 * pi, out = std::lerp(1.0f, 0.12f, along);
            // The factor 4 * along * (1 - along) is 1 half way and 0 at both ends, so the folds
            // run out flat at the rim and at the stalk.
            const float fold = 0.03f * h * std::cos(24 * a) * along * (1 - along) * 4;
            return top + Vector3{std::sin(a) * r * out, -0.03f * h + 0.07f * h * along + fold, std::cos(a) * r * out};
        });
        // Works on the finished vertices, so it has to follow sheet(). One normal for all lets the
        // folds catch the same light from below, whatever their slope.
        for (size_t i = gills; i < solid.vertices.size(); i++) {
            solid.vertices[i].normal = {0, -1, 0};
            solid.vertices[i].color.a = 0.25f;
        }
        solid.paint("FFF8E0", "FFFFF4");
        for (int i = 0; i < 9; i++) {
            // Steps of 137.5 degrees, the golden angle, scatter the dots without rows. The range
            // of bow keeps them away from the rim and the crown, and the centre below uses the
            // dome's own formula, so each dot sits on its surface.
            const float bow = solid.between(0.25f, 1.2f), a = 137.5f * static_cast<float>(i);
            const size_t dot = solid.here();
            solid.ball(top + aside(a, r * std::cos(bow), 0.34f * h * std::sin(bow) - 0.03f * h),
                       Vector3{1, 0.6f, 1} * (r * solid.between(0.06f, 0.13f)), 8);
            solid.shade(dot, {1, 1, 1, 0.55f});
        }
        into.spots.push_back({{}, 0.5f * h});
    }

    // Puts 16 flat blades into leaves and three round stalks with heads into solid. All of them
    // begin 0.15 below the ground.
    void reeds() {
        const float h = high(1);
        const PieceColors colors = colorsOf(piece, "3E6A3E", "A8C45C");
        for (int i = 0; i < 16; i++) {
            const float way = leaves.between(0, 360), tall = h * leaves.between(0.55f, 1.05f);
            const Vector3 foot = aside(leaves.between(0, 360), leaves.between(0, 0.28f), -0.15f),
                          lean = aside(way, tall * leaves.between(0.08f, 0.4f)),
                          half = aside(way + 90, 0.022f + 0.012f * h);
            // The bend has 65% of the height but only 35% of the lean, so the blade rises steeply
            // at first and then droops outwards.
            const Vector3 bend = foot + lean * 0.35f + Vector3{0, tall * 0.65f, 0},
                          top = foot + lean + Vector3{0, tall, 0};
            // The whole blade shares one normal that points mostly up, so that its two triangles
            // are lit without an edge between them.
            const Vector3 normal = (Vector3::up() + lean).normalized();
            const Color middle = mixed(colors.dark, colors.light, 0.55f);
            leaves.triangle(foot - half, foot + half, bend, normal, colors.dark, middle);
            leaves.triangle(bend - half * 0.7f, bend + half * 0.7f, top, normal, middle, colors.light);
        }
        for (int i = 0; i < 3; i++) {
            const Vector3 foot = aside(solid.between(0, 360), solid.between(0.02f, 0.2f), -0.15f),
                          top = foot + Vector3{solid.around(0.1f), h * solid.between(0.85f, 1.15f), solid.around(0.1f)};
            solid.paint(colors.dark, colors.light);
            solid.tube({{0.012f, foot}, {0.01f, top}}, 5);
            solid.paint("5A3A26", "8E6040");
            solid.tube({{0.035f, top - Vector3{0, 0.16f, 0}}, {0.038f, top - Vector3{0, 0.03f, 0}}}, 7);
        }
    }

    void bridge() { // along x, bowed
        const float half = wide(3.6f) / 2, deep = high(1.2f) / 2;
        const PieceColors wood = colorsOf(piece, "6A4A32", "B68A5A");
        // A parabola: 0.1 at both ends and 0.16 * half more in the middle, about 0.39 for the
        // usual half of 1.8.
        auto bow = [&](float x) { return 0.16f * half * (1 - x * x / (half * half)) + 0.1f; };
        // This is the angle of the derivative of bow(), -0.32 * x / half, so the two formulas have
        // to change together. At the ends it is about 18 degrees.
        auto slope = [&](float x) { return std::atan(-0.32f * x / half) * 180 / pi; };
        // The usual 3.6 gives 13 planks, about 0.28 apart. Each is 0.23 wide, so narrow gaps stay
        // open between them.
        const int planks = static_cast<int>(2 * half / 0.26f);
        solid.paint(wood.dark, wood.light, 0.2f);
        for (int i = 0; i < planks; i++) {
            const float x = ((static_cast<float>(i) + 0.5f) / static_cast<float>(planks) * 2 - 1) * half;
            solid.box({x, bow(x), solid.around(0.03f)}, {0.115f, 0.035f, deep},
                      Quaternion::euler(0, solid.around(1.5f), slope(x)));
        }
        for (float z : {-deep * 0.92f, deep * 0.92f}) {
            std::vector<Ring> rail, beam;
            for (int i = 0; i <= 6; i++) {
                const float x = (static_cast<float>(i) / 3 - 1) * half;
                rail.push_back({0.04f, {x, bow(x) + 0.62f, z}});
                beam.push_back({0.075f, {x, bow(x) - 0.1f, z}});
                // Every second point gets a post, which makes four on each side. They reach from
                // below the beam to above the rail.
                if (i % 2 == 0) solid.tube({{0.055f, {x, bow(x) - 0.5f, z}}, {0.05f, {x, bow(x) + 0.74f, z}}}, 8);
            }
            solid.branch(rail, 7);
            solid.branch(beam, 7);
        }
    }

    void shelf() { // full of books
        const float w = wide(1.6f), h = high(2.6f);
        const PieceColors wood = colorsOf(piece, "4A3024", "8A5E3E");
        solid.paint(wood.dark, wood.light, 0.1f);
        for (float x : {-0.5f, 0.5f}) solid.box({x * w, h / 2, 0}, {0.05f, h / 2, 0.2f});
        solid.box({0, h / 2, 0.17f}, {w / 2, h / 2, 0.02f});
        solid.box({0, h, 0}, {w / 2 + 0.1f, 0.06f, 0.25f});
        // One board for each full 0.5 of height: 2.6 gives 5 boards, which then stand (2.6 - 0.1)
        // / 5 = 0.5 apart.
        const int boards = static_cast<int>(h / 0.5f);
        const char* const covers[] = {"9A3E3A", "3E5E8A", "C89A4A", "4E7A56", "7A4E86", "B8A684"};
        for (int i = 0; i < boards; i++) {
            const float y = 0.08f + static_cast<float>(i) * (h - 0.1f) / static_cast<float>(boards);
            solid.paint(wood.dark, wood.light, 0.1f);
            solid.box({0, y, 0}, {w / 2, 0.03f, 0.19f});
            // x has no fixed step, since each book moves it on by its own thickness and gap. A
            // book can begin up to 0.12 before the end; the thickest, 0.1, then still ends inside
            // the side wall.
            for (float x = -w / 2 + 0.09f; x < w / 2 - 0.12f;) {
                const float thick = solid.between(0.05f, 0.1f), tall = solid.between(0.24f, 0.36f);
                // The upper end 5.99 keeps the index within the six covers after the cast; 6 could
                // read past the end.
                const Color cover = tinted(covers[static_cast<size_t>(solid.between(0, 5.99f))]);
                solid.paint(dimmed(cover, 0.7f), cover);
                const bool leans = solid.between(0, 1) > 0.88f;
                solid.box({x + thick / 2, y + 0.03f + tall / 2, -0.02f}, {thick / 2, tall / 2, 0.13f},
                          Quaternion::euler(0, 0, leans ? 12 : 0));
                // A leaning book needs more room, 0.09. Of the upright ones, a few leave a gap of
                // 0.16 as if a book were missing, and the others almost touch.
                x += thick + (leans ? 0.09f : solid.between(0, 1) > 0.93f ? 0.16f : 0.006f);
            }
        }
        into.spots.push_back({{}, 1});
    }

    // ---- Water ----

    void water() { // a flat surface at its own height: width along x, height along z
        const float w = wide(20), deep = high(3);
        // An alpha of 0 means that the piece names no colour of its own; throne and turret use the
        // same test.
        const Color own = piece.light.a > 0 ? piece.light : tinted("3E7E86");
        into.water.paint(own, own);
        // Cells of about one metre, at least two each way: the usual 20 by 3 gets 20 columns and 3
        // rows.
        into.water.sheet(std::max(2, static_cast<int>(deep)), std::max(2, static_cast<int>(w)),
                         [&](float along, float across) {
                             return Vector3{(across - 0.5f) * w, 0, (along - 0.5f) * deep};
                         });
        for (auto& vertex : into.water.vertices) vertex.normal = Vector3::up();
    }

    void fountain() { // a round pool with a bowl on a pillar
        const float r = wide(3.4f) / 2;
        // Blocks are about 0.55 long whatever the size of the pool: the usual radius of 1.7 gives
        // 19, and a small pool still has 10, so that it looks round.
        const int blocks = std::max(10, static_cast<int>(2 * pi * r / 0.55f));
        for (int i = 0; i < blocks; i++) {
            const float way = 360.0f / static_cast<float>(blocks) * static_cast<float>(i);
            // Half of a block's share of the circle, and 4% more so that neighbours overlap
            // instead of showing gaps.
            const float half = pi * r / static_cast<float>(blocks) * 1.04f;
            block(aside(way, r, 0.14f), {half, 0.16f, 0.15f}, Quaternion::euler(0, way, 0), solid.between(0.8f, 0.95f));
            block(aside(way, r, 0.38f), {half * 1.06f, 0.09f, 0.23f}, Quaternion::euler(0, way, 0),
                  solid.between(0.95f, 1.1f));
        }
        const PieceColors stone = stoneOf(into.soil, piece);
        solid.paint(stone.dark, stone.light, 0.06f);
        const size_t from = solid.here();
        // One profile makes foot, pillar and bowl. After its widest ring, 0.78 at height 1.58, it
        // turns back down to 0.3 at 1.42, which forms the hollow of the bowl, and then rises again
        // as the spout.
        solid.tube({{0.42f, {0, 0, 0}},
                    {0.34f, {0, 0.35f, 0}},
                    {0.2f, {0, 0.5f, 0}},
                    {0.16f, {0, 0.9f, 0}},
                    {0.24f, {0, 1.15f, 0}},
                    {0.3f, {0, 1.22f, 0}},
                    {0.72f, {0, 1.46f, 0}},
                    {0.78f, {0, 1.58f, 0}},
                    {0.66f, {0, 1.57f, 0}},
                    {0.3f, {0, 1.42f, 0}},
                    {0.13f, {0, 1.45f, 0}},
                    {0.1f, {0, 1.9f, 0}},
                    {0.17f, {0, 2, 0}},
                    {0.02f, {0, 2.25f, 0}}},
                   20);
        solid.dent(from, 0.02f, 4);
        const Color own = tinted("4A8E9A");
        into.water.paint(own, own);
        // The pool's water lies at 0.3, below the wall's upper edge at 0.47, and the bowl's at
        // 1.52, inside the hollow made above. The local far is a radius and hides the mesh of the
        // same name.
        for (auto [radius, y] : {std::pair{r, 0.3f}, {0.7f, 1.52f}}) {
            const float far = radius, up = y;
            into.water.sheet(3, 20, [&](float along, float across) { return aside(across * 360, far * along, up); });
        }
        for (auto& vertex : into.water.vertices) vertex.normal = Vector3::up();
        into.spots.push_back({{}, 1.5f * r});
    }

    // ---- Stone ----

    // A knight who leans on his sword, on a pedestal.
    void statue() {
        const float h = high(3.6f);
        const size_t all = solid.here();
        const PieceColors stone = stoneOf(into.soil, piece);
        // The three blocks overlap in height, for example 0.2 to 0.8 for the middle one and 0.77
        // to 0.95 for the upper one, so no gap is seen between them.
        block({0, 0.12f, 0}, {0.78f, 0.14f, 0.7f}, {}, 0.86f);
        block({0, 0.5f, 0}, {0.62f, 0.3f, 0.55f}, {}, 0.95f);
        block({0, 0.86f, 0}, {0.72f, 0.09f, 0.64f}, {}, 1.05f);
        const size_t figure = solid.here();
        solid.paint(stone.dark, stone.light, 0.05f);
        solid.sheet(10, 32, [&](float along, float across) { // a long coat with folds
            // The folds fade with 1 - along, so the hem is deeply folded and the shoulders are
            // smooth.
            const float a = across * 2 * pi, y = 0.9f + 1.25f * along, fold = 0.07f * std::cos(9 * a) * (1 - along);
            // A radius of 0 in the first and last row closes the coat at the bottom and the top.
            // The smooth() term widens it again for the shoulders.
            const float r =
                along == 0 || along == 1 ? 0 : (0.47f - 0.2f * along + 0.16f * smooth(0.55f, 0.9f, along)) * (1 + fold);
            return Vector3{std::sin(a) * r, y, std::cos(a) * r * 0.78f};
        });
        solid.ball({0, 2.1f, 0}, {0.34f, 0.16f, 0.24f}, 14);
        for (float side : {-1.0f, 1.0f}) {
            solid.ball({side * 0.36f, 2.06f, 0}, {0.17f, 0.16f, 0.18f}, 12);
            solid.branch({{0.1f, {side * 0.38f, 2, 0}},
                          {0.1f, {side * 0.42f, 1.74f, -0.1f}},
                          {0.085f, {side * 0.26f, 1.62f, -0.3f}},
                          {0.07f, {side * 0.05f, 1.6f, -0.42f}}},
                         9);
        }
        solid.ball({0, 1.6f, -0.43f}, {0.11f, 0.08f, 0.09f}, 10);
        solid.ball({0, 2.45f, 0}, {0.31f, 0.34f, 0.31f}, 18, 2.3f); // the helmet
        solid.ball({0, 2.42f, -0.03f}, {0.33f, 0.05f, 0.31f}, 18, 2.3f);
        solid.ball({0, 2.36f, -0.3f}, {0.05f, 0.2f, 0.05f}, 8);
        solid.ball({0, 2.72f, 0.04f}, {0.05f, 0.2f, 0.3f}, 10);
        // The slits for the eyes are painted dark, so the colour of the stone has to be set again
        // before the sword.
        solid.paint(dimmed(stone.dark, 0.35f), dimmed(stone.dark, 0.45f));
        for (float side : {-1.0f, 1.0f}) solid.ball({side * 0.13f, 2.47f, -0.28f}, {0.09f, 0.035f, 0.04f}, 8);
        solid.paint(stone.dark, stone.light, 0.05f);
        solid.box({0, 1.26f, -0.46f}, {0.055f, 0.36f, 0.02f}); // the sword
        solid.box({0, 1.54f, -0.46f}, {0.22f, 0.035f, 0.04f});
        solid.tube({{0.03f, {0, 1.54f, -0.46f}}, {0.03f, {0, 1.8f, -0.46f}}}, 7);
        solid.ball({0, 1.82f, -0.46f}, {0.055f, 0.055f, 0.055f}, 8);
        solid.dent(figure, 0.03f, 3.5f);
        solid.grow(all, tinted("6E7E4E"), 0.3f);
        // All measures above are for a statue of about 2.9, and this scales it with its pedestal
        // to h. It comes last, so that the dents grow with it, and the spot after it already uses
        // the real height.
        solid.lay(all, {}, {}, Vector3::one() * (h / 2.9f));
        into.spots.push_back({{}, 0.5f * h});
    }

    // The head of a colossus, sunk to its chin.
    void face() {
        const float h = high(2.8f);
        const size_t all = solid.here();
        const PieceColors stone = stoneOf(into.soil, piece);
        solid.paint(stone.dark, stone.light, 0.06f);
        // The head is modelled for a height of about 1 and scaled by h at the end, so the numbers
        // here are shares of the height.
        solid.ball({0, 0.5f, 0}, {0.42f, 0.56f, 0.42f}, 26, 2.5f);
        solid.ball({0, 0.64f, -0.37f}, {0.34f, 0.055f, 0.1f}, 16, 2.6f); // brows
        solid.branch({{0.035f, {0, 0.66f, -0.4f}},
                      {0.05f, {0, 0.54f, -0.46f}},
                      {0.085f, {0, 0.41f, -0.48f}},
                      {0.01f, {0, 0.36f, -0.42f}}},
                     10);
        for (float side : {-1.0f, 1.0f}) {
            solid.ball({side * 0.18f, 0.53f, -0.37f}, {0.095f, 0.055f, 0.06f}, 12); // lids
            solid.ball({side * 0.43f, 0.5f, 0}, {0.06f, 0.15f, 0.09f}, 10);         // ears
        }
        solid.ball({0, 0.265f, -0.39f}, {0.13f, 0.028f, 0.05f}, 12);
        solid.ball({0, 0.215f, -0.385f}, {0.1f, 0.03f, 0.05f}, 12);
        solid.ball({0, 0.08f, -0.33f}, {0.13f, 0.09f, 0.1f}, 12);
        solid.paint(dimmed(stone.dark, 0.4f), dimmed(stone.dark, 0.5f));
        // The dark line of the mouth reaches to z = -0.45, just in front of the lips at -0.44;
        // otherwise they would cover it. The eyes in the next line stand 0.01 out from the lids in
        // the same way.
        solid.ball({0, 0.242f, -0.405f}, {0.12f, 0.008f, 0.045f}, 12);
        for (float side : {-1.0f, 1.0f}) solid.ball({side * 0.18f, 0.512f, -0.405f}, {0.085f, 0.009f, 0.035f}, 10);
        for (int i = 0; i < 14; i++) { // some blocks of the crown have fallen
            const float way = 360.0f / 14 * static_cast<float>(i);
            // Leaves out 3 of the 14 places, so 11 blocks remain, and 6 of them carry a second one
            // on top. Skipping before both calls keeps an upper block from floating over a gap.
            if (i == 4 || i == 5 || i == 9) continue;
            hewn(solid, stone, aside(way, 0.41f, 0.84f), {0.1f, 0.07f, 0.05f}, Quaternion::euler(0, way, 0), 1.05f);
            if (i % 2 == 0)
                hewn(solid, stone, aside(way, 0.41f, 0.96f), {0.05f, 0.08f, 0.04f}, Quaternion::euler(0, way, 0), 1.1f);
        }
        solid.dent(all, 0.02f, 6);
        solid.grow(all, tinted("6E7E4E"), 0.28f);
        solid.lay(all, {}, {}, Vector3::one() * h);
        into.spots.push_back({{}, 0.7f * h});
    }

    void steps() { // rising away
        const float w = wide(4), h = high(1);
        // Steps are about 0.2 high and the rise is then fitted to the height: 0.75 gives 4 steps
        // of 0.1875. At least one step avoids a division by zero.
        const int count = std::max(1, static_cast<int>(std::lround(h / 0.2f)));
        const float rise = h / static_cast<float>(count);
        const PieceColors stone = stoneOf(into.soil, piece);
        for (int i = 0; i < count; i++) {
            const float top = rise * static_cast<float>(i + 1), z = 0.38f * static_cast<float>(i) + 0.19f;
            solid.paint(dimmed(stone.dark, 0.8f), mixed(stone.dark, stone.light, 0.6f), 0.12f);
            // The box reaches from 0.1 below the ground to 0.1 below the top. The tread fills the
            // rest and overlaps it by 0.01.
            solid.box({0, top / 2 - 0.1f, z}, {w / 2 - 0.04f, top / 2, 0.18f});
            for (float x = -w / 2; x < w / 2 - 0.05f;) { // the treads jut out a little
                float length = std::min(solid.between(0.7f, 1.2f), w / 2 - x);
                // Prevents a sliver at the end of a row: with 1.5 left and a draw of 1.2, only 0.3
                // would remain, so this stone takes all 1.5 and the loop ends.
                if (w / 2 - x - length < 0.4f) length = w / 2 - x;
                solid.paint(stone.dark, dimmed(stone.light, solid.between(0.9f, 1.08f)), 0.06f);
                solid.ball({x + length / 2, top - 0.05f, z - 0.03f}, {length / 2, 0.06f, 0.23f}, 8, 12);
                x += length;
            }
        }
        // Three spots at the foot, the middle and the end of the flight: for 5 steps at z 0, 0.95
        // and 1.9.
        for (int i = 0; i < 3; i++) into.spots.push_back({{0, 0, 0.38f * static_cast<float>(count * i) / 2}, 0.6f * w});
    }

    void spikes() { // grown from the ground, or turned over from the ceiling
        const PieceColors stone = stoneOf(into.soil, piece);
        const float h = high(1.8f);
        const size_t from = solid.here();
        solid.paint(dimmed(stone.dark, 0.9f), stone.light, 0.08f);
        for (int i = 0; i < 5; i++) {
            // The first spike has the full height and stands in the middle; the other four are
            // shorter and stand around it. The radius grows with the height but keeps at least
            // 0.1.
            const float tall = i ? h * solid.between(0.3f, 0.65f) : h, r = 0.12f * tall + 0.1f;
            const Vector3 foot = i ? aside(72.0f * static_cast<float>(i) + solid.around(20), 0.42f, 0) : Vector3();
            const Vector3 lean{solid.around(0.08f), 0, solid.around(0.08f)};
            // The centres take 0, 0.5, 0.8 and 1 of the lean, so the spike bends as it rises. Its
            // lowest ring is sunk 0.25 into the ground.
            solid.tube({{r * 1.5f, foot - Vector3{0, 0.25f, 0}},
                        {r * 1.1f, foot + Vector3{0, 0.12f * tall, 0}},
                        {r * 0.75f, foot + lean * 0.5f + Vector3{0, 0.42f * tall, 0}},
                        {r * 0.42f, foot + lean * 0.8f + Vector3{0, 0.74f * tall, 0}},
                        {0.01f, foot + lean + Vector3{0, tall, 0}}},
                       8, true);
        }
        solid.dent(from, 0.12f, 2.7f);
        into.spots.push_back({{}, 1});
    }

    // ---- Of castles ----

    void throne() {
        const PieceColors gold{tinted("9A6A2A"), tinted("F4CE72")};
        const Color cloth = piece.light.a > 0 ? piece.light : tinted("A8304A");
        solid.paint("3E2A2E", "7E5648", 0.06f);
        solid.box({0, 0.35f, 0}, {0.55f, 0.35f, 0.45f});
        solid.box({0, 1.45f, 0.4f}, {0.55f, 1.2f, 0.09f});
        solid.paint(gold.dark, gold.light);
        for (float side : {-1.0f, 1.0f}) {
            solid.tube({{0.08f, {side * 0.6f, 0, 0.4f}}, {0.07f, {side * 0.6f, 2.75f, 0.4f}}}, 10);
            solid.ball({side * 0.6f, 2.88f, 0.4f}, {0.12f, 0.15f, 0.12f}, 12);
            solid.tube({{0.07f, {side * 0.58f, 0, -0.42f}}, {0.06f, {side * 0.58f, 1.02f, -0.42f}}}, 10);
            solid.ball({side * 0.58f, 1.1f, -0.42f}, {0.1f, 0.1f, 0.1f}, 12);
            solid.box({side * 0.58f, 1, 0}, {0.075f, 0.05f, 0.45f});
            // The two slanted bars form a gable: each spans about 0.3 to both sides of its middle
            // at 0.3, so they meet at x = 0 below the ornament and end at the posts.
            solid.box({side * 0.3f, 2.86f, 0.4f}, {0.36f, 0.06f, 0.07f}, Quaternion::euler(0, 0, side * -32));
        }
        solid.ball({0, 3.18f, 0.38f}, {0.2f, 0.2f, 0.1f}, 14);
        const size_t gem = solid.here();
        solid.paint(cloth, cloth);
        solid.ball({0, 3.18f, 0.3f}, {0.1f, 0.1f, 0.06f}, 10);
        // Applies only to what was added since gem, so the gold around the stone keeps its own
        // shade.
        solid.shade(gem, {1, 1, 1, 0.4f});
        solid.paint(dimmed(cloth, 0.6f), cloth);
        solid.ball({0, 0.75f, -0.02f}, {0.48f, 0.11f, 0.42f}, 14, 5);
        solid.ball({0, 1.7f, 0.3f}, {0.42f, 0.85f, 0.07f}, 14, 5);
        into.spots.push_back({{}, 1.3f});
    }

    // A tall one with a pointed arch, lit from outside. It begins at the piece's own height.
    void window() {
        const float half = wide(1.2f) / 2, h = high(3);
        const PieceColors glass = colorsOf(piece, "3E62A8", "A8D4F0");
        // Below this height the sides are upright: with the usual sizes it is 3 - 1.5 * 0.6 = 2.1.
        const float straight = h - 1.5f * half;
        auto reach = [&](float y) { // half of the width there
            // up is 0 along the upright sides and 1 at the tip, so the width follows a quarter of
            // an ellipse: at y 2.55 it is 0.5, and reach is 0.6 * 0.87 = 0.52.
            const float up = std::clamp((y - straight) / (h - straight), 0.0f, 1.0f);
            return half * std::sqrt(1 - up * up);
        };
        const size_t pane = leaves.here(); // seen from both sides
        const Color tints[] = {glass.light,      mixed(glass.dark, glass.light, 0.5f),       glass.dark,
                               tinted("E8B45A"), mixed(glass.light, tinted("FFFFFF"), 0.5f), tinted("C8506A")};
        const int rows = static_cast<int>(h / 0.3f);
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < 4; column++) {
                const float low = h * static_cast<float>(row) / static_cast<float>(rows),
                            top = h * static_cast<float>(row + 1) / static_cast<float>(rows);
                auto corner = [&](float y, int side) {
                    // column + side runs from 0 to 4 and becomes -1 to 1, so the columns narrow
                    // together with the arch. Stopping 0.001 below h keeps some width at the tip,
                    // where the triangles would otherwise shrink to a line.
                    return Vector3{(static_cast<float>(column + side) / 2 - 1) * reach(std::min(y, h - 0.001f)), y, 0};
                };
                // Places the accent colours, which are the last three tints: in the outer columns
                // in rows 0, 3, 6 and so on, in the two middle ones in rows 2, 5, 8. The other
                // panes take one of the first three.
                const bool figure = (row + (column == 1 || column == 2 ? 1 : 0)) % 3 == 0;
                const Color tint = figure ? tints[3 + static_cast<size_t>(solid.between(0, 2.99f))]
                                          : tints[static_cast<size_t>(solid.between(0, 2.99f))];
                const Color lower = dimmed(tint, 0.82f + 0.3f * low / h);
                leaves.triangle(corner(low, 0), corner(top, 0), corner(top, 1), {0, 0, -1}, lower, lower);
                leaves.triangle(corner(low, 0), corner(top, 1), corner(low, 1), {0, 0, -1}, lower, lower);
            }
        leaves.shade(pane, glowing);
        solid.paint("2A2630", "4E4858");
        for (int column = -1; column <= 1; column++)
            solid.tube({{0.022f, {static_cast<float>(column) * half / 2, 0, -0.02f}},
                        {0.022f,
                         {static_cast<float>(column) * half / 2, column ? 0.93f * h - 0.3f * half : h, -0.02f}}},
                       5);
        for (int row = 1; row < rows; row++) {
            const float y = h * static_cast<float>(row) / static_cast<float>(rows);
            solid.branch({{0.018f, {-reach(y), y, -0.02f}}, {0.018f, {reach(y), y, -0.02f}}}, 5);
        }
        for (float side : {-1.0f, 1.0f}) {
            // Each stone is 0.41 high and they stand 0.4 apart, so they overlap slightly.
            for (float y = 0.2f; y < straight; y += 0.4f)
                block({side * (half + 0.1f), y, -0.05f}, {0.16f, 0.205f, 0.2f}, {}, solid.between(0.95f, 1.1f));
            for (int i = 0; i < 4; i++) {
                const float y = std::lerp(straight, h, (static_cast<float>(i) + 0.5f) / 4);
                // The slant comes from how much the half width shrinks over 0.3 of height. With
                // the usual sizes the last of the four stones, at about y 2.89, is turned by about
                // 55 degrees, so that it follows the curve.
                const float slant = std::atan2(reach(y - 0.15f) - reach(std::min(y + 0.15f, h)), 0.3f) * 180 / pi;
                block({side * (reach(y) + 0.1f), y + 0.06f, -0.05f}, {0.15f, 0.21f, 0.2f},
                      Quaternion::euler(0, 0, side * slant), solid.between(0.95f, 1.1f));
            }
        }
        block({0, h + 0.12f, -0.06f}, {0.18f, 0.2f, 0.22f}, {}, 1.1f);
        block({0, -0.1f, -0.1f}, {half + 0.3f, 0.1f, 0.28f}, {}, 1.1f);
    }

    void candles() { // a stand of iron with five of them
        const float h = high(1.7f);
        solid.paint("2E2A34", "6A6270");
        solid.tube({{0.24f, {0, 0, 0}}, {0.2f, {0, 0.05f, 0}}, {0.04f, {0, 0.12f, 0}}, {0.03f, {0, h, 0}}}, 10);
        for (int i = 0; i < 5; i++) {
            // The middle candle is highest, and the outer ones are lower by 0.06 for each place: y
            // is h + 0.1, h + 0.04 and h - 0.02.
            const float x = (static_cast<float>(i) - 2) * 0.2f, y = h + 0.1f - 0.06f * std::abs(x) * 5;
            // Has to be set again for each candle, because the wax and the flame below change the
            // paint.
            solid.paint("2E2A34", "6A6270");
            if (i != 2)
                solid.branch({{0.018f, {0, h - 0.25f, 0}}, {0.018f, {x * 0.8f, h - 0.2f, 0}}, {0.018f, {x, y, 0}}}, 6);
            solid.tube({{0.02f, {x, y - 0.02f, 0}}, {0.07f, {x, y + 0.02f, 0}}}, 8);
            const float tall = solid.between(0.14f, 0.26f);
            const size_t wax = solid.here();
            solid.paint("D8C49A", "FFF2D0");
            solid.tube({{0.038f, {x, y, 0}}, {0.034f, {x, y + tall, 0}}}, 8);
            solid.shade(wax, {1, 1, 1, 0.6f});
            const size_t flame = solid.here();
            solid.paint("FFC04A", "FFF6C8");
            solid.tube({{0.012f, {x, y + tall + 0.01f, 0}},
                        {0.03f, {x, y + tall + 0.05f, 0}},
                        {0.004f, {x, y + tall + 0.14f, 0}}},
                       7);
            solid.shade(flame, glowing);
        }
        into.spots.push_back({{}, 0.5f});
    }

    // A distant tower with a pointed roof and lit windows; "light" is the colour of the roof.
    void turret() {
        const float r = wide(2.4f) / 2, h = high(7);
        const Color roof = piece.light.a > 0 ? piece.light : tinted("4E6EA0"),
                    wall = piece.dark.a > 0 ? piece.dark : tinted("B4A8A4");
        far.paint(dimmed(wall, 0.62f), wall, 0.06f);
        // Begins 2 below its own height, so that the foot stays covered where the ground lies
        // lower. The wider rings at the top carry the battlements.
        far.tube({{r * 1.12f, {0, -2, 0}},
                  {r * 1.05f, {0, 0.2f * h, 0}},
                  {r, {0, 0.92f * h, 0}},
                  {r * 1.2f, {0, 0.95f * h, 0}},
                  {r * 1.2f, {0, h, 0}}},
                 18);
        // Twelve blocks, one every 30 degrees. Each takes 0.32 r of the 0.59 r between two
        // middles, so the gaps are nearly as wide as the blocks.
        for (int i = 0; i < 12; i++)
            far.box(aside(30.0f * static_cast<float>(i), r * 1.12f, h + 0.14f), {0.16f * r, 0.16f, 0.1f * r},
                    Quaternion::euler(0, 30.0f * static_cast<float>(i), 0));
        far.paint(dimmed(roof, 0.6f), roof, 0.05f);
        // The height of the piece ends at the battlements. The roof adds 3 r and the pole 0.7 r
        // more, so the usual tower of 7 reaches about 11.4.
        far.tube({{r * 1.12f, {0, h + 0.1f, 0}}, {r * 0.5f, {0, h + 1.3f * r, 0}}, {0.02f, {0, h + 3 * r, 0}}}, 18);
        far.paint("8A6A3A", "F0CC74");
        far.tube({{0.04f, {0, h + 2.9f * r, 0}}, {0.03f, {0, h + 3.7f * r, 0}}}, 5);
        far.paint(dimmed(roof, 0.8f), roof);
        far.sheet(2, 5, [&](float along, float across) {
            // The flag hangs on the upper part of the pole and narrows from 0.4 r there to 0.16 r
            // at its free end; the sine gives it a wave.
            return Vector3{0.9f * r * across,
                           h + 3.25f * r + 0.4f * r * along * (1 - 0.6f * across) + 0.06f * std::sin(6 * across), 0};
        });
        const size_t lit = far.here();
        far.paint("FFC868", "FFE8A0");
        // Each pair is an angle and a share of the height. A box makes the window, and a flat ball
        // in its upper edge gives it a round head.
        for (auto [way, y] : {std::pair{172.0f, 0.72f}, {196.0f, 0.5f}, {160.0f, 0.3f}}) {
            const Quaternion turn = Quaternion::euler(0, way, 0);
            far.box(aside(way, r, y * h), {0.11f * r, 0.2f * r, 0.05f}, turn);
            far.ball(aside(way, r, y * h + 0.2f * r), {0.11f * r, 0.12f * r, 0.05f}, 12, 2, turn);
        }
        far.shade(lit, {1, 1, 1, 0.3f});
    }

    void laundry() { // a line between two posts, along x
        const float half = wide(4) / 2, h = high(2.1f);
        solid.paint("5A3C28", "9A7048", 0.1f);
        for (float side : {-1.0f, 1.0f}) {
            solid.tube({{0.05f, {side * half, -0.1f, 0}}, {0.04f, {side * half, h + 0.1f, 0}}}, 8);
            solid.branch({{0.03f, {side * half, h, -0.25f}}, {0.03f, {side * half, h, 0.25f}}}, 6);
        }
        // Hangs 0.22 lower in the middle than at the posts. The rope and the cloths both use it,
        // so the cloths stay on the rope.
        auto line = [&](float x) { return h - 0.22f * (1 - x * x / (half * half)); };
        solid.paint("C8B48A", "E0D0A8");
        std::vector<Ring> rope;
        for (int i = 0; i <= 10; i++) {
            const float x = (static_cast<float>(i) / 5 - 1) * half;
            rope.push_back({0.012f, {x, line(x), 0}});
        }
        solid.branch(rope, 5);
        const char* const cloths[] = {"F4EEE0", "C8505A", "F0D8A0", "6E9ABE", "F4EEE0", "8ABE8E", "E8A0A8"};
        float x = -half + 0.25f;
        for (size_t i = 0; x < half - 0.5f; i++) {
            const float w = solid.between(0.4f, 0.75f), tall = solid.between(0.5f, 1.05f), start = solid.between(0, 6);
            const Color cloth = tinted(cloths[i % std::size(cloths)]);
            leaves.paint(dimmed(cloth, 0.8f), cloth);
            leaves.sheet(5, 8, [&](float along, float across) { // from its hem up
                // down is 0 at the rope and 1 at the hem. Each term that moves the cloth contains
                // it, so the upper edge stays on the rope while the hem sways.
                const float down = 1 - along, at = x + w * across;
                return Vector3{at + 0.05f * down * std::sin(start), line(at) - tall * down,
                               0.07f * down * std::sin(9 * across + start + 2 * down) + 0.12f * down * down};
            });
            x += w + 0.1f;
        }
    }

    // ---- Of drains ----

    void pipe() { // of iron, along x; its axis at half its height
        const float half = wide(4) / 2, r = high(0.8f) / 2;
        const PieceColors iron = colorsOf(piece, "4E3A36", "B07A56");
        solid.paint(iron.dark, iron.light, 0.12f);
        solid.branch({{r, {-half, r, 0}}, {r, {0, r, 0}}, {r, {half, r, 0}}}, 18);
        // One flange for about each 0.8 of half the length: the usual half of 2 gives 3, at x
        // -1.94, 0 and 1.94. The minimum of 2 keeps the division below from being one by zero.
        const int flanges = std::max(2, static_cast<int>(half / 0.8f) + 1);
        for (int i = 0; i < flanges; i++) {
            const float x =
                std::lerp(-half + 0.06f, half - 0.06f, static_cast<float>(i) / static_cast<float>(flanges - 1));
            solid.paint(dimmed(iron.dark, 0.9f), dimmed(iron.light, 1.1f), 0.1f);
            // The radius jumps from r to 1.2 r within 0.005, which gives the flange nearly upright
            // sides.
            solid.branch({{r, {x - 0.07f, r, 0}},
                          {r * 1.2f, {x - 0.065f, r, 0}},
                          {r * 1.2f, {x + 0.065f, r, 0}},
                          {r, {x + 0.07f, r, 0}}},
                         18);
            for (int k = 0; k < 10; k++) {
                const float a = 36.0f * static_cast<float>(k) * pi / 180;
                // The bolts sit at 1.1 r, half way between the pipe and the flange's rim, and only
                // on the side towards -x.
                solid.ball({x - 0.08f, r + std::cos(a) * r * 1.1f, std::sin(a) * r * 1.1f}, Vector3::one() * 0.035f, 6);
            }
        }
        solid.paint("14121C", "1C1A26");
        // The dark discs make the ends look hollow. They are 0.88 r wide, so a rim of iron stays
        // visible, and stand 0.005 out so that they don't share a plane with the pipe's end.
        for (float end : {-1.0f, 1.0f})
            solid.branch({{r * 0.88f, {end * (half + 0.005f), r, 0}}, {0.001f, {end * (half + 0.006f), r, 0}}}, 16);
        into.spots.push_back({{}, 1.2f});
    }

    void drain() { // a round outlet in a wall, around the piece itself
        const float r = wide(1.6f) / 2;
        leaves.paint("0C0E14", "161A22"); // seen from both sides
        leaves.sheet(1, 20, [&](float along, float across) {
            return Vector3{std::sin(across * 2 * pi) * r * along, std::cos(across * 2 * pi) * r * along, 0.02f};
        });
        for (int i = 0; i < 14; i++) {
            const float way = 360.0f / 14 * static_cast<float>(i), a = way * pi / 180;
            // The blocks stand upright around the opening. way starts at the top and runs towards
            // +x, hence the turn by -way; 1.12 makes neighbours overlap.
            block({std::sin(a) * r * 1.08f, std::cos(a) * r * 1.08f, -0.08f}, {pi * r / 14 * 1.12f, 0.15f, 0.24f},
                  Quaternion::euler(0, 0, -way), solid.between(0.9f, 1.1f));
        }
        solid.paint("2A2A32", "5E5A60");
        for (int i = -2; i <= 2; i++) {
            // The bars are cut to the circle: those at 0.72 r reach 0.69 r up and down. No x
            // exceeds r, so the root stays real.
            const float x = static_cast<float>(i) * r * 0.36f, reach = std::sqrt(r * r - x * x);
            solid.tube({{0.035f, {x, -reach, -0.1f}}, {0.035f, {x, reach, -0.1f}}}, 6);
        }
        // Here a height of 0 means that no water runs out, so high() with its usual size isn't
        // used.
        if (piece.height <= 0) return;
        const size_t from = into.water.here();
        into.water.paint("F4FFFA", "7ABAA8"); // what runs out falls so far
        into.water.sheet(8, 22, [&](float along, float across) { // from below
            const float down = 1 - along, x = (across * 2 - 1) * r * (0.42f + 0.12f * down);
            // Half way down the sheet the water has fallen only a quarter of the height but is
            // already 0.28 of the 0.4 out, so it shoots forward first and then drops.
            return Vector3{x, -0.78f * r - piece.height * down * down, -0.15f - 0.4f * std::sqrt(down)};
        });
        // Begins at from, since the mesh may already hold the water of other pieces.
        for (size_t i = from; i < into.water.vertices.size(); i++) {
            auto& vertex = into.water.vertices[i];
            // x counts eleven times as much as the height, so the brightness changes quickly
            // across and slowly downwards, which draws streaks along the fall.
            vertex.color = dimmed(vertex.color, 0.55f + 0.9f * noise(11 * vertex.place.x + 3, vertex.place.y));
        }
    }

    void build() {
        using Kind = PlacePiece::Kind;
        switch (piece.kind) {
            case Kind::GreatTree: return greatTree();
            case Kind::Trunk: return trunk();
            case Kind::Fungus: return fungus();
            case Kind::Reeds: return reeds();
            case Kind::Bridge: return bridge();
            case Kind::Water: return water();
            case Kind::Fountain: return fountain();
            case Kind::Statue: return statue();
            case Kind::Face: return face();
            case Kind::Steps: return steps();
            case Kind::Throne: return throne();
            case Kind::Window: return window();
            case Kind::Candles: return candles();
            case Kind::Shelf: return shelf();
            case Kind::Turret: return turret();
            case Kind::Laundry: return laundry();
            case Kind::Pipe: return pipe();
            case Kind::Drain: return drain();
            case Kind::Spikes: return spikes();
            // Kinds without a method here go on to buildSight(), so a new landmark needs its own
            // case above.
            default: return buildSight(into, piece);
        }
    }
};

} // namespace

void buildLandmark(PlaceMeshes& into, const PlacePiece& piece) { Landmark{into, piece}.build(); }

} // namespace game

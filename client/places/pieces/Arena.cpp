/*
 * Builds the grandstand of an arena as an arc around 0,0,0: a stone wall with cloths, rising tiers
 * with spectators, and an arcade with flags behind them. around() maps a share from 0 to 1 to an
 * angle of the arc and aside() maps that to a position, so wall, tiers and arcade line up at their
 * different radii. Cloths go to `leaves`; tiers, people and arcade go to `far`, whose colours are
 * set again before each change of material.
 */
#include <cmath>

#include "client/places/PieceBuilder.h"

namespace game {
namespace {

struct Arena : PieceBuilder {
    // The tiers of an arena, full of people. `width` is the distance from 0,0,0 to its wall, `height` the number of
    // tiers.
    void stand() {
        const Color low = dark("8A6A50"), high = light("E8CFA4");
        const float wall = 1.5f, deep = 0.8f, step = 0.52f;
        const int tiers = static_cast<int>(height);
        // Degrees; 0 is opposite the camera. The right side is longer, since the camera looks there first.
        constexpr float left = -105, right = 130;
        auto around = [](float share) { return std::lerp(left, right, share); };
        // With the usual width of 8, the arc is 32.8 metres long, which gives 31 blocks per row.
        const float length = width * (right - left) / 180 * pi; // metres of wall
        const int blocks = static_cast<int>(length / 1.04f);
        for (int row = 0; row < 3; row++)
            for (int i = 0; i < blocks; i++) {
                // The middle row is shifted by half a block, so that its joints don't lie above
                // those of the row below.
                const float angle = around((static_cast<float>(i) + (row % 2 ? 0.5f : 0)) / static_cast<float>(blocks));
                hewn(aside(angle, width, 0.22f + 0.44f * static_cast<float>(row)), {0.54f, 0.23f, 0.2f},
                     Quaternion::euler(0, angle, 0), low, dimmed(high, 0.92f));
            }
        for (int i = 0; i < blocks / 2; i++) { // flat stones on top of the wall
            const float angle = around((static_cast<float>(i) + 0.5f) / static_cast<float>(blocks / 2));
            hewn(aside(angle, width, wall - 0.08f), {1.07f, 0.11f, 0.3f}, Quaternion::euler(0, angle, 0),
                 mixed(low, high, 0.5f), mixed(high, tinted("FFFFFF"), 0.25f));
        }
        for (int i = 0; i < 10; i++) { // cloths hang over the wall
            if (i == 4 || i == 5) continue; // no cloth hangs over the gate
            const Color cloth = i < 5 ? tinted("3668B8") : tinted("C8423A");
            // Cloths hang 18 degrees apart; without 4 and 5, the nearest ones are centred at -27
            // and 27 degrees.
            const float middle = (static_cast<float>(i) - 4.5f) * 18;
            leaves.paint(dimmed(cloth, 0.72f), cloth);
            leaves.sheet(4, 6, [&](float along, float across) {
                // The lower edge is 0.42 high in the middle and 0.64 at the sides, so the cloth
                // ends in a point. The folds fade out towards the top, where it lies on the wall.
                const float point = 0.22f * std::abs(across * 2 - 1);
                return aside(middle + (across - 0.5f) * 7.5f,
                             width - 0.27f - 0.03f * std::sin(17 * across) * (1 - along),
                             std::lerp(0.42f + point, wall + 0.05f, along));
            });
        }
        auto lathe = [&](const std::vector<Vector2>& outline) { // adds a ring with this profile; x: radius, y: height
            far.sheet(
                static_cast<int>(outline.size()) - 1, 44,
                [&](float along, float across) {
                    // The sheet has one row per point of the outline, so rounding finds the point
                    // itself and the corners of the profile stay sharp.
                    const auto at = static_cast<size_t>(std::lround(along * static_cast<float>(outline.size() - 1)));
                    return aside(around(across), outline[at].x, outline[at].y);
                },
                true);
        };
        const char* const clothes[] = {"C8473C", "3E6EB0", "E0B040", "5E9A54", "8A5AA8", "E8DCC8", "C8783C"};
        const char* const skins[] = {"F2C8A0", "D8A078", "8A5A40", "F6D8B8"};
        const char* const hairs[] = {"4A2E20", "8A5A30", "E0B860", "2A2028", "B0543A"};
        for (int i = 0; i < tiers; i++) {
            const float out = width + 0.25f + deep * static_cast<float>(i),
                        y = wall - 0.35f + step * static_cast<float>(i);
            far.paint(mixed(low, tinted("40303C"), 0.35f), mixed(low, high, 0.55f), 0.08f);
            lathe({{out, y}, {out + deep, y}, {out + deep, y + step}});
            // length / width is the arc in radians, so tiers further out get more seats. The first
            // one has 42 at a width of 8.
            const int seats = static_cast<int>(length / width * out / 0.8f);
            for (int k = 0; k < seats; k++) {
                if (far.random.unit() < 0.14f) continue;
                const float angle =
                    around((static_cast<float>(k) + far.between(0.2f, 0.8f)) / static_cast<float>(seats));
                const Vector3 seat = aside(angle, out + 0.45f, y);
                const float tall = far.between(0.42f, 0.56f);
                // Subtracting 0.01 keeps the index below the size: with 7 colours, at most 6.99
                // becomes 6.
                auto any = [&](auto& colors) {
                    return tinted(
                        colors[static_cast<size_t>(far.between(0, static_cast<float>(std::size(colors)) - 0.01f))]);
                };
                const Color cloth = any(clothes), skin = any(skins), hair = any(hairs);
                far.paint(dimmed(cloth, 0.55f), cloth);
                far.tube(
                    {{0.19f, seat}, {0.2f, seat + Vector3{0, tall * 0.7f, 0}}, {0.08f, seat + Vector3{0, tall, 0}}}, 5);
                const Vector3 head = seat + Vector3{0, tall + 0.1f, 0};
                // The colour runs from the chin to the crown, so one ball shows both face and
                // hair.
                far.paint(skin, hair);
                far.ball(head, {0.15f, 0.17f, 0.15f}, 6);
                if (far.random.unit() < 0.22f) { // this spectator cheers with both arms up
                    far.paint(cloth, skin);
                    for (float arm : {-1.0f, 1.0f}) {
                        // 90 degrees further points along the tier; the negative distance gives
                        // the other arm.
                        const Vector3 to = aside(angle + 90, 0.22f * arm);
                        far.tube({{0.045f, seat + to * 0.7f + Vector3{0, tall * 0.8f, 0}},
                                  {0.04f, seat + to * 1.3f + Vector3{0, tall + 0.38f, 0}}},
                                 3);
                    }
                }
            }
        }
        // An arcade with flags around the top.
        const float out = width + 0.5f + deep * static_cast<float>(tiers),
                    y = wall - 0.35f + step * static_cast<float>(tiers);
        far.paint(low, high, 0.06f);
        lathe({{out - 0.3f, y - 0.5f}, {out - 0.3f, y + 0.25f}, {out + 0.6f, y + 0.25f}});
        lathe({{out + 0.5f, y + 2.0f},
               {out - 0.25f, y + 2.0f},
               {out - 0.3f, y + 2.1f},
               {out - 0.3f, y + 2.5f},
               {out + 0.5f, y + 2.5f}});
        const int posts = static_cast<int>(length / width * out / 1.5f);
        // Includes both ends: at the usual size there are 34 gaps and 35 posts, and every third
        // post carries a flag.
        for (int i = 0; i <= posts; i++) {
            const float angle = around(static_cast<float>(i) / static_cast<float>(posts));
            // The flagpole below changes the colours, so each post has to set them again.
            far.paint(low, high, 0.06f);
            far.tube({{0.26f, aside(angle, out, y + 0.2f)},
                      {0.2f, aside(angle, out, y + 0.4f)},
                      {0.18f, aside(angle, out, y + 1.8f)},
                      {0.28f, aside(angle, out, y + 2.05f)}},
                     6);
            if (i % 3) continue;
            const Color cloth = (i / 3) % 2 ? tinted("C8423A") : tinted("3668B8");
            far.paint("5A3C28", "8A6242");
            far.tube({{0.05f, aside(angle, out, y + 2.4f)}, {0.035f, aside(angle, out, y + 4.3f)}}, 5);
            pennant(aside(angle, out, y + 3.9f), 1.3f, 0.75f, cloth);
        }
    }
};

// The numbers are the usual height and width, here 5 tiers and 8 metres to the wall.
const PieceKinds kinds{
    {"Stand", &Arena::stand, 5, 8},
};

} // namespace
} // namespace game

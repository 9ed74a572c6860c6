#include <gtest/gtest.h>

#include "client/battle_ui/FaceRows.h"

namespace game {
namespace {

const FaceRoom room{.size = {80, 100}, .free = {0, 110, 1280, 600}, .taken = {{1190, 630, 90, 90}}};

FaceOwner standingAt(float x, float feet) { return {.head = {x, feet + 130}, .body = {x - 30, feet, 60, 120}}; }

bool cross(Vector2 a, Vector2 b, Vector2 c, Vector2 d) {
    const auto side = [](Vector2 p, Vector2 q, Vector2 r) {
        return (q.x - p.x) * (r.y - p.y) - (q.y - p.y) * (r.x - p.x) > 0;
    };
    return side(a, b, c) != side(a, b, d) && side(c, d, a) != side(c, d, b);
}

TEST(FaceRows, HangOverTheirOwnersWhoStandApart) {
    const std::vector<FaceOwner> owners{standingAt(200, 300), standingAt(400, 250), standingAt(900, 350)};
    const auto places = faceRows(owners, room);
    for (size_t i = 0; i < owners.size(); i++) EXPECT_EQ(places[i], owners[i].head);
}
TEST(FaceRows, DoNotHangBeforeTheMiddleOfALargeOne) {
    const FaceOwner large{.head = {400, 480}, .body = {290, 300, 220, 170}}, small = standingAt(390, 240);
    const Vector2 place = faceRows({large, small}, room)[1];
    EXPECT_FALSE((Rect{place.x - 40, place.y, 80, 100}.contains(large.body.centre())));
}
TEST(FaceRows, OfACrowdHideNobodyAndTheirLinesDoNotCross) {
    const std::vector<std::vector<FaceOwner>> crowds{
        {standingAt(800, 350), standingAt(805, 250)}, // one before the other
        {standingAt(760, 260), standingAt(790, 340), standingAt(820, 300), standingAt(880, 380), standingAt(850, 230)},
        {standingAt(1250, 420), standingAt(1240, 280), standingAt(1260, 330), standingAt(1150, 300)}, // below the menu
        {standingAt(20, 260), standingAt(30, 340), standingAt(60, 300)},
    };
    for (auto& owners : crowds) {
        const auto places = faceRows(owners, room);
        const auto faceOf = [&](size_t i) { return Rect{places[i].x - 40, places[i].y, 79, 100}; };
        const auto foreheadOf = [&](size_t i) { return owners[i].head - Vector2{0, 30}; };
        for (size_t i = 0; i < owners.size(); i++) {
            EXPECT_TRUE(faceOf(i).x >= 0 && faceOf(i).right() <= 1280 && faceOf(i).top() <= 710);
            for (size_t j = 0; j < owners.size(); j++) {
                if (i == j) continue;
                EXPECT_FALSE(faceOf(i).meets(faceOf(j)));
                EXPECT_FALSE(faceOf(i).meets({owners[j].body.x + 15, owners[j].body.y, 30, 90}));
                EXPECT_FALSE(cross(places[i], foreheadOf(i), places[j], foreheadOf(j)));
            }
        }
    }
}

} // namespace
} // namespace game

#include <gtest/gtest.h>

#include "client/battle_ui/FaceRow.h"

namespace game {
namespace {

const FaceRoom room{.size = {80, 100}, .free = {0, 110, 1280, 600}, .taken = {{1190, 630, 1280, 720}}};

TEST(FaceRow, HangsOverHeadsThatStandApart) {
    const auto places = faceRow({{200, 430}, {400, 380}, {900, 480}}, room);
    EXPECT_EQ(places, (std::vector<Vector2>{{200, 480}, {400, 480}, {900, 480}}));
}
TEST(FaceRow, KeepsItsOrderAndStaysOnTheScreen) {
    const std::vector<std::vector<Vector2>> crowds{
        {{800, 480}, {805, 380}}, // one before the other
        {{880, 390}, {760, 470}, {820, 430}, {790, 510}, {850, 360}}, // the party stands in another order
        {{1250, 700}, {1240, 410}, {1260, 460}, {1150, 430}}, // below the menu
        {{20, 390}, {30, 470}, {60, 430}},
    };
    for (auto& heads : crowds) {
        const auto places = faceRow(heads, room);
        ASSERT_EQ(places.size(), heads.size());
        for (size_t i = 0; i < places.size(); i++) {
            EXPECT_TRUE(places[i].x >= 40 && places[i].x <= 1240 && places[i].y <= 610);
            if (i > 0) EXPECT_GE(places[i].x - places[i - 1].x, 79.9f);
        }
    }
}
TEST(FaceRow, LeavesFacesOnHeadsUnlessTheyCoverOthers) {
    const std::vector<Vector2> apart{{200, 300}, {400, 380}, {420, 200}};
    EXPECT_EQ(facesOnHeads(apart, room), apart);
    const auto places = facesOnHeads({{600, 300}, {610, 310}, {1250, 630}}, room);
    const auto far = [](Vector2 a, Vector2 b) { return std::max(std::abs(a.x - b.x) / 80, std::abs(a.y - b.y) / 100); };
    EXPECT_GE(far(places[0], places[1]), 0.99f);
    EXPECT_LE(places[2].y, 530.1f) << "below the menu";
}

} // namespace
} // namespace game

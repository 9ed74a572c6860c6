#include <gtest/gtest.h>

#include "client/battle_ui/hud/FacePlaces.h"
#include "client/battle_ui/hud/SharedArea.h"

namespace game {
namespace {

const FaceRoom room{.free = {0, 110, 1280, 600}, .taken = {{1190, 630, 1280, 720}}};

FaceOwner standingAt(float x, float feet, float high = 130) {
    return {.head = {x, feet + high}, .face = {-40, 0, 80, 100}, .body = {x - 40, feet, 80, high - 10}};
}
Rect faceAt(const FaceOwner& owner, Vector2 place) {
    return {place.x + owner.face.x, place.y + owner.face.y, owner.face.width, owner.face.height};
}

TEST(FacePlaces, AreOnTheHeadsOfThoseWhoStandApart) {
    const std::vector<FaceOwner> apart{standingAt(200, 200), standingAt(400, 280), standingAt(600, 200)};
    const auto places = facePlaces(apart, room);
    for (size_t i = 0; i < apart.size(); i++) EXPECT_EQ(places[i], apart[i].head);
}
TEST(FacePlaces, InACrowdLieOnNoOtherFaceNorBeyondTheScreen) {
    const std::vector<std::vector<FaceOwner>> crowds{
        {standingAt(600, 300), standingAt(605, 295), standingAt(610, 290)}, // all in one place
        {standingAt(760, 260), standingAt(790, 340), standingAt(820, 300), standingAt(880, 380), standingAt(850, 230),
         standingAt(700, 310), standingAt(720, 370), standingAt(900, 280), standingAt(930, 330), standingAt(640, 290)},
        {standingAt(1250, 560), standingAt(1240, 420), standingAt(1260, 470), standingAt(1150, 520)}, // beside the menu
        {standingAt(20, -60), standingAt(30, 340), standingAt(-60, 300)},
    };
    for (auto& owners : crowds) {
        const auto places = facePlaces(owners, room);
        for (size_t i = 0; i < owners.size(); i++) {
            const Rect face = faceAt(owners[i], places[i]);
            EXPECT_TRUE(face.x >= 0 && face.right() <= 1280 && face.y >= 110 && face.top() <= 710);
            EXPECT_FALSE(face.grown(-1).meets(room.taken[0]));
            for (size_t other = 0; other < i; other++)
                EXPECT_FALSE(face.grown(-1).meets(faceAt(owners[other], places[other])));
        }
    }
}
TEST(FacePlaces, HideNobodyWhoStandsBehind) {
    const std::vector<FaceOwner> owners{standingAt(600, 250), standingAt(620, 370)};
    const Rect& hidden = owners[1].body;
    const Rect face = faceAt(owners[0], facePlaces(owners, room)[0]);
    EXPECT_LT(sharedArea(face, hidden), 0.2f * hidden.width * hidden.height);
}

} // namespace
} // namespace game

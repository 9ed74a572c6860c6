/*
 * Builds a place with a camera and a subject, and over it a screen with widgets, and checks where
 * the subject then appears on the screen. FreeView is tested in two ways: with `left` and `right`,
 * it centres the subject in the gap between two widgets; with `frame`, it fits the subject's
 * height into a widget. In both cases, the camera must get its own values back when the screen is
 * hidden.
 */
#include "client/presentation/FreeView.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/SkinRenderer.h"
#include "engine/store/Content.h"
#include "engine/widgets/Touches.h"
#include "tests/client/ui/FromTemplate.h"

namespace game {
namespace {

using FreeViews = FromTemplate;

TEST_F(FreeViews, KeepTheSubjectBetweenTwoWidgets) {
    Object& place = buildInWorld(
        "[Place]\n  [Camera]  tag=MainCamera at=0.3,1,-6 : Camera fieldOfView=30 layers=[Background]\n  [Hero]\n");
    Object& screen = build(
        "[Screen] : FreeView left=Values right=List\n"
        "  [Values]  at=-500,0 : Widget width=200 height=100\n"
        "  [List]  at=300,0 : Widget width=400 height=100\n");
    screen.component<FreeView>()->subject = *place.find("Hero");
    const Camera& camera = *place.find("Camera")->component<Camera>();
    auto hero = [&] { return camera.worldToScreen({0, 0, 0}).x; };
    auto left = [&] { return Touches::screenRect(*screen.find("Values")->component<Widget>()).right(); };
    // The left edge of "List", so that left() and right() enclose the free part.
    auto right = [&] { return Touches::screenRect(*screen.find("List")->component<Widget>()).x; };
    // So little time passes that the view must be right as soon as the screen opens. Later changes
    // are followed gradually, as the check after 0.1 seconds shows.
    run(0.05);
    EXPECT_NEAR(hero(), (left() + right()) / 2, 0.1f);
    screen.find("List")->hide(); // now everything right of "Values" is free
    // With the list hidden, the edge of the screen takes the place of right().
    const float before = hero(), after = (left() + static_cast<float>(Graphics::width())) / 2;
    run(0.1);
    EXPECT_GT(hero(), before + 1); // the hero is still moving to the middle of the free part
    EXPECT_LT(hero(), after - 1);
    run(1);
    EXPECT_NEAR(hero(), after, 0.1f);
    screen.hide();
    EXPECT_EQ(camera.shift.x, 0);
}

TEST_F(FreeViews, FitFiguresOfAnyHeightIntoTheirFrame) {
    const auto folder = make<ContentFolder>("content");
    content::add(folder);
    Object& place = buildInWorld(
        "[Place]\n  [Camera]  tag=MainCamera at=0,1.2,-5.9 : Camera fieldOfView=29 layers=[Background]\n"
        "  [Hero] : Figure model=Sorceress\n");
    Object& screen = build("[Screen] : FreeView frame=Frame\n  [Frame]  at=0,30 : Widget width=2 height=400\n");
    Object& hero = *place.find("Hero");
    screen.component<FreeView>()->subject = hero;
    const Camera& camera = *place.find("Camera")->component<Camera>();
    for (const float size : {0.8f, 1.0f, 1.4f}) {
        hero.transform().setLocalScale(Vector3::one() * size);
        // Gives the view time to settle, since it only glides to the new size.
        run(8);
        // Starts with the box of a real part, because an empty box would draw the origin into the
        // result.
        Box body = hero.below<SkinRenderer>()->bounds();
        for (const SkinRenderer* part : hero.allBelow<SkinRenderer>()) body = body.with(part->bounds());
        const Vector3 middle = body.centre();
        const Rect frame = Touches::screenRect(*screen.find("Frame")->component<Widget>());
        EXPECT_NEAR(camera.worldToScreen({middle.x, body.high.y, middle.z}).y, frame.top(), 2) << size;
        // Measures from the ground at y = 0, not from the lowest point of the body. Both checks
        // allow two pixels.
        EXPECT_NEAR(camera.worldToScreen({middle.x, 0, middle.z}).y, frame.y, 2) << size;
    }
    screen.hide();
    EXPECT_FLOAT_EQ(camera.fieldOfView, 29);
    content::remove(folder);
}

} // namespace
} // namespace game

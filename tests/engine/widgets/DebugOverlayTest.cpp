#include "engine/widgets/DebugOverlay.h"

#include "engine/input/Input.h"
#include "tests/engine/draw/Screen.h"

using namespace engine;

namespace {

using Overlay = Screen;

struct Bench : Component {
    int clicks = 0;
    Rect place{100, 100, 300, 200};
    void onFrame() override {
        DebugOverlay::layout(800, 480);
        DebugOverlay::label({10, 10, 200, 60}, "60", 50, true);
        place = DebugOverlay::window(7, place, "Console",
                                     [&] { clicks += DebugOverlay::button({20, 50, 100, 40}, "Next"); });
    }
};

TEST_F(Overlay, ButtonsReportOneClickAndWindowsCanBeDragged) {
    Graphics::resize(1280, 720);
    Bench& bench = World::make("Bench").add<Bench>();
    World::run(2);
    auto pixel = [](float x, float y) { return Vector2{x * 1280 / 800, 720 - y * 720 / 480}; };
    Input::tap(pixel(150, 170));
    World::run(5);
    EXPECT_EQ(bench.clicks, 1);
    Input::feedPointer(pixel(200, 110));
    Input::feedButton(true);
    World::run(1);
    Input::feedPointer(pixel(260, 150));
    World::run(1);
    Input::feedButton(false);
    World::run(1);
    EXPECT_NEAR(bench.place.x, 160, 0.1f);
    EXPECT_NEAR(bench.place.y, 140, 0.1f);
    Input::tap(pixel(210, 210));
    World::run(3);
    EXPECT_EQ(bench.clicks, 2);
    Input::feedPointer(pixel(600, 400));
    Input::feedButton(true);
    World::run(1);
    Input::feedPointer(pixel(210, 210));
    Input::feedButton(false);
    World::run(2);
    EXPECT_EQ(bench.clicks, 2) << "this press began beside the button";

    Image image = shown();
    // The window "Console" covers this pixel until the component that draws it is destroyed.
    expectColor(image, 1280 * 300 / 800, 720 - 720 * 320 / 480, {0.03f, 0.08f, 0.1f, 1}, 0.04f);
    bench.object().destroy();
    World::run(2);
    expectColor(shown(), 1280 * 300 / 800, 720 - 720 * 320 / 480, {0, 0, 0, 1});
    Graphics::resize(1280, 720);
}

TEST_F(Overlay, WritesAsLargeAsAskedOverAnyScene) {
    struct Pen : Component {
        void onFrame() override { DebugOverlay::label({0, 0, 640, 40}, "WWWW", 30); }
    };
    Object& eye = World::make("Camera");
    eye.add<Camera>().background = {0, 0, 0, 1};
    World::make("Pen").add<Pen>();
    World::run(3);
    const Image image = shown();
    const int width = Graphics::width(), height = Graphics::height();
    for (int y = height / 8; y < height; y += height / 8)
        for (int x = width / 8; x < width; x += width / 8) expectColor(image, x, height - 1 - y, {0, 0, 0, 1});
}

TEST_F(Overlay, DrawsLinesOfTheWorld) {
    struct Pen : Component {
        void onFrame() override {
            DebugOverlay::line({-1, 0, 5}, {1, 0, 5}, {1, 0, 0, 1});
            DebugOverlay::line({0, 0, -5}, {0, 1, 5}, {1, 0, 0, 1}); // begins behind the camera
        }
    };
    Object& eye = World::make("Camera");
    eye.setTag("MainCamera");
    eye.add<Camera>().background = {0, 0, 0, 1};
    World::make("Pen").add<Pen>();
    World::run(3);
    const Image image = shown();
    expectColor(image, Graphics::width() / 2, Graphics::height() / 2, {1, 0, 0, 1}, 0.1f);
    expectColor(image, Graphics::width() / 2, Graphics::height() / 2 + 40, {0, 0, 0, 1});
}

} // namespace

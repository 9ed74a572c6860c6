// A real window, as SDL makes it on a machine without a screen.
#include <epoxy/gl.h>

#include "tests/engine/draw/Screen.h"

using namespace engine;

namespace {

struct Window : testing::Test {
    Window() {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        Graphics::start({.mode = Graphics::Mode::Window, .width = 320, .height = 180, .samples = 0});
        Camera& camera = World::make("Camera").add<Camera>();
        camera.background = {0, 1, 0, 1};
    }
    ~Window() override {
        Graphics::setScale(1);
        Graphics::stop();
        World::reset();
        unsetenv("SDL_VIDEODRIVER");
    }
    // What the player sees.
    static Color corner(int x, int y) {
        World::frame(1.0 / 60);
        uint8_t seen[4] = {};
        glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
        glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, seen);
        return {seen[0] / 255.0f, seen[1] / 255.0f, seen[2] / 255.0f, 1};
    }
};

TEST_F(Window, IsFilledByAPictureOfFewerPixels) {
    ASSERT_EQ(Graphics::mode(), Graphics::Mode::Window);
    for (float scale : {1.0f, 0.5f, 1.0f}) {
        Graphics::setScale(scale);
        EXPECT_EQ(Graphics::width(), std::lround(320 * scale));
        EXPECT_EQ(corner(1, 1), Color(0, 1, 0, 1)) << scale;
        EXPECT_EQ(corner(318, 178), Color(0, 1, 0, 1)) << scale;
    }
}

} // namespace

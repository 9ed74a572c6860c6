// Tests with a window that SDL draws into memory, so that they need no display.
#include <SDL2/SDL.h>
#include <epoxy/gl.h>

#include <csignal>
#include <utility>

#include "engine/core/Application.h"
#include "engine/input/Input.h"
#include "tests/engine/draw/Screen.h"

using namespace engine;

namespace {

struct Window : testing::Test {
    Window() {
        openHiddenWindow(320, 180);
        setenv("SDL_VIDEODRIVER", "offscreen", 1); // for a test that opens another window
        Camera& camera = World::make("Camera").add<Camera>();
        camera.background = {0, 1, 0, 1};
    }
    ~Window() override {
        Graphics::setScale(1);
        Graphics::stop();
        World::reset();
        unsetenv("SDL_VIDEODRIVER");
    }
    // Runs a frame and returns the colour of a pixel in the window.
    static Color pixelAt(int x, int y) {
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
        EXPECT_EQ(pixelAt(1, 1), Color(0, 1, 0, 1)) << scale;
        EXPECT_EQ(pixelAt(318, 178), Color(0, 1, 0, 1)) << scale;
    }
}

// Simulates a driver that has reset the context, and can create a new one only a frame later.
TEST_F(Window, DrawsAgainAfterALostContext) {
    EXPECT_EQ(pixelAt(1, 1), Color(0, 1, 0, 1));
    const auto getError = epoxy_glGetError;
    const auto getStatus = epoxy_glGetGraphicsResetStatusARB;
    const auto getString = epoxy_glGetString;
    for (bool isError : {true, false}) { // older drivers have no error for a lost context, only a reset status
        if (isError) epoxy_glGetError = []() -> GLenum { return GL_CONTEXT_LOST; };
        else epoxy_glGetGraphicsResetStatusARB = []() -> GLenum { return GL_INNOCENT_CONTEXT_RESET; };
        // This version is too old, so the new context is refused.
        epoxy_glGetString = [](GLenum) { return reinterpret_cast<const GLubyte*>("1.0"); };
        World::frame(1.0 / 60);
        EXPECT_EQ(Graphics::cardName(), "") << isError;
        epoxy_glGetError = getError;
        epoxy_glGetGraphicsResetStatusARB = getStatus;
        epoxy_glGetString = getString;
        World::frame(1.0 / 60);
        EXPECT_EQ(pixelAt(1, 1), Color(0, 1, 0, 1)) << isError;
    }
}

void sendEvent(Uint32 type, Uint8 what = 0) {
    SDL_Event event{};
    event.type = type;
    event.window.event = what;
    SDL_PushEvent(&event);
    World::frame(1.0 / 60);
}

TEST_F(Window, IsLeftOnlyByAPlayerWhoWasThere) {
    sendEvent(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_LOST);
    EXPECT_FALSE(Application::isLeft()) << "nobody has touched it yet";
    sendEvent(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_GAINED);
    sendEvent(SDL_MOUSEBUTTONDOWN);
    sendEvent(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_LOST);
    EXPECT_TRUE(Application::isLeft());
    sendEvent(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_FALSE(Application::isLeft());
}

TEST_F(Window, KeepsTheScreenAwakeWhileItIsInFront) {
    EXPECT_TRUE(SDL_IsScreenSaverEnabled());
    Graphics::keepAwake(true);
    const struct {
        SDL_WindowEventID what;
        bool maySleep;
    } cases[] = {{SDL_WINDOWEVENT_FOCUS_LOST, true},
                 {SDL_WINDOWEVENT_FOCUS_GAINED, false},
                 {SDL_WINDOWEVENT_MINIMIZED, true},
                 {SDL_WINDOWEVENT_RESTORED, false}};
    EXPECT_FALSE(SDL_IsScreenSaverEnabled());
    for (auto& c : cases) {
        sendEvent(SDL_WINDOWEVENT, static_cast<Uint8>(c.what));
        EXPECT_EQ(SDL_IsScreenSaverEnabled() == SDL_TRUE, c.maySleep) << c.what;
    }
}

TEST_F(Window, AsksBeforeItClosesAndLeavesTimeToRead) {
    static bool isAsked;
    isAsked = false;
    Application::setCloseQuestion([] { return !std::exchange(isAsked, true); });
    const auto closeAfter = [](double seconds) {
        World::run(seconds * 60);
        sendEvent(SDL_WINDOWEVENT, SDL_WINDOWEVENT_CLOSE);
    };
    closeAfter(0);
    EXPECT_TRUE(isAsked);
    for (double pause : {0.0, 0.66, 0.04, 0.04, 0.9}) { // seconds between attempts to close, too short to quit
        closeAfter(pause);
        EXPECT_FALSE(World::wantsToQuit()) << pause;
    }
    closeAfter(1);
    EXPECT_TRUE(World::wantsToQuit());
}

TEST_F(Window, StaysPausedWhileItIsMinimised) {
    sendEvent(SDL_WINDOWEVENT, SDL_WINDOWEVENT_MINIMIZED);
    // Some window managers also report this for a minimised window.
    sendEvent(SDL_WINDOWEVENT, SDL_WINDOWEVENT_MAXIMIZED);
    EXPECT_TRUE(Application::isPaused());
    sendEvent(SDL_WINDOWEVENT, SDL_WINDOWEVENT_RESTORED);
    EXPECT_FALSE(Application::isPaused());
}

TEST_F(Window, ClosesAtASignalOrWithoutAQuestion) {
    Application::setCloseQuestion([] { return true; });
    std::raise(SIGTERM);
    World::frame(1.0 / 60);
    EXPECT_TRUE(World::wantsToQuit());
    World::reset();
    sendEvent(SDL_WINDOWEVENT, SDL_WINDOWEVENT_CLOSE);
    EXPECT_TRUE(World::wantsToQuit());
}

TEST_F(Window, KnowsShortcutsInEveryLayout) {
    Input::startText({});
    const auto press = [](SDL_Keycode letter, SDL_Scancode place, const char* text = "") {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym = {.scancode = place, .sym = letter, .mod = KMOD_LCTRL};
        SDL_PushEvent(&event);
        event = {};
        event.type = SDL_TEXTINPUT;
        SDL_strlcpy(event.text.text, text, sizeof event.text.text);
        if (*text) SDL_PushEvent(&event);
        World::frame(1.0 / 60);
    };
    press(SDLK_LCTRL, SDL_SCANCODE_LCTRL);
    press(0x43C, SDL_SCANCODE_V, "м"); // the key V on a Russian keyboard
    EXPECT_TRUE(Input::wentDown(Key::V));
    ASSERT_EQ(Input::strokes().size(), 1u) << "nothing is typed";
    EXPECT_TRUE(Input::strokes()[0].withControl);
    press('a', SDL_SCANCODE_Q); // the key A on a French keyboard, where others have Q
    EXPECT_TRUE(Input::wentDown(Key::A));
    EXPECT_FALSE(Input::isDown(Key::Q));
}

TEST_F(Window, ShowsWhatIsComposedWithItsCaret) {
    const struct {
        const char* text;
        int start, length, caret;
    } cases[] = {{"한", 0, 1, 1}, // the caret is behind the syllable that is being composed
                 {"你好", 1, -1, 1}, // -1: no characters are selected
                 {"你好", 1, 0, 1},
                 {"我爱北京天安门上太阳升起来了", -1, -1, 14}}; // more than an ordinary event can hold
    Input::startText({});
    for (auto& c : cases) {
        SDL_Event event{};
        event.editExt = {.type = SDL_TEXTEDITING_EXT, .text = SDL_strdup(c.text), .start = c.start, .length = c.length};
        SDL_PushEvent(&event);
        World::frame(1.0 / 60);
        EXPECT_EQ(Input::composing(), c.text);
        EXPECT_EQ(Input::composingCaret(), c.caret) << c.text;
    }
}

TEST_F(Window, FollowsTheScreenAndBeginsWithTheSizeOfTheLastStart) {
    const Graphics::Options kept{.width = 640, .height = 360, .samples = 0, .keepsWindow = true};
    Graphics::start(kept);
    SDL_Rect screen;
    SDL_GetDisplayUsableBounds(0, &screen);
    EXPECT_NEAR(Graphics::height(), screen.h * 2 / 3, 1);
    EXPECT_NEAR(Graphics::width(), screen.h * 2 / 3 * 16 / 9, 1);
    Graphics::resize(500, 300);
    World::setPaused(true); // saves the size of the window
    Graphics::start(kept);
    EXPECT_EQ(Graphics::width(), 500);
    EXPECT_EQ(Graphics::height(), 300);
    Graphics::setFullScreen(true);
    World::setPaused(false);
    World::setPaused(true);
    Graphics::start(kept);
    EXPECT_TRUE(Graphics::isFullScreen());
    Graphics::setFullScreen(false);
    Graphics::start(kept); // setFullScreen has saved the change at once
    EXPECT_FALSE(Graphics::isFullScreen());
}

} // namespace

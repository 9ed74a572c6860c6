#include "engine/draw/Graphics.h"

#include <SDL2/SDL.h>
#include <epoxy/egl.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <optional>
#include <string_view>
#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Application.h"
#include "engine/core/FramePace.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Context.h"
#include "engine/draw/Device.h"
#include "engine/draw/FullScreen.h"
#include "engine/draw/View.h"
#include "engine/input/Input.h"
#include "engine/motion/Animator.h"
#include "engine/store/Settings.h"

namespace engine {
namespace {

struct State {
    Graphics::Mode mode = Graphics::Mode::None;
    Graphics::Options options;
    std::string problem; // why there is no window
    int width = 1280, height = 720; // pixels
    float scale = 1;                // see Graphics::setScale
    int quality = Graphics::highestQuality;
    Graphics::Figures figures;

    SDL_Window* window = nullptr;
    bool isMaximized = false;   // the window is maximised, or will be after full screen
    bool willMaximize = false;  // show() has to maximise the window after the next frame
    std::optional<double> leftFullScreen; // realTime() when full screen ended; settleWindow() resets it
    bool keepsAwake = false;
    SDL_GLContext windowContext = nullptr;
    EGLDisplay display = EGL_NO_DISPLAY;
    EGLContext context = EGL_NO_CONTEXT;
} state;

// Whether frames can be drawn directly into the window: only if they have its size.
bool fitsWindow() { return state.window && state.scale == 1; }

void resizeDevice(bool intoWindow = fitsWindow()) {
    int samples = state.options.samples;
    if (samples < 0) samples = Device::isSoftware() ? 0 : 4;
    Device::resizeScreen(std::max(state.width, 1), std::max(state.height, 1),
                         samples * state.quality / Graphics::highestQuality, intoWindow);
}

// ---- A window ----

bool makeWindowContext() {
    for (const ContextVersion& version : ContextVersion::all) {
        state.windowContext = makeContext(state.window, version);
        if (!state.windowContext) continue;
        SDL_GL_SetSwapInterval(1);
        if (Device::open()) return true;
        SDL_GL_DeleteContext(state.windowContext);
        state.windowContext = nullptr;
    }
    return false;
}

void measureDisplay() {
    SDL_DisplayMode mode{};
    const int display = std::max(0, SDL_GetWindowDisplayIndex(state.window));
    const bool isWaitedFor = SDL_GL_GetSwapInterval() != 0 && SDL_GetCurrentDisplayMode(display, &mode) == 0;
    FramePace::displayRate = isWaitedFor ? mode.refresh_rate : 0;
}

void measureWindow() {
    measureDisplay();
    SDL_GL_GetDrawableSize(state.window, &state.width, &state.height);
    state.width = std::lround(static_cast<float>(state.width) * state.scale);
    state.height = std::lround(static_cast<float>(state.height) * state.scale);
    resizeDevice();
}

// Stores the size of the window, and whether it is maximised or full screen, for the next start; see
// Options::keepsWindow.
void keepWindow() {
    if (!state.window || !state.options.keepsWindow) return;
    const Uint32 flags = SDL_GetWindowFlags(state.window);
    if (flags & SDL_WINDOW_MINIMIZED) return;
    const bool isFull = flags & SDL_WINDOW_FULLSCREEN;
    if (!isFull) state.isMaximized = state.willMaximize || (flags & SDL_WINDOW_MAXIMIZED);
    Settings::setInteger("WindowFull", isFull);
    Settings::setInteger("WindowMaximized", state.isMaximized);
    if (isFull || state.isMaximized || state.leftFullScreen) return;
    int width = 0, height = 0;
    SDL_GetWindowSize(state.window, &width, &height);
    Settings::setInteger("WindowWidth", width);
    Settings::setInteger("WindowHeight", height);
}
const bool keepsAtTheEnd = (World::addTurn(World::Turn::Save, keepWindow), true);

// Chooses the window's size for the first start: two thirds of the height of `room`, the usable area of the screen, but
// at least the given size if that fits.
void chooseFirstSize(Graphics::Options& options, const SDL_Rect& room) {
    const auto width = static_cast<float>(options.width), height = static_cast<float>(options.height);
    const float largest = std::min(static_cast<float>(room.w) / width, static_cast<float>(room.h) / height);
    const float scale = std::min(std::max(static_cast<float>(room.h) / height * 2 / 3, 1.0f), largest);
    options.width = static_cast<int>(std::lround(width * scale));
    options.height = static_cast<int>(std::lround(height * scale));
}

void recallWindow(Graphics::Options& options) {
    constexpr int narrowest = 320, lowest = 180;
    SDL_Rect room{0, 0, options.width, options.height};
    SDL_GetDisplayUsableBounds(0, &room); // the screen may be smaller than at the last start
    chooseFirstSize(options, room);
    options.width = std::clamp(Settings::integer("WindowWidth", options.width), narrowest, std::max(room.w, narrowest));
    options.height = std::clamp(Settings::integer("WindowHeight", options.height), lowest, std::max(room.h, lowest));
    options.fullScreen = Settings::integer("WindowFull", options.fullScreen);
    state.isMaximized = Settings::integer("WindowMaximized") != 0;
    state.willMaximize = state.isMaximized && !options.fullScreen;
}

// Makes the window fit on the screen, together with the frame that the system draws around it. If the frame sticks out,
// the window moves to the middle, and shrinks as far as needed in the same proportions.
void fitFrame() {
    SDL_PumpEvents(); // SDL learns the size of the frame from an event
    SDL_Rect room;
    if (SDL_GetWindowFlags(state.window) & (SDL_WINDOW_FULLSCREEN | SDL_WINDOW_MAXIMIZED)) return;
    if (SDL_GetDisplayUsableBounds(std::max(0, SDL_GetWindowDisplayIndex(state.window)), &room) != 0) return;
    int upper = 0, left = 0, lower = 0, right = 0, x = 0, y = 0, width = 0, height = 0;
    const bool isKnown = SDL_GetWindowBordersSize(state.window, &upper, &left, &lower, &right) == 0;
    if (!isKnown && SDL_GetCurrentVideoDriver() == std::string_view("wayland")) upper = 40; // height of most title bars
    SDL_GetWindowPosition(state.window, &x, &y);
    SDL_GetWindowSize(state.window, &width, &height);
    room = {room.x + left, room.y + upper, room.w - left - right, room.h - upper - lower};
    if (x >= room.x && y >= room.y && x + width <= room.x + room.w && y + height <= room.y + room.h) return;
    const float share = std::min({1.0f, static_cast<float>(room.w) / static_cast<float>(width),
                                  static_cast<float>(room.h) / static_cast<float>(height)});
    width = static_cast<int>(static_cast<float>(width) * share);
    height = static_cast<int>(static_cast<float>(height) * share);
    SDL_SetWindowSize(state.window, width, height);
    SDL_SetWindowPosition(state.window, room.x + (room.w - width) / 2, room.y + (room.h - height) / 2);
}

// Called in each frame. When full screen ends, the window manager may take some 100 ms to give the window its former
// size. This function waits for that, then calls fitFrame().
void settleWindow() {
    // Maximum wait in seconds: the size never changes if the normal size of the window is that of the screen.
    constexpr double longestWait = 1;
    SDL_Rect screen{};
    int width = 0, height = 0;
    if (!state.leftFullScreen) return;
    SDL_GetWindowSize(state.window, &width, &height);
    SDL_GetDisplayBounds(std::max(0, SDL_GetWindowDisplayIndex(state.window)), &screen);
    if (width == screen.w && height == screen.h && realTime() < *state.leftFullScreen + longestWait) return;
    state.leftFullScreen.reset();
    fitFrame();
}

void closeWindow() {
    Device::close();
    if (state.windowContext) SDL_GL_DeleteContext(state.windowContext);
    if (state.window) SDL_DestroyWindow(state.window);
    state.windowContext = nullptr;
    state.window = nullptr;
    state.isMaximized = state.willMaximize = false;
    state.leftFullScreen.reset();
    FramePace::displayRate = 0;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

bool openWindow() {
    Graphics::Options& options = state.options;
    // Without these two hints, SDL could report one press twice: as a touch and as a mouse click.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1"); // otherwise long texts of input methods come in pieces
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0"); // SDL_QUIT then comes only from signals
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"); // the screen saver is allowed; keepAwake() can stop it
    SDL_SetMainReady();
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        state.problem = SDL_GetError();
        return false;
    }
    // Without a display SDL chooses the driver "offscreen", whose windows cannot be seen.
    if (SDL_GetCurrentVideoDriver() == std::string_view("offscreen") && !std::getenv("SDL_VIDEODRIVER")) {
        state.problem = "there is no display";
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        return false;
    }
    SDL_StopTextInput();
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    if (options.keepsWindow) recallWindow(options);
    if (options.fullScreen) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
    const ToleratedXErrors tolerated;
    state.window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                    options.width, options.height, flags);
    if (!state.window || !makeWindowContext()) {
        log::warning("No OpenGL: {0}", SDL_GetError());
        state.problem = "OpenGL 3.3 or OpenGL ES 3.0 is needed";
        closeWindow();
        return false;
    }
    if (options.fullScreen) setFullScreen(state.window, true);
    else fitFrame();
    measureWindow();
    return true;
}

// ---- A picture in memory ----

// The EGL display stays open, since some drivers fail or leak when it is closed and opened again.
void closePicture() {
    Device::close();
    if (state.context == EGL_NO_CONTEXT) return;
    eglMakeCurrent(state.display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    eglDestroyContext(state.display, state.context);
    state.context = EGL_NO_CONTEXT;
}

bool openDisplay() {
    if (state.display != EGL_NO_DISPLAY) return true;
    // Prefers an EGL display that needs no screen.
    const char* known = eglQueryString(EGL_NO_DISPLAY, EGL_EXTENSIONS);
    if (known && std::string_view(known).find("EGL_MESA_platform_surfaceless") != std::string_view::npos)
        state.display = eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
    if (state.display == EGL_NO_DISPLAY) state.display = eglGetDisplay(EGL_DEFAULT_DISPLAY);
    if (state.display == EGL_NO_DISPLAY || !eglInitialize(state.display, nullptr, nullptr)) {
        log::warning("Cannot draw without a window: no EGL display");
        state.display = EGL_NO_DISPLAY;
        return false;
    }
    return true;
}

bool openPicture() {
    if (!openDisplay()) return false;
    for (const ContextVersion& version : ContextVersion::all) {
        const EGLint wanted[] = {EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_RENDERABLE_TYPE,
                                 version.isEs ? EGL_OPENGL_ES3_BIT : EGL_OPENGL_BIT, EGL_NONE};
        EGLConfig config = nullptr;
        EGLint count = 0;
        if (!eglBindAPI(version.isEs ? EGL_OPENGL_ES_API : EGL_OPENGL_API) ||
            !eglChooseConfig(state.display, wanted, &config, 1, &count) || count == 0)
            continue;
        state.context = makeContext(state.display, config, version);
        if (state.context == EGL_NO_CONTEXT) continue;
        if (eglMakeCurrent(state.display, EGL_NO_SURFACE, EGL_NO_SURFACE, state.context) && Device::open()) {
            resizeDevice();
            return true;
        }
        eglDestroyContext(state.display, state.context);
        state.context = EGL_NO_CONTEXT;
    }
    log::warning("Cannot draw without a window: OpenGL 3.3 or OpenGL ES 3.0 is needed");
    closePicture();
    return false;
}

// ---- Events of the window ----

// Returns the code of a key. If its letter is not Latin, this is the letter at the same position of an English
// keyboard, so that shortcuts such as Ctrl+V also work with a Russian layout.
SDL_Keycode latinKey(const SDL_Keysym& key) {
    const bool isLetter = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
    const bool isOther = key.sym > 0x7F && !(key.sym & SDLK_SCANCODE_MASK);
    return isLetter && isOther ? SDLK_a + (key.scancode - SDL_SCANCODE_A) : key.sym;
}

Key keyOf(const SDL_Keysym& pressed) {
    const SDL_Keycode code = latinKey(pressed);
    if (code >= SDLK_a && code <= SDLK_z) return static_cast<Key>(static_cast<int>(Key::A) + code - SDLK_a);
    if (code >= SDLK_0 && code <= SDLK_9) return static_cast<Key>(static_cast<int>(Key::Digit0) + code - SDLK_0);
    if (code >= SDLK_F1 && code <= SDLK_F12) return static_cast<Key>(static_cast<int>(Key::F1) + code - SDLK_F1);
    switch (code) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK: return Key::Back;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return Key::Enter;
        case SDLK_TAB: return Key::Tab;
        case SDLK_SPACE: return Key::Space;
        case SDLK_BACKSPACE: return Key::Backspace;
        case SDLK_DELETE: return Key::Delete;
        case SDLK_LEFT: return Key::Left;
        case SDLK_RIGHT: return Key::Right;
        case SDLK_UP: return Key::Up;
        case SDLK_DOWN: return Key::Down;
        case SDLK_HOME: return Key::Home;
        case SDLK_END: return Key::End;
        case SDLK_PAGEUP: return Key::PageUp;
        case SDLK_PAGEDOWN: return Key::PageDown;
        case SDLK_BACKQUOTE: return Key::BackQuote;
        case SDLK_LSHIFT:
        case SDLK_RSHIFT: return Key::Shift;
        case SDLK_LCTRL:
        case SDLK_RCTRL: return Key::Control;
        case SDLK_LALT:
        case SDLK_RALT: return Key::Alt;
        default: return Key::None;
    }
}

bool isControlled(const SDL_Keysym& pressed) {
    const Key key = keyOf(pressed);
    return key >= Key::A && key <= Key::Z && (pressed.mod & KMOD_CTRL) && !(pressed.mod & (KMOD_ALT | KMOD_MODE));
}

Vector2 inPixels(int x, int y) { // converts window points, whose y grows downwards
    float density = Graphics::density();
    return {static_cast<float>(x) * density, static_cast<float>(state.height) - static_cast<float>(y) * density};
}

// Switches the screen saver off only while the window is in front, since people leave the program open for days.
void updateScreenSaver() {
    if (state.keepsAwake && Application::isInFront()) SDL_DisableScreenSaver();
    else SDL_EnableScreenSaver();
}

void reopenWindow() {
    const bool wasMaximized = SDL_GetWindowFlags(state.window) & SDL_WINDOW_MAXIMIZED;
    SDL_RestoreWindow(state.window);
    if (wasMaximized) SDL_MaximizeWindow(state.window); // SDL_RestoreWindow has also ended the maximised state
}

void hear(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED: measureWindow(); break;
        case SDL_WINDOWEVENT_DISPLAY_CHANGED: measureDisplay(); break;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            // The window may have been minimised, and not every system reports that it was restored.
            World::setPaused(false);
            World::setFocused(true);
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            Input::feedComposed();
            keepWindow();
            World::setFocused(false);
            break;
        case SDL_WINDOWEVENT_CLOSE:
            Application::close();
            if (World::wantsToQuit()) break;
            if (Application::isPaused()) reopenWindow(); // the player must see the question whether to quit
            else SDL_RaiseWindow(state.window); // otherwise another window could cover the question
            break;
        case SDL_WINDOWEVENT_MINIMIZED: World::setPaused(true); break;
        // SDL_WINDOWEVENT_MAXIMIZED does not end the pause: some window managers also send it to minimised windows.
        case SDL_WINDOWEVENT_RESTORED: World::setPaused(false); break;
        default: break;
    }
}

// Returns the number of a finger, counted from 0. The number of a lifted finger is used again.
int fingerNumber(SDL_FingerID id, bool lifted) {
    constexpr SDL_FingerID unused = -1;
    static std::vector<SDL_FingerID> fingers;
    auto at = std::find(fingers.begin(), fingers.end(), id);
    if (at == fingers.end()) at = std::find(fingers.begin(), fingers.end(), unused);
    if (at == fingers.end()) at = fingers.insert(at, id);
    *at = lifted ? unused : id;
    return static_cast<int>(at - fingers.begin());
}

// Passes on the text that an input method composes. The caret stands behind the part that the player is changing, or at
// the end of the text if `start` is negative.
void compose(const std::string& text, int start, int length) {
    const int end = characterCount(text);
    Input::feedComposing(text, start < 0 ? end : std::min(start + std::max(length, 0), end));
}

void hear(const SDL_Event& event) {
    auto touch = [&](TouchPhase phase) {
        Vector2 place{event.tfinger.x * static_cast<float>(state.width),
                      (1 - event.tfinger.y) * static_cast<float>(state.height)};
        Input::feedTouch(fingerNumber(event.tfinger.fingerId, phase == TouchPhase::Ended), phase, place);
    };
    static bool isShortcut = false;
    if (event.type == SDL_KEYDOWN || event.type == SDL_MOUSEBUTTONDOWN || event.type == SDL_FINGERDOWN)
        Application::noteUse();
    switch (event.type) {
        case SDL_QUIT: World::quit(); break; // from a signal such as SIGTERM
        case SDL_WINDOWEVENT:
            hear(event.window);
            updateScreenSaver();
            break;
        case SDL_MOUSEMOTION:
            if (Input::isPointerLocked())
                Input::feedMotion(
                    Vector2{static_cast<float>(event.motion.xrel), -static_cast<float>(event.motion.yrel)} *
                    Graphics::density());
            else Input::feedPointer(inPixels(event.motion.x, event.motion.y));
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (!Input::isPointerLocked()) Input::feedPointer(inPixels(event.button.x, event.button.y));
            if (event.button.button == SDL_BUTTON_LEFT) Input::feedButton(event.type == SDL_MOUSEBUTTONDOWN);
            break;
        case SDL_MOUSEWHEEL: Input::feedWheel(event.wheel.preciseY); break;
        case SDL_FINGERDOWN: touch(TouchPhase::Began); break;
        case SDL_FINGERMOTION: touch(TouchPhase::Moved); break;
        case SDL_FINGERUP: touch(TouchPhase::Ended); break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            Input::feedKey(keyOf(event.key.keysym), event.type == SDL_KEYDOWN);
            isShortcut = event.type == SDL_KEYDOWN && isControlled(event.key.keysym);
            break;
        case SDL_TEXTINPUT: // also sent for Control with a letter that is not Latin: that is a shortcut, not text
            if (!std::exchange(isShortcut, false)) Input::feedText(event.text.text);
            break;
        case SDL_TEXTEDITING: compose(event.edit.text, event.edit.start, event.edit.length); break;
        case SDL_TEXTEDITING_EXT:
            compose(event.editExt.text, event.editExt.start, event.editExt.length);
            SDL_free(event.editExt.text);
            break;
        default: break;
    }
}

void listen() {
    if (!state.window) return;
    for (SDL_Event event; SDL_PollEvent(&event);) hear(event);
    settleWindow();
}

void receiveText(bool on, const Rect& caret) {
    if (!state.window) return;
    if (!on) return SDL_StopTextInput();
    float density = Graphics::density();
    SDL_Rect place{static_cast<int>(caret.x / density),
                   static_cast<int>((static_cast<float>(state.height) - caret.top()) / density),
                   static_cast<int>(caret.width / density), static_cast<int>(caret.height / density)};
    SDL_SetTextInputRect(&place);
    if (!SDL_IsTextInputActive()) SDL_StartTextInput(); // a second start would interrupt the input method
}

void lockMouse(bool on) {
    if (state.window) SDL_SetRelativeMouseMode(on ? SDL_TRUE : SDL_FALSE);
}

} // namespace

// ---- Starting and stopping ----

Graphics::Mode Graphics::start(const Options& options) {
    stop();
    state.options = options;
    state.width = std::max(options.width, 1);
    state.height = std::max(options.height, 1);
    state.problem.clear();
    keepShadersOffFullDisk();
    if (options.mode == Mode::Window && openWindow()) {
        state.mode = Mode::Window;
        if (Device::isSoftware()) setQuality(highestQuality - 1); // shadows and smooth edges would take too long
    }
    if (!state.problem.empty()) log::warning("Cannot open a window: {0}", state.problem);
    if (state.mode == Mode::None && options.mode != Mode::None && openPicture()) state.mode = Mode::Offscreen;
    Input::setSource(listen, receiveText, lockMouse);
    Animator::showPoses(state.mode != Mode::None);
    return state.mode;
}

void Graphics::stop() {
    if (state.mode == Mode::Window) closeWindow();
    if (state.mode == Mode::Offscreen) closePicture();
    state.mode = Mode::None;
    Animator::showPoses(false);
}

Graphics::Mode Graphics::mode() { return state.mode; }
const std::string& Graphics::whyNoWindow() { return state.problem; }

void Graphics::setFigures(const Figures& figures) { state.figures = figures; }

static void show() {
    if (!state.window)
        return Device::waitForLastFrame(); // otherwise software drivers store the triangles of up to 60 frames
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(state.window, &width, &height);
    Device::showIn(width, height);
    SDL_GL_SwapWindow(state.window);
    // Wayland ends programs that show a frame of another size than their maximised window. So the window is maximised
    // only after the frame.
    if (std::exchange(state.willMaximize, false)) SDL_MaximizeWindow(state.window);
}

void Graphics::drawn() {
    if (Device::isOpen()) {
        show();
        if (!Device::isLost()) return;
        log::warning("The OpenGL context was lost and is created again");
        Device::close();
    }
    if (state.window) {
        const ToleratedXErrors tolerated;
        if (state.windowContext) SDL_GL_DeleteContext(state.windowContext);
        state.windowContext = nullptr;
        if (makeWindowContext()) measureWindow(); // otherwise the next frame tries again
    } else if (state.mode == Mode::Offscreen) {
        closePicture();
        if (!openPicture()) state.mode = Mode::None;
    }
}

// ---- The screen ----

int Graphics::width() { return state.width; }
int Graphics::height() { return state.height; }

float Graphics::density() {
    int points = 0;
    if (state.window) SDL_GetWindowSize(state.window, &points, nullptr);
    return points > 0 ? static_cast<float>(state.width) / static_cast<float>(points) : 1;
}

std::string Graphics::cardName() { return Device::name(); }

float Graphics::dotsPerInch() {
    float dots = 0;
    const int display = state.window ? std::max(0, SDL_GetWindowDisplayIndex(state.window)) : -1;
    const bool isKnown = display >= 0 && SDL_GetDisplayDPI(display, &dots, nullptr, nullptr) == 0 && dots > 0;
    return isKnown ? dots : 96 * density();
}

void Graphics::resize(int width, int height) {
    width = std::max(width, 1);
    height = std::max(height, 1);
    if (state.window) {
        SDL_SetWindowSize(state.window, width, height);
        measureWindow();
        return;
    }
    state.width = width;
    state.height = height;
    resizeDevice();
}

void Graphics::setScale(float scale) {
    state.scale = std::clamp(scale, 0.1f, 1.0f);
    if (state.window) measureWindow();
}

void Graphics::setFullScreen(bool on) {
    if (!state.window) return;
    keepWindow(); // stores the size that the window gets back after full screen
    // Wayland ends programs that show a frame of another size than their maximised window. So the window is restored
    // before full screen, and show() maximises it again afterwards.
    if (on && state.isMaximized) SDL_RestoreWindow(state.window);
    state.willMaximize = !on && state.isMaximized;
    state.leftFullScreen = on ? std::nullopt : std::optional(realTime());
    engine::setFullScreen(state.window, on);
    keepWindow(); // stores the change at once, for a second copy of the program that starts meanwhile
    measureWindow();
}

bool Graphics::isFullScreen() {
    return state.window && (SDL_GetWindowFlags(state.window) & SDL_WINDOW_FULLSCREEN_DESKTOP) != 0;
}

std::vector<Graphics::Resolution> Graphics::resolutions() {
    std::vector<Resolution> list;
    int display = state.window ? std::max(0, SDL_GetWindowDisplayIndex(state.window)) : 0;
    for (int i = state.window ? SDL_GetNumDisplayModes(display) - 1 : -1; i >= 0; i--) {
        SDL_DisplayMode mode;
        if (SDL_GetDisplayMode(display, i, &mode) == 0) list.push_back({mode.w, mode.h, mode.refresh_rate});
    }
    if (list.empty()) list.push_back({state.width, state.height, 60});
    return list;
}

int Graphics::quality() { return state.quality; }
void Graphics::setQuality(int level) {
    state.quality = std::clamp(level, 0, highestQuality);
    resizeDevice();
}

void Graphics::setIcon(const Image& icon) {
    if (!state.window || icon.empty()) return;
    std::vector<uint8_t> pixels = icon.pixels; // a copy, since SDL may change the pixels
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), icon.width, icon.height, 32,
                                                              icon.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(state.window, surface);
    SDL_FreeSurface(surface);
}

void Graphics::keepAwake(bool on) {
    state.keepsAwake = on;
    if (state.window) updateScreenSaver();
}

Image Graphics::picture() {
    bool redraw = Device::drawsIntoWindow(); // the window's pixels are undefined once they were shown
    if (redraw) {
        resizeDevice(false);
        Renderer::draw();
    }
    Image image = Device::readScreen();
    if (redraw) resizeDevice();
    return image.empty() ? Image(state.width, state.height, {0, 0, 0, 1}) : image;
}

Graphics::Figures Graphics::figures() { return state.figures; }

void Graphics::draw(const View& view, const Geometry& geometry, const Material& material, const Matrix& world,
                    const ShaderValues* own, int first, int count) {
    Device::draw(view, {geometry, material.shader(), own, &material.values(), world, first, count});
}

// Resets size and quality between tests.
[[maybe_unused]] static const bool enlisted = (World::addReset([] {
                                                   Graphics::setQuality(Graphics::highestQuality);
                                                   if (state.mode == Graphics::Mode::None)
                                                       state.width = 1280, state.height = 720;
                                               }),
                                               true);

} // namespace engine

#include "engine/draw/FullScreen.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_syswm.h>

#include <algorithm>

namespace engine {

static bool hasWindowManager(Display* display) {
    const Atom name = XInternAtom(display, "_NET_SUPPORTING_WM_CHECK", False);
    Atom type = 0;
    int format = 0;
    unsigned long count = 0, more = 0;
    unsigned char* value = nullptr;
    XGetWindowProperty(display, DefaultRootWindow(display), name, 0, 1, False, XA_WINDOW, &type, &format, &count, &more,
                       &value);
    if (value) XFree(value);
    return count > 0;
}

// On X11, SDL only asks the window manager to fill the screen. If there is none, this function places the window.
void setFullScreen(SDL_Window* window, bool on) {
    SDL_SetWindowFullscreen(window, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    SDL_SysWMinfo system;
    SDL_VERSION(&system.version);
    if (!SDL_GetWindowWMInfo(window, &system) || system.subsystem != SDL_SYSWM_X11) return;
    Display* display = system.info.x11.display;
    if (hasWindowManager(display)) return;
    static XWindowAttributes before;
    if (!on) {
        SDL_SetWindowSize(window, before.width, before.height);
        SDL_SetWindowPosition(window, before.x, before.y);
        return;
    }
    // The size to restore comes from X11, since SDL may already report the size of the screen.
    XGetWindowAttributes(display, system.info.x11.window, &before);
    SDL_Rect screen;
    if (SDL_GetDisplayBounds(std::max(0, SDL_GetWindowDisplayIndex(window)), &screen) != 0) return;
    XMoveResizeWindow(display, system.info.x11.window, screen.x, screen.y, static_cast<unsigned>(screen.w),
                      static_cast<unsigned>(screen.h));
}

} // namespace engine

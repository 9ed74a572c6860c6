#include "engine/draw/FullScreen.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_syswm.h>

#include <algorithm>

namespace engine {

static bool hasManager(Display* display) {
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

// On X11, SDL asks the window manager and believes that it obeys. Without one the window has to be moved here.
void setFullScreen(SDL_Window* window, bool on) {
    static SDL_Rect before{0, 0, 1280, 720};
    if (on && !(SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN)) {
        SDL_GetWindowPosition(window, &before.x, &before.y);
        SDL_GetWindowSize(window, &before.w, &before.h);
    }
    SDL_SetWindowFullscreen(window, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    SDL_SysWMinfo system;
    SDL_VERSION(&system.version);
    if (!SDL_GetWindowWMInfo(window, &system) || system.subsystem != SDL_SYSWM_X11) return;
    Display* display = system.info.x11.display;
    if (hasManager(display)) return;
    if (on) {
        SDL_Rect screen = before;
        SDL_GetDisplayBounds(std::max(0, SDL_GetWindowDisplayIndex(window)), &screen);
        XMoveResizeWindow(display, system.info.x11.window, screen.x, screen.y, static_cast<unsigned>(screen.w),
                          static_cast<unsigned>(screen.h));
    } else {
        SDL_SetWindowSize(window, before.w, before.h);
        SDL_SetWindowPosition(window, before.x, before.y);
    }
}

} // namespace engine

#pragma once

#include <SDL2/SDL.h>
#include <epoxy/egl.h>

namespace engine {

// A version of OpenGL. `all` lists the versions with which the engine can draw, the best one first.
struct ContextVersion {
    bool isEs;
    int major, minor;
    static const ContextVersion all[2];
};

// Both functions create a context that reports when the GPU was reset, unless the driver refuses that. Without such a
// report some drivers end the program at a reset. Both return null if the driver does not have this version of OpenGL.
SDL_GLContext makeContext(SDL_Window* window, const ContextVersion& version);
EGLContext makeContext(EGLDisplay display, EGLConfig config, const ContextVersion& version);

// Switches off Mesa's cache of compiled shaders if the disk is almost full. Mesa writes the cache through mapped
// memory, and the system ends programs that do so on a full disk.
void keepShadersOffFullDisk();

// While an object of this class exists, errors of X11 are only logged; otherwise they end the program. There may be
// only one such object at a time. Create one before opening a window: SDL then creates a context as a trial, which
// causes an X11 error if there is no OpenGL driver.
class ToleratedXErrors {
public:
    ToleratedXErrors();
    ToleratedXErrors(const ToleratedXErrors&) = delete;
    ~ToleratedXErrors();
};

} // namespace engine

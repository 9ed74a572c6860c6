#pragma once

#include <SDL2/SDL.h>
#include <epoxy/egl.h>

namespace engine {

// The versions of OpenGL that the engine can draw with, the best one first.
struct ContextVersion {
    bool isEs;
    int major, minor;
    static const ContextVersion all[2];
};

// These contexts report when the GPU was reset, unless the driver refuses that. Without such a report some drivers end the
// program.
SDL_GLContext makeContext(SDL_Window* window, const ContextVersion& version);
EGLContext makeContext(EGLDisplay display, EGLConfig config, const ContextVersion& version);

// Mesa writes compiled shaders through mapped memory, and the system ends programs that do so on a full disk.
void keepShadersOffFullDisk();

// While it exists, errors of X11 only get into the log; otherwise they end the program. One at a time. SDL tries out a context
// before the first window, and without a driver that alone is such an error.
class ToleratedXErrors {
public:
    ToleratedXErrors();
    ToleratedXErrors(const ToleratedXErrors&) = delete;
    ~ToleratedXErrors();
};

} // namespace engine

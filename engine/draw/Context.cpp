#include "engine/draw/Context.h"

#include <X11/Xlib.h>

#include <cstdlib>
#include <filesystem>
#include <system_error>

#include "engine/base/Log.h"
#include "engine/store/Files.h"

namespace engine {

const ContextVersion ContextVersion::all[2] = {{false, 3, 3}, {true, 3, 0}};

EGLContext makeContext(EGLDisplay display, EGLConfig config, const ContextVersion& version) {
    for (EGLint atReset : {EGL_LOSE_CONTEXT_ON_RESET, EGL_NO_RESET_NOTIFICATION}) {
        // Older drivers don't know the attribute for reset notifications. So the second attempt leaves it out: having
        // no notification is the default.
        const bool isDefault = atReset == EGL_NO_RESET_NOTIFICATION;
        const EGLint attributes[] = {EGL_CONTEXT_MAJOR_VERSION,
                                     version.major,
                                     EGL_CONTEXT_MINOR_VERSION,
                                     version.minor,
                                     isDefault ? EGL_NONE : EGL_CONTEXT_OPENGL_RESET_NOTIFICATION_STRATEGY,
                                     atReset,
                                     EGL_NONE};
        const EGLContext context = eglCreateContext(display, config, EGL_NO_CONTEXT, attributes);
        if (context != EGL_NO_CONTEXT) return context;
    }
    return EGL_NO_CONTEXT;
}

// Returns a context that reports resets of the GPU. SDL requests this report only from GLX, so a context of EGL (where
// SDL_GLContext is an EGLContext) is replaced. If that fails, the old one remains.
static SDL_GLContext withReport(SDL_Window* window, SDL_GLContext context, const ContextVersion& version) {
    const EGLDisplay display = eglGetCurrentDisplay();
    if (display == EGL_NO_DISPLAY || eglGetCurrentContext() != context) return context;
    EGLint number = 0, count = 0;
    EGLConfig config = nullptr;
    eglQueryContext(display, context, EGL_CONFIG_ID, &number);
    const EGLint wanted[] = {EGL_CONFIG_ID, number, EGL_NONE};
    if (!eglChooseConfig(display, wanted, &config, 1, &count) || count == 0) return context;
    const EGLContext better = makeContext(display, config, version);
    if (better == EGL_NO_CONTEXT) return context;
    if (SDL_GL_MakeCurrent(window, better) != 0) {
        eglDestroyContext(display, better);
        SDL_GL_MakeCurrent(window, context);
        return context;
    }
    SDL_GL_DeleteContext(context);
    return better;
}

SDL_GLContext makeContext(SDL_Window* window, const ContextVersion& version) {
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK,
                        version.isEs ? SDL_GL_CONTEXT_PROFILE_ES : SDL_GL_CONTEXT_PROFILE_CORE);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, version.major);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, version.minor);
    for (int atReset : {SDL_GL_CONTEXT_RESET_LOSE_CONTEXT, SDL_GL_CONTEXT_RESET_NO_NOTIFICATION}) {
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_RESET_NOTIFICATION, atReset);
        if (const SDL_GLContext context = SDL_GL_CreateContext(window)) return withReport(window, context, version);
    }
    return nullptr;
}

void keepShadersOffFullDisk() {
    // Tests have no application name, and their temporary cacheFolder() can be on another disk than Mesa's cache.
    if (Files::application().empty()) return;
    constexpr std::uintmax_t enough = 100'000'000;
    std::error_code failure; // if space() fails, `available` is the largest number, so the cache stays on
    const auto caches = std::filesystem::path(Files::cacheFolder()).parent_path();
    if (std::filesystem::space(caches, failure).available < enough) setenv("MESA_SHADER_CACHE_DISABLE", "true", 1);
}

static XErrorHandler handlerBefore = nullptr;

ToleratedXErrors::ToleratedXErrors() {
    handlerBefore = XSetErrorHandler([](Display*, XErrorEvent* error) {
        log::warning("X11 error {0} of request {1}.{2}", static_cast<int>(error->error_code),
                     static_cast<int>(error->request_code), static_cast<int>(error->minor_code));
        return 0;
    });
}
ToleratedXErrors::~ToleratedXErrors() { XSetErrorHandler(handlerBefore); }

} // namespace engine

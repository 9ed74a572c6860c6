#pragma once

#include <epoxy/gl.h>

#include <ctime>
#include <type_traits>
#include <utility>

namespace engine {

inline double threadTime() { // processor time of this thread in milliseconds
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

// Measures the main thread's time in the graphics driver. With a software renderer, this is most of a frame.
class DriverTime {
public:
    static inline double spent = 0; // milliseconds

    static void watch() {
        (Watched<&epoxy_glTexImage2D>::watch(), Watched<&epoxy_glTexStorage2D>::watch());
        Watched<&epoxy_glTexSubImage2D>::watch();
        (Watched<&epoxy_glGenerateMipmap>::watch(), Watched<&epoxy_glDeleteTextures>::watch());
        (Watched<&epoxy_glBufferData>::watch(), Watched<&epoxy_glDeleteBuffers>::watch());
        (Watched<&epoxy_glCompileShader>::watch(), Watched<&epoxy_glLinkProgram>::watch());
        (Watched<&epoxy_glDrawElements>::watch(), Watched<&epoxy_glDrawArrays>::watch());
        (Watched<&epoxy_glClear>::watch(), Watched<&epoxy_glBindFramebuffer>::watch());
        (Watched<&epoxy_glBlitFramebuffer>::watch(), Watched<&epoxy_glReadPixels>::watch());
    }

private:
    template <auto* function, class F = std::remove_pointer_t<decltype(function)>>
    struct Watched;
    template <auto* function, class... A>
    struct Watched<function, void (*)(A...)> {
        static inline void (*original)(A...) = nullptr;
        static void call(A... arguments) {
            const double start = threadTime();
            // Restores the pointer, since the first call of `original` makes it point to the driver's function.
            *function = original;
            original(arguments...);
            watch();
            spent += threadTime() - start;
        }
        static void watch() { original = std::exchange(*function, call); }
    };
};

} // namespace engine

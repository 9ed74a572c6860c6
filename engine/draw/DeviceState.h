#pragma once

#include <epoxy/gl.h>

#include <algorithm>
#include <iterator>
#include <vector>

#include "engine/core/Time.h"
#include "engine/draw/Device.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Texture.h"

// The state of the GPU. Only Device.cpp and DeviceTextures.cpp include this header.
namespace engine::gpu {

// GPU objects exist only in the context that created them, so each stores the number of its context.
inline uint32_t context = 0; // number of the current context; 0: there is none

struct Bound { // the current GL state, to skip calls that change nothing
    GLuint program = 0, geometry = 0;
    DrawState state;
    bool isStateKnown = false, isScissorOn = false;
    static constexpr int Units = 16, Work = Units - 1; // the last unit is used for uploads
    GLuint textures[Units] = {};
};
inline Bound bound;

inline GLuint target = 0; // the framebuffer that is bound for drawing

void bindTexture(int unit, GLuint name);

} // namespace engine::gpu

namespace engine {

struct Texture::OnGpu {
    uint32_t context = 0;
    GLuint texture = 0, frame = 0, depth = 0;

    // Photos are textures that are quickly decoded or painted again, such as JPEG files. If all photos together take
    // much memory, those that were not drawn lately are removed from the GPU.
    static inline std::vector<OnGpu*> photos;
    size_t photoSize = 0; // bytes; 0: the texture is no photo
    double lastDrawn = 0; // real time at which the texture was last drawn
    void countPhoto(const Texture& of);
    static void dropUnseenPhotos(); // called once per frame

    ~OnGpu() { free(); }
    void free() {
        if (photoSize != 0) std::erase(photos, this);
        photoSize = 0;
        if (context != 0 && context == gpu::context) {
            glDeleteTextures(1, &texture);
            glDeleteFramebuffers(1, &frame);
            glDeleteRenderbuffers(1, &depth);
            std::replace(std::begin(gpu::bound.textures), std::end(gpu::bound.textures), texture, GLuint{0});
        }
        context = texture = frame = depth = 0;
    }
};

} // namespace engine

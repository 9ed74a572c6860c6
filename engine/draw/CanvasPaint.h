#pragma once

#include <cstdint>
#include <vector>

#include "engine/draw/Canvas.h"

namespace engine {

// The quads that an item has painted, in units of its object, grouped by texture and material.
struct CanvasPaint {
    struct Vertex {
        Vector3 place;
        Vector2 uv;
        uint32_t color; // premultiplied, red in the lowest byte
        uint32_t slot;  // index among the textures of its batch
    };
    struct Part {
        Ref<Texture> texture;
        Ref<Material> material;
        int from, count; // vertices
        bool text = false;
        Vector2 anchor;    // of a text: placed on a whole pixel where possible
        uint32_t slot = 0; // of its texture in the batch
        // True if the other one can take its place in the batches.
        bool isLike(const Part& other) const {
            return texture == other.texture && material == other.material && count == other.count;
        }
    };

    // What each frame compares stands first, because the items of a screen are not in the processor's cache.
    const Object* object = nullptr;
    uint32_t objectVersion = 0, canvasVersion = 0;
    Matrix toCanvas;
    bool stale = true;    // has to be painted
    bool changed = false; // its vertices on the canvas have to be written again
    bool hasText = false;
    int onCanvas = -1; // its first vertex on the canvas; -1: it was left out

    // Pixels per unit on the screen, for which letters are drawn.
    float pixels = 0;
    float seenPixels = 0;
    int steadyFrames = 0;
    uint32_t letters = 0; // Glyphs::generation() when it was painted
    uint32_t fonts = 0;   // Font::changes() when it was painted

    std::vector<Vertex> vertices;
    std::vector<Part> parts;
    Rect bounds;
    Ref<Material> material; // current one of the brush
    uint32_t number = 0;    // grows with each item that joins
    int place = -1;         // index among the items of its canvas

    static inline size_t texturesPerCall = 0; // at most 8; 0: what suits the renderer

    // Appends quads and returns their first vertex.
    Vertex* add(const Texture* texture, int quads, bool text = false, Vector2 anchor = {});
};

uint32_t premultiplied(Color color);

// Compiles one of the shaders with which canvases draw; false after the last one. See WarmUp.h.
bool warmUpCanvases(int step);

} // namespace engine

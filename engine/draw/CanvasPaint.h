#pragma once

#include <cstdint>
#include <vector>

#include "engine/draw/Canvas.h"

namespace engine {

// The quads that an item has painted, in the local space of the item's object, grouped by texture and material.
struct CanvasPaint {
    struct Vertex {
        Vector3 place;
        Vector2 uv;
        uint32_t color; // premultiplied, red in the lowest byte
        uint32_t slot;  // index of the texture among those of the draw call
    };
    struct Part {
        Ref<Texture> texture;
        Ref<Material> material;
        int from, count; // range of vertices
        bool text = false;
        Vector2 anchor;    // upper left corner of a text, which is moved to a whole pixel where possible
        uint32_t slot = 0; // index of the texture among those of the draw call
        // Whether the other part can replace this one without changing the draw calls.
        bool isLike(const Part& other) const {
            return texture == other.texture && material == other.material && count == other.count;
        }
    };

    // The members that are compared in each frame come first. The items of a screen are not in the processor's cache,
    // so it saves time to read only the beginning of each.
    const Object* object = nullptr;
    uint32_t objectVersion = 0, canvasVersion = 0;
    Matrix toCanvas;
    bool stale = true; // paint() has to be called
    bool changed = false; // the vertices have to be copied to the canvas again
    bool hasText = false;
    int onCanvas = -1; // index of the item's first vertex in the geometry of the canvas; -1: the item is not visible

    float pixels = 0; // scale of the drawn letters, in screen pixels per unit of the object's local space
    float seenPixels = 0; // screen pixels per unit of the object's local space, in the last frame
    int steadyFrames = 0; // frames since seenPixels last changed
    uint32_t letters = 0; // Glyphs::generation() when the item was painted
    uint32_t fonts = 0; // Font::changes() when the item was painted

    std::vector<Vertex> vertices;
    std::vector<Part> parts;
    Rect bounds;
    Ref<Material> material; // the material for what the brush paints next; null: the default material
    uint32_t number = 0; // position in the order of joining, which decides between items of equal depth
    int place = -1; // index of the item on its canvas

    static inline size_t texturesPerCall = 0; // set only by tests, from 1 to 8; 0: the usual number

    // Appends quads and returns their first vertex.
    Vertex* add(const Texture* texture, int quads, bool text = false, Vector2 anchor = {});
};

uint32_t premultiplied(Color color);

// Compiles the shaders with which canvases draw, one in each call. `step` counts the calls from 0. Returns false in the
// last call. See WarmUp.h.
bool warmUpCanvases(int step);

} // namespace engine

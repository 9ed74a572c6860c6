#pragma once

#include <cstdint>
#include <vector>

#include "engine/draw/Canvas.h"

namespace engine {

// What an item has painted, in units of its own object: quads, grouped by what they are drawn with.
struct CanvasPaint {
    struct Vertex {
        Vector3 place;
        Vector2 uv;
        uint32_t color; // premultiplied, red in the lowest byte
        uint32_t slot;  // which of the textures of its batch
    };
    struct Part {
        Ref<Texture> texture;
        Ref<Material> material;
        int from, count; // vertices
        bool text = false;
        Vector2 anchor;  // of a text: falls on a whole pixel when it can
    };
    std::vector<Vertex> vertices;
    std::vector<Part> parts;
    Rect bounds;
    Ref<Material> material; // the brush's

    // How many pixels one unit has on the screen: letters are drawn for it.
    float pixels = 0;
    float seenPixels = 0;
    int steadyFrames = 0;
    bool hasText = false;

    const Object* object = nullptr;
    uint32_t objectVersion = 0, canvasVersion = 0;
    Matrix toCanvas;
    uint32_t letters = 0; // Glyphs::generation() at the time
    uint32_t fonts = 0;   // Font::changes()
    uint32_t number = 0;  // in the order of joining
    int place = -1;       // among the items of its canvas
    bool stale = true;

    // Room for more quads in one part.
    Vertex* add(const Texture* texture, int quads, bool text = false, Vector2 anchor = {});
};

uint32_t premultiplied(Color color);

} // namespace engine

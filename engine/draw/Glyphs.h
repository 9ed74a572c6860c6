#pragma once

#include <cstdint>

#include "engine/base/Vector.h"

namespace engine {

struct Face;
class Texture;

// Caches letters as pictures on a few shared textures, drawn in exactly the size in which the screen shows them.
class Glyphs {
public:
    struct Look {
        float size = 20;      // pixels
        float outline = 0;    // width in pixels; 0: the letter itself
        float shift = 0;      // to the right, 0..1 of a pixel
        bool bold = false, italic = false;
    };
    struct Picture {
        Texture* texture = nullptr; // null: nothing to draw
        float left = 0, lower = 0;  // in pixels from the letter's origin
        float width = 0, height = 0;
        float u = 0, v = 0, uWidth = 0, vHeight = 0; // v grows downwards from the upper edge
    };
    static const Picture& picture(const Face& face, uint32_t glyph, const Look& look);

    // Grows when the textures were full and have been cleared. Pictures from before are then invalid.
    static uint32_t generation();
    static void forget();
};

} // namespace engine

#pragma once

#include <cstdint>

#include "engine/base/Vector.h"

namespace engine {

struct Face;
class Texture;

// Letters as pictures, in exactly the size in which the screen shows them, all on a few shared textures.
class Glyphs {
public:
    struct Look {
        float size = 20;      // pixels
        float outline = 0;    // pixels around it; 0: the letter itself
        float shift = 0;      // 0..1, of a pixel to the right
        bool bold = false, italic = false;
    };
    struct Picture {
        Texture* texture = nullptr; // none: nothing to see
        float left = 0, lower = 0;  // pixels from the letter's origin
        float width = 0, height = 0;
        float u = 0, v = 0, uWidth = 0, vHeight = 0; // v grows downwards from its upper edge
    };
    static const Picture& picture(const Face& face, uint32_t glyph, const Look& look);

    // When too many letters were used, all are forgotten and this grows: who keeps places of pictures asks anew.
    static uint32_t generation();
    static void forget();
};

} // namespace engine

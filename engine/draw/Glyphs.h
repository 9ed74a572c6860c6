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
        float outline = 0; // pixels by which the letter is thickened, for an outline behind it; 0: the normal letter
        float shift = 0; // fraction of a pixel by which the letter is moved to the right, 0..1
        bool bold = false, italic = false;
    };
    struct Picture {
        Texture* texture = nullptr; // null: nothing to draw
        float left = 0, lower = 0;  // in pixels from the letter's origin
        float width = 0, height = 0;
        float u = 0, v = 0, uWidth = 0, vHeight = 0; // in the texture, 0..1; v is the upper edge and grows downwards
    };
    static const Picture& picture(const Face& face, uint32_t glyph, const Look& look);

    // Returns a number that grows when the full textures are cleared. All earlier pictures are then invalid.
    static uint32_t generation();
    static void forget();
};

} // namespace engine

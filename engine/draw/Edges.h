#pragma once

#include <cstdint>

namespace engine {

// Smooths the stairs along the edges of a picture that was drawn with one sample for each pixel, of four bytes. All else stays
// sharp. A software renderer takes far longer for a shader that does this, since it cannot skip what has no edge.
void smoothEdges(uint8_t* pixels, int width, int height);

} // namespace engine

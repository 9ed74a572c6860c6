#pragma once

#include <cstdint>

namespace engine {

// Smooths jagged edges in a picture of four bytes per pixel that was drawn without multisampling. Everything else stays
// sharp. This is for software renderers: there, a shader would be much slower, since it cannot skip pixels without an
// edge.
void smoothEdges(uint8_t* pixels, int width, int height);

} // namespace engine

#pragma once

struct SDL_Window;

namespace engine {

// Makes a window fill its screen, or gives it its size back.
void setFullScreen(SDL_Window* window, bool on);

} // namespace engine

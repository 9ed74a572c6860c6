#pragma once

struct SDL_Window;

namespace engine {

// Makes a window fill its screen, or gives it its former size.
void setFullScreen(SDL_Window* window, bool on);

} // namespace engine

#pragma once

struct SDL_Window;

namespace engine {

// Makes a window fill its screen (true), or restores its former size (false).
void setFullScreen(SDL_Window* window, bool on);

} // namespace engine

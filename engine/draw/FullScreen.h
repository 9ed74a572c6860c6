#pragma once

struct SDL_Window;

namespace engine {

// Like SDL_SetWindowFullscreen(), but also works on X11 without a window manager.
void setFullScreen(SDL_Window* window, bool on);

} // namespace engine

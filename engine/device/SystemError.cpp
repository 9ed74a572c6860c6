#include "engine/device/SystemError.h"

#include <SDL2/SDL.h>

#include "engine/base/Log.h"
#include "engine/draw/Graphics.h"
#include "engine/store/Files.h"

namespace engine {

void showSystemError(const std::string& text) {
    log::error("{0}", text);
    if (Graphics::mode() == Graphics::Mode::Window)
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, Files::application().c_str(), text.c_str(), nullptr);
}

} // namespace engine

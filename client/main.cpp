#include <cstdio>
#include <filesystem>
#include <string_view>

#include "client/boot/StartGame.h"
#include "client/emulation/Beginning.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/store/Files.h"

using namespace game;

int main(int count, char** arguments) {
    Beginning::startsNew = count > 1 && std::string_view(arguments[1]) == "new";
    Files::setApplication("hearthmarch");
    if (Graphics::start({.title = "Hearthmarch"}) != Graphics::Mode::Window) {
        std::fprintf(stderr,
                     "There is no screen to open a window on. Start the game on a desktop; \"./play picture WorldMap "
                     "out.png\" draws its town into a file.\n");
        return 1;
    }
    Sound::start();
    if (!StartGame(std::filesystem::path(arguments[0]).parent_path() / "package")) return 1;
    while (!World::wantsToQuit()) {
        World::measuredFrame();
        if (Input::wentDown(Key::F11)) Graphics::setFullScreen(!Graphics::isFullScreen());
    }
    World::shutDown();
    Sound::stop();
    Graphics::stop();
}

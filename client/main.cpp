#include <cstdio>
#include <filesystem>

#include "client/boot/StartGame.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/store/Files.h"

using namespace game;

int main(int, char** arguments) {
    Files::setApplication("hearthmarch");
    if (Graphics::start({.title = "Hearthmarch"}) != Graphics::Mode::Window) {
        std::fprintf(stderr, "There is no screen to play on.\n");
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

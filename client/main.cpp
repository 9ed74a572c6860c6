#include <cstdio>
#include <filesystem>
#include <string_view>

#include "client/boot/StartGame.h"
#include "client/boot/Visit.h"
#include "client/emulation/Beginning.h"
#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/store/Files.h"

using namespace game;

int main(int count, char** arguments) {
    const std::string_view wish = count > 1 ? arguments[1] : "";
    Beginning::startsNew = wish == "new";
    Files::setApplication("hearthmarch");
    log::setFile(Files::cacheFolder() + "/log.txt");
    if (Graphics::start({.title = "Hearthmarch", .keepsWindow = true}) != Graphics::Mode::Window) {
        std::fprintf(stderr, "The game cannot open a window: %s.\n", Graphics::whyNoWindow().c_str());
        if (Graphics::mode() == Graphics::Mode::Offscreen)
            std::fprintf(stderr, "\"./play picture WorldMap out.png\" draws its town into a file.\n");
        return 1;
    }
    Sound::start();
    if (!StartGame(std::filesystem::path(arguments[0]).parent_path() / "package")) return 1;
    const bool isFine = wish != "visit" || VisitTown();
    while (wish != "visit" && !World::wantsToQuit()) {
        World::measuredFrame();
        if (Input::wentDown(Key::F11)) Graphics::setFullScreen(!Graphics::isFullScreen());
    }
    World::shutDown();
    Sound::stop();
    Graphics::stop();
    return isFine ? 0 : 1;
}

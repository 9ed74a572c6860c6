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

static constexpr const char* usage = R"(Hearthmarch         starts the game: everything is open, and the purse is full
Hearthmarch new     starts it with a new player
Hearthmarch visit   only walks into the town and back, to check the program
)";

// Returns the folder with the game's content: "package" beside the program, or "share/hearthmarch/package" of an
// installed game.
static std::filesystem::path packageFolder() {
    std::error_code failure;
    const auto program = std::filesystem::read_symlink("/proc/self/exe", failure).parent_path();
    const auto built = program / "package", installed = program.parent_path() / "share/hearthmarch/package";
    return std::filesystem::exists(built, failure) || !std::filesystem::exists(installed, failure) ? built : installed;
}

int main(int count, char** arguments) {
    const std::string_view wish = count > 1 ? arguments[1] : "";
    if (count > 2 || (wish != "" && wish != "new" && wish != "visit")) {
        const bool asks = wish == "--help" || wish == "-h";
        std::fputs(usage, asks ? stdout : stderr);
        return asks ? 0 : 1;
    }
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
    if (!StartGame(packageFolder())) return 1;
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

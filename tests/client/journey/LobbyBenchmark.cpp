// Reports how long the title takes to open, from the start, and the lobby, from the last touch in the title, and what a
// frame costs in the town, on the story's map and on each screen of the lobby, usually and while it opens. The picture is
// small, because a software renderer would take most of the time otherwise. On a busy machine the processor time of the
// main thread tells more than the clock.
//
//     LobbyBenchmark OpenArena OpenStore     only these screens
//     LobbyBenchmark window                  in a window, for which renderers compile other shaders. With software drawing
//                                            and without its cache, set MESA_SHADER_CACHE_DISABLE=true, a screen must
//                                            not freeze for more than 0.1 seconds. SDL_VIDEODRIVER=offscreen hides it.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <string_view>
#include <vector>

#include "client/boot/StartGame.h"
#include "client/lobby/LobbyWay.h"
#include "client/lobby/WorldMapScript.h"
#include "engine/base/Log.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"

using namespace game;

static double seconds() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}
static double threadTime() { // in milliseconds
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

// Without what the renderer takes.
static double drawingBegins = 0, drawing = 0;

static void reportFrames(const char* view, int frames) {
    std::vector<double> costs;
    for (int i = 0; i < frames; i++) {
        const double start = threadTime();
        World::frame(1.0 / 60);
        costs.push_back(threadTime() - start - drawing + Graphics::figures().preparing * 1000);
    }
    std::ranges::sort(costs);
    std::printf("%s: a frame takes %.2f ms, the longest %.2f ms, with %d draw calls and %d triangles\n", view,
                costs[costs.size() / 2], costs.back(), Graphics::figures().drawCalls, Graphics::figures().triangles);
}

// The slowest frame while a screen opens, and the slowest with what the renderer takes of this thread.
static void reportOpening(const char* view) {
    double own = 0, all = 0;
    int slowOwn = 0, slowAll = 0;
    for (int i = 0; i < 90; i++) {
        const double start = threadTime();
        World::frame(1.0 / 60);
        const double whole = threadTime() - start, game = whole - drawing + Graphics::figures().preparing * 1000;
        if (game > own) own = game, slowOwn = i;
        if (whole > all) all = whole, slowAll = i;
    }
    std::printf("%s: opens with a frame of %.1f ms (%d), %.1f ms with drawing (%d)\n", view, own, slowOwn, all,
                slowAll);
}

int main(int count, char** words) {
    std::vector<std::string_view> wanted(words + 1, words + count);
    const bool inWindow = std::erase(wanted, "window") > 0;
    log::setConsole(false);
    if (inWindow) Graphics::start({.width = 320, .height = 180});
    else Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 64, .height = 36});
    if (!StartGame(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package")) return 1;
    log::addReceiver([](const LogEntry& entry) {
        if (entry.message.starts_with("[WorldMapScript] Milli")) std::printf("%s\n", entry.message.c_str());
    });
    World::addTurn(World::Turn::Layout, [] { drawingBegins = threadTime(); });
    World::addTurn(World::Turn::Draw, [] { drawing = threadTime() - drawingBegins; });
    double touched = seconds(), thread = threadTime();
    auto report = [&](const char* what) {
        std::printf("%s after %.2f s, of which the main thread worked %.2f s\n", what, seconds() - touched,
                    (threadTime() - thread) / 1000);
        touched = seconds();
        thread = threadTime();
    };
    auto isOpen = [] {
        const WorldMapScript* lobby = UtilFunctions::GetWorldMapScript();
        return lobby && lobby->IsReady() && !findObject("Loading_PageDoor");
    };
    while (!isOpen()) {
        World::measuredFrame();
        if (Object* touch = findObject("Touch"); touch && currentScene() == "Title") {
            report("The title answers");
            touch->send("OnClick");
        }
    }
    report("The lobby answers");
    reportFrames("The town", 300);
    UtilFunctions::GetWorldMapScript()->SwitchTownToWorldMap();
    reportOpening("The story's map");
    reportFrames("The story's map", 300);
    TellLobby("ReturnMap");
    for (const LobbyWay* way : LobbyWay::all()) {
        if (!way->open.name || !way->close.name) continue;
        if (!wanted.empty() && std::ranges::find(wanted, way->open.name) == wanted.end()) continue;
        TellLobby(std::string(way->open.name));
        reportOpening(way->open.name);
        reportFrames(way->open.name, 60);
        TellLobby(std::string(way->close.name));
        World::run(90);
    }
    World::reset();
    Graphics::stop();
}

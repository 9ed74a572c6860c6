// Reports how long the title takes to open, from the start, and the lobby, from the last touch in the title, and what a
// frame costs in the town, on the story's map and on each screen of the lobby. The picture is small, because a software renderer would take most of
// the time otherwise. On a busy machine the processor time of the main thread tells more than the clock.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <filesystem>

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

int main() {
    log::setConsole(false);
    Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 64, .height = 36});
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
    reportFrames("Opening the story's map", 3);
    reportFrames("The story's map", 300);
    TellLobby("ReturnMap");
    for (const LobbyWay* way : LobbyWay::all()) {
        if (!way->open.name || !way->close.name) continue;
        TellLobby(std::string(way->open.name));
        World::run(90);
        reportFrames(way->open.name, 60);
        TellLobby(std::string(way->close.name));
        World::run(90);
    }
    World::reset();
    Graphics::stop();
}

// Prints how long each stage of a start takes, until the lobby is reached. Frames run as fast as they can, so fades and
// waits for the player take no time.
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <vector>

#include "client/boot/StartGame.h"
#include "engine/base/Log.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"

using namespace game;

int main() {
    using Clock = std::chrono::steady_clock;
    struct Mark {
        const char* begins; // how the first log line of the stage begins
        const char* stage;
        double seconds;
    };
    std::vector<Mark> marks = {{"", "application's own files, splash", 0},
                               {"ApplyOption", "title scene, version", 0},
                               {"Startup", "common bundles", 0},
                               {"[AssetBundle] Use LocalAsset: localization", "texts", 0},
                               {"[AssetBundle] Use LocalAsset: table", "tables", 0},
                               {"GDT::InitializeAllAsync Done", "login", 0},
                               {"loadScene: 000_WorldMap", "lobby scene", 0}};
    size_t stage = 0;
    auto last = Clock::now();
    const auto start = last;
    auto next = [&] {
        auto now = Clock::now();
        marks[stage].seconds = std::chrono::duration<double>(now - last).count();
        last = now;
        stage++;
    };
    log::setConsole(false);
    log::addReceiver([&](const LogEntry& entry) {
        if (stage + 1 < marks.size() && entry.message.starts_with(marks[stage + 1].begins)) next();
    });
    if (!StartGame(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package")) return 1;
    for (int frame = 0; frame < 5000 && currentScene() != "WorldMap"; frame++) {
        World::frame(1.0 / 30);
        if (Object* touch = findObject("Touch")) touch->send("OnClick");
    }
    if (currentScene() != "WorldMap") return std::fprintf(stderr, "The lobby was not reached\n"), 1;
    next();
    const double whole = std::chrono::duration<double>(Clock::now() - start).count();
    for (auto& mark : marks)
        std::printf("%-34s %5.1f %%  %7.1f ms\n", mark.stage, mark.seconds / whole * 100, mark.seconds * 1000);
    std::printf("%-34s          %7.1f ms\n", "all", whole * 1000);
}

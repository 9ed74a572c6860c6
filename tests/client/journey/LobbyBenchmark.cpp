// Measures how long the title takes to open after the start, and the lobby after the touch of the title. Then it opens
// and leaves each screen of the lobby, and prints three durations of the longest frame: the work of the main thread
// without the graphics driver, which should take less than 8 ms, this work with the driver, and the real time. On a
// busy machine only the first duration is reliable; compare the lowest values of several runs.
//
//     LobbyBenchmark OpenArena               only the screen that the lobby's operation OpenArena opens
//     LobbyBenchmark OpenGuildWar/Defence    the screen of OpenGuildWar, and then what its button "Defence" opens
//     LobbyBenchmark window                  draws in a window, for which renderers compile other shaders
//
// SDL_VIDEODRIVER=offscreen hides the window. With a software renderer and without its shader cache
// (MESA_SHADER_CACHE_DISABLE=true), a screen in the window must not freeze for more than 0.1 seconds.
//
// At the end it prints how much memory the process has held at most (VmHWM), holds now (VmRSS), and holds without the
// pages of files (RssAnon). Name a screen twice to see what it leaves in memory.
//
// The picture is small, because a software renderer would take most of the time otherwise.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <fstream>
#include <functional>
#include <string>
#include <thread>
#include <vector>

#include "client/model/requests/GuildRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/GuildInfo.h"
#include "client/records/UserInfo.h"
#include "engine/draw/Graphics.h"
#include "tests/client/journey/Drawn.h"
#include "tests/client/journey/Explorer.h"
#include "tests/engine/draw/DriverTime.h"

using namespace game;

static double clockTime() { // in milliseconds
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// What one frame costs, in milliseconds.
struct Cost {
    double own = 0; // work of the main thread, without the graphics driver
    double thread = 0; // work of the main thread, with the graphics driver
    double clock = 0; // real time

    // Measures a frame, then waits until the next one is due in the game, so that background threads get their time,
    // too.
    template <class F>
    static Cost of(F frame) {
        const double began = clockTime(), start = threadTime(), driver = DriverTime::spent;
        frame();
        const double thread = threadTime() - start, clock = clockTime() - began;
        std::this_thread::sleep_for(std::chrono::duration<double, std::milli>(1000.0 / 60 - clock));
        return {thread - (DriverTime::spent - driver), thread, clock};
    }
};

static void passFrame() { World::frame(1.0 / 60); }

static std::function<void()> nextTouch; // what the player touches in the next frame; null: nothing

static void reportFrames(const std::string& view, std::function<void()> touched, int frames = 50) {
    nextTouch = std::move(touched);
    std::vector<Cost> costs;
    while (static_cast<int>(costs.size()) < frames) costs.push_back(Cost::of(passFrame));
    const auto longest = [&](double Cost::* part) { return std::ranges::max_element(costs, {}, part); };
    const auto own = longest(&Cost::own);
    std::vector<Cost> later(costs.begin() + frames / 2, costs.end());
    std::ranges::sort(later, {}, &Cost::own);
    std::printf("%-28s %6.1f ms in frame %-3d %6.1f ms %6.1f ms | %5.2f ms %4d draw calls %6d triangles\n",
                view.c_str(), own->own, static_cast<int>(own - costs.begin()), longest(&Cost::thread)->thread,
                longest(&Cost::clock)->clock, later[later.size() / 2].own, Graphics::figures().drawCalls,
                Graphics::figures().triangles);
    std::fflush(stdout);
}

// Measures each step of a route. "OpenGuildWar/Defence", for example, calls the lobby's operation `OpenGuildWar`, and
// then presses the button "Defence".
static void follow(const std::string& route) {
    const auto steps = split(route, '/');
    reportFrames(steps[0], [&] {
        if (steps[0] == "Stage") Journey::choose(WORLD_TYPE::DUNGEON, 1, 1);
        else TellLobby(steps[0]);
    });
    for (size_t i = 1; i < steps.size(); i++) {
        Object* button = Journey::pressable(steps[i]);
        for (int wait = 0; wait < 200 && !(button && Journey::reaches(*button)); wait++) {
            Drawn::pass(1);
            button = Journey::pressable(steps[i]);
        }
        if (!button) return (void)std::printf("%s has no button \"%s\"\n", steps[i - 1].c_str(), steps[i].c_str());
        reportFrames("  " + steps[i], [&] { button->send("OnClick"); });
    }
}

static void goHome() {
    Drawn::pass(90); // without drawing, which would take long
    Journey::returnToTown();
}

static std::vector<std::string> allRoutes() {
    std::vector<std::string> routes = Explorer::ways();
    std::erase(routes, "OpenGuildWar");
    for (const char* own : {"SwitchTownToWorldMap", "Stage/Enter", "OpenMyInfoPopup", "OpenOptionMenu",
                            "OpenDungeonSubMenu", "OpenShopSubMenu", "OpenGuildWar/Defence", "OpenGuildWar/Enter"})
        routes.emplace_back(own);
    return routes;
}

// Lets the player join a guild, and loads his progress in the story.
static void preparePlayer() {
    UserDataManager& user = *UserDataManager::Instance;
    const auto wait = [&](Task<> request) {
        const auto running = user.start(std::move(request));
        Journey::until([&] { return !running.isRunning(); });
    };
    Journey::save(PARTY_TYPE::DUNGEON);
    wait(user.world().GetWorldInfo(WORLD_TYPE::DUNGEON));
    ListOf<GuildInfo> guilds;
    wait(user.guild().GetGuildRecommentList(true, [&](auto all) { guilds = all; }));
    for (auto& guild : *guilds)
        if (guild->join_free && guild->members > 3 && user.userinfo->guildId == 0)
            wait(user.guild().RequestGuildJoin(guild->id));
}

int main(int count, char** words) {
    std::vector<std::string> routes(words + 1, words + count);
    const bool inWindow = std::erase(routes, "window") > 0;
    log::setConsole(false);
    DriverTime::watch();
    Greetings::areOn = Lessons::areOn = false; // these would cover what is touched
    World::addTurn(World::Turn::Input, [] {
        if (const auto happens = std::exchange(nextTouch, nullptr)) happens();
    });
    if (inWindow) Graphics::start({.width = 320, .height = 180});
    else Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 64, .height = 36});
    if (!StartGame(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "package")) return 1;
    log::addReceiver([](const LogEntry& entry) {
        if (entry.message.starts_with("[WorldMapScript] Milli")) std::printf("%s\n", entry.message.c_str());
    });
    double touched = clockTime(), thread = threadTime();
    const auto report = [&](const char* what) {
        std::printf("%s after %.2f s, of which the main thread worked %.2f s\n", what, (clockTime() - touched) / 1000,
                    (threadTime() - thread) / 1000);
        touched = clockTime();
        thread = threadTime();
    };
    const auto isOpen = [] {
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
    preparePlayer();
    std::printf("\nThe longest frame while it opens, without drawing, with it, and by the clock | a frame later\n");
    reportFrames("The town", [] {});
    for (const std::string& route : routes.empty() ? allRoutes() : routes) {
        follow(route);
        reportFrames("  and back", [] { Input::feedKey(Key::Back, true); }, 12);
        Input::feedKey(Key::Back, false);
        goHome();
    }
    std::ifstream memory("/proc/self/status");
    for (std::string line; std::getline(memory, line);)
        if (line.starts_with("VmRSS") || line.starts_with("RssAnon") || line.starts_with("VmHWM"))
            std::printf("%s\n", line.c_str());
    World::reset();
    Graphics::stop();
}

#include "tools/picture/Frames.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <vector>

#include "client/battle/Battle.h"
#include "client/battle/EnterBattleInfo.h"
#include "client/battle/PlayerController.h"
#include "client/data/GameDataTable.h"
#include "client/data/Monsters.h"
#include "client/data/Waves.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/WarmUp.h"

using namespace engine;

namespace picture {

static double processorTime() { // milliseconds for which this thread has worked
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1000 + static_cast<double>(time.tv_nsec) / 1e6;
}

static double drawingBegins = 0, drawing = 0;

static void addMonsters(int units) {
    using namespace game;
    Battle& battle = *Battle::Current();
    const EnterBattleInfo& info = *battle.BATTLE_INFO();
    const auto& tables = GameDataTable::Instance();
    const auto wave = tables.GetStageData(info.world, info.Act, info.Stage, info.difficult).front();
    for (PlayerController& unit : componentsOf<PlayerController>()) units -= !unit.IsDead();
    auto monsters = tables.GetMonsterInfos(wave->waveNo);
    std::erase(monsters, nullptr); // positions without a monster
    tables.LoadPrefabs(monsters);
    for (size_t i = 0; i < static_cast<size_t>(std::max(units, 0)) && !monsters.empty(); i++)
        battle.InstantiateMob(*monsters[i % monsters.size()], 1, false);
    for (PlayerController& unit : componentsOf<PlayerController>()) unit.bTutorialUndead = true;
}

void measureFrames(int units) {
    addMonsters(units);
    const auto warm = game::Battle::Current()->start(warmUpAll()); // prepares drawing, as before each battle
    while (warm.isRunning()) World::frame(1.0 / 30);
    World::run(3); // the first frames take longer than usual
    World::addTurn(World::Turn::Layout, [] { drawingBegins = processorTime(); });
    World::addTurn(World::Turn::Draw, [] { drawing = processorTime() - drawingBegins; });
    struct Frame {
        double own, all;
        int number;
    };
    std::vector<Frame> frames;
    int drawCalls = 0, triangles = 0;
    const auto begin = std::chrono::steady_clock::now();
    const clock_t allThreads = clock();
    for (int i = 0; i < 120; i++) {
        const double start = processorTime();
        World::frame(1.0 / 30);
        const double all = processorTime() - start;
        frames.push_back({all - drawing + Graphics::figures().preparing * 1000, all, i});
        drawCalls = std::max(drawCalls, Graphics::figures().drawCalls);
        triangles = std::max(triangles, Graphics::figures().triangles);
    }
    Graphics::picture(); // waits until all is drawn
    const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - begin;
    const double work = static_cast<double>(clock() - allThreads) * 1000 / CLOCKS_PER_SEC;
    std::ranges::sort(frames, {}, &Frame::own);
    std::printf(
        "%s, quality %d: the game takes %.2f ms of a frame, usually; at most %d draw calls and %d triangles; %.0f "
        "frames a second, and %.0f ms of a frame in all threads\n",
        Graphics::cardName().c_str(), Graphics::quality(), frames[frames.size() / 2].own, drawCalls, triangles,
        static_cast<double>(frames.size()) / passed.count(), work / static_cast<double>(frames.size()));
    for (size_t i = 0; i < 3; i++) {
        const Frame& slow = frames[frames.size() - 1 - i];
        std::printf("  frame %d: %.1f ms, %.1f with drawing\n", slow.number, slow.own, slow.all);
    }
}

} // namespace picture

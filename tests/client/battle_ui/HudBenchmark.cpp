// Reports how much time the screen of a crowded battle takes in each frame.
#include <algorithm>
#include <cstdio>
#include <ctime>

#include "client/battle_ui/hud/UIBattleHUD.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

constexpr int heroes = 5, monsters = 15, numbers = 100, frames = 600;
constexpr double frame = 1.0 / 60;

double threadTime() { // CPU time of this thread in milliseconds, without other threads that draw
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

// Returns the median time of a frame in milliseconds. With `hud`, about a hundred damage numbers are always shown.
double frameCost(UIBattleHUD* hud) {
    std::vector<PlayerController*> units = findAll<PlayerController>();
    std::vector<double> costs;
    double due = 0;
    for (int i = 0; i < frames; i++) {
        const double start = threadTime();
        for (due += hud ? numbers * frame : 0; due >= 1; due--)
            hud->OnDamage(*units[static_cast<size_t>(gameRandom().range(0, heroes + monsters))], 1234, i % 10 == 0);
        World::frame(frame);
        costs.push_back(threadTime() - start);
    }
    std::ranges::nth_element(costs, costs.begin() + frames / 2);
    return costs[frames / 2];
}

void report() {
    // A small picture, so that drawing without a graphics card takes little time.
    Graphics::start({.mode = Graphics::Mode::Offscreen, .width = 64, .height = 36});
    BattleGround ground;
    ground.screen->object().destroyNow();
    Object& view = World::make("Camera");
    view.setTag("MainCamera");
    view.add<Camera>();
    view.transform().setPosition({0, 2, -9});
    Object& root = clone(*loadTemplate("BattleHUD"));
    root.setName("UI Root");
    for (int i = 0; i < heroes; i++) ground.hero(1100, 10, i).bTutorialUndead = true;
    for (int i = 1; i < monsters; i++) ground.monster(900100, 10, i).bTutorialUndead = true;
    PlayerController& boss = ground.monster(902100, 10, 0);
    boss.bTutorialUndead = boss.Boss = true;
    ground.entry.world = WORLD_TYPE::ARENA_OFFENSE;
    ground.begin(true).GroundSize = 50;
    World::run(120);

    const double with = frameCost(root.component<UIBattleHUD>());
    root.hide();
    const double without = frameCost(nullptr);
    std::printf("The screen takes %.2f ms of a frame; the fight below it takes %.2f ms: a ratio of %.2f\n",
                with - without, without, (with - without) / without);
}

} // namespace
} // namespace game

int main() { game::report(); }

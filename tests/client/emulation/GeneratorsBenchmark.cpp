// Measures how long it takes to create a hero, an item and a rune with the tables of the game.
#include <benchmark/benchmark.h>

#include "tests/client/emulation/Emulation.h"

using namespace game;

static void hero(benchmark::State& state) {
    Emulation device;
    for (auto _ : state) benchmark::DoNotOptimize(device.player.CreateCharacter(87403, 6, 40));
}
static void randomHero(benchmark::State& state) {
    Emulation device;
    for (auto _ : state) benchmark::DoNotOptimize(device.player.CreateHero(0, 0));
}
static void item(benchmark::State& state) {
    Emulation device;
    const int level = static_cast<int>(state.range(0));
    for (auto _ : state)
        benchmark::DoNotOptimize(
            device.player.CreateItemNew(ITEM_SET::SetATK, ITEM_TYPE::SWORD, ITEM_GRADE::LEGEND, 6, level));
}
static void rune(benchmark::State& state) {
    Emulation device;
    const int level = static_cast<int>(state.range(0));
    for (auto _ : state)
        benchmark::DoNotOptimize(device.player.CreateNewRune(RUNE_TYPE::Rune1, RUNE_GRADE::LEGEND, level));
}
BENCHMARK(hero);
BENCHMARK(randomHero);
BENCHMARK(item)->Arg(1)->Arg(10);
BENCHMARK(rune)->Arg(1)->Arg(3);
BENCHMARK_MAIN();

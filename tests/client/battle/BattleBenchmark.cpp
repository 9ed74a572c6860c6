#include <benchmark/benchmark.h>

#include "client/battle/skills/Skill_Attack.h"
#include "client/battle/skills/Skill_Heal.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

constexpr int heroes = 5, monsters = 15;
constexpr float length = 180;

// Nobody can die, so that each simulated second takes the same work.
void BM_Battle(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        {
            BattleGround ground;
            for (int i = 0; i < heroes; i++) ground.hero<Skill_Attack, Skill_Heal>(1100, 10, i).bTutorialUndead = true;
            for (int i = 0; i < monsters; i++) ground.monster<Skill_Attack>(900100, 10, i).bTutorialUndead = true;
            const Battle& battle = ground.begin(true);
            state.ResumeTiming();
            ground.run(battle, length, 30);
            state.PauseTiming();
        }
        state.ResumeTiming();
    }
    state.counters["simulated"] = benchmark::Counter(length, benchmark::Counter::kIsIterationInvariantRate);
}
BENCHMARK(BM_Battle)->Unit(benchmark::kMillisecond);

// Shows the speed of the machine, for comparison with BM_Battle: calculates the distances between the same number of
// units, once for each step of that battle.
void BM_Distances(benchmark::State& state) {
    std::vector<Vector3> places(heroes + monsters);
    for (auto& place : places) place = {gameRandom().unit(), 0, gameRandom().unit()};
    for (auto _ : state)
        for (int step = 0; step < static_cast<int>(length * 50); step++)
            for (auto& a : places)
                for (auto& b : places) benchmark::DoNotOptimize(distance(a, b));
}
BENCHMARK(BM_Distances)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game

BENCHMARK_MAIN();

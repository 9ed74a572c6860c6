// Lets parties fight every stage of the story or of another world, for balancing the tables. Reports who wins and how
// long it takes: for a party of the monsters' level, and for one that is a third weaker.
//
//     build/StagesBenchmark                             the heroes 1100,3100,11100,32500
//     build/StagesBenchmark 28500,39500,28200,54200 7   other heroes, and other random numbers
//     build/StagesBenchmark 1100,3100,11100,32500 1 SOUL  the soul dungeon
#include <cstdio>

#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

struct Outcome {
    float seconds;
    bool isWon;
};

std::vector<int> party{1100, 3100, 11100, 32500};
uint64_t seed = 1;
WORLD_TYPE world = WORLD_TYPE::DUNGEON;

Outcome fight(int act, int stage, DUNGEON_DIFFICULTY difficulty, int level) {
    BattleGround ground(seed, world, act, stage, difficulty);
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(world), 1);
    int place = 0;
    for (int hero : party) ground.heroOfLevel(hero, level, place++);
    const float seconds = ground.runStage(600);
    const auto& results = ground.screen->results;
    return {seconds, !results.empty() && results.front() == Battle::WIN};
}

void report() {
    int count = 0, fitting = 0, weaker = 0;
    std::printf("stage   difficulty  level   of this level      a third weaker\n");
    for (auto difficulty : {DUNGEON_DIFFICULTY::EASY, DUNGEON_DIFFICULTY::HARD, DUNGEON_DIFFICULTY::HELL})
        for (int act = 1; act <= 12; act++)
            for (int stage = 1; stage <= 10; stage++) {
                const int level = BattleGround::levelOf(act, stage, difficulty, world);
                if (level == 0) continue;
                const Outcome own = fight(act, stage, difficulty, level),
                              less = fight(act, stage, difficulty, level * 2 / 3);
                count++;
                fitting += own.isWon;
                weaker += less.isWon;
                std::printf("%2d-%-2d   %-10s  %5d   %-4s in %3.0f s      %-4s in %3.0f s\n", act, stage,
                            std::string(enumText(difficulty)).c_str(), level, own.isWon ? "wins" : "lost",
                            static_cast<double>(own.seconds), less.isWon ? "wins" : "lost",
                            static_cast<double>(less.seconds));
            }
    std::printf("%d stages: %d are won by a party of their level, %d by one that is a third weaker\n", count, fitting,
                weaker);
}

} // namespace
} // namespace game

int main(int count, char** arguments) {
    if (count > 1) {
        game::party.clear();
        for (auto number : engine::split(arguments[1], ',')) game::party.push_back(engine::toInt(number));
    }
    if (count > 2) game::seed = static_cast<uint64_t>(engine::toInt(arguments[2]));
    if (count > 3) game::world = engine::toEnum<game::WORLD_TYPE>(arguments[3]);
    game::report();
}

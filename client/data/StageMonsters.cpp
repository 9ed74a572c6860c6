/*
 * Collects the monsters of all waves in one stage or a whole act from the tables, keeps the one
 * with the highest level for each pair of number and type, and sorts the result by type.
 */
#include "client/data/StageMonsters.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Monsters.h"
#include "client/data/Waves.h"
#include "engine/base/Format.h"

namespace game {

std::vector<Shared<SMonsterInfo>> monstersOf(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) {
    const auto& tables = GameDataTable::Instance();
    OrderedMap<std::string, Shared<SMonsterInfo>> kinds;
    // Stage 0 runs the loop from 1 to the act's stage count, stage 4 for 4 alone.
    const int last = stage > 0 ? stage : tables.GetStageCount(world, act, difficulty);
    for (int number = std::max(stage, 1); number <= last; number++)
        for (auto& wave : tables.GetStageData(world, act, number, difficulty)) {
            const auto monsters = tables.GetMonsterInfos(wave->waveNo);
            tables.LoadPrefabs(monsters);
            for (auto& monster : monsters) {
                if (monster->No == 0) continue;
                Shared<SMonsterInfo>& strongest = kinds[format("{0}_{1}", monster->No, enumText(monster->monsterType))];
                // At equal levels the monster met first stays.
                if (!strongest || monster->Level > strongest->Level) strongest = monster;
            }
        }
    std::vector<Shared<SMonsterInfo>> sorted;
    for (auto& [kind, monster] : kinds) sorted.push_back(monster);
    // Stable, so monsters of one type stay as `kinds` lists them.
    std::ranges::stable_sort(sorted, std::greater(), [](auto& monster) { return monster->monsterType; });
    return sorted;
}

} // namespace game

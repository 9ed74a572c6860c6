/*
 * Builds the bosses and elites of a guild raid stage and adds up their health. Waves are looked up
 * by zone, their monsters are loaded and given their final stats by ModifyStat, and bosses then
 * grow with the number of won raids. Elites don't grow. ModifyStat has to run before the growth,
 * because the growth is computed from the stats it leaves.
 */
#include "client/data/GuildRaidBosses.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/Monsters.h"
#include "client/data/Stages.h"
#include "client/data/Waves.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/base/Number.h"

namespace game {

// A double holds whole numbers exactly up to 2^53, far above the range of int, so the detour loses
// nothing for such values.
static int clampedToInt(int64_t value) { return roundToInt(static_cast<double>(value)); }

// Adds a tenth of the base value per won raid, without compounding. 1005 after 3 raids gives 1005
// + 3015 / 10 = 1306. Multiplying first in 64 bits avoids overflow and drops the fraction only
// once.
static int grown(int value, int clears) { return clampedToInt(value + int64_t(clears) * value / 10); }

Shared<SMonsterInfo> GetModifyBossInfo(const Shared<SMonsterInfo>& priInfo, int raidClearCount) {
    // In these cases the caller gets the same object back, not a copy.
    if (raidClearCount < 1 || !priInfo->statInfo) return priInfo;
    auto boss = priInfo->Clone();
    // The clone gets its own stats object, so the changes below can't reach the stats of
    // `priInfo`.
    boss->statInfo = make<CharacterStatInfo>(*priInfo->statInfo);
    CharacterStatInfo& stats = *boss->statInfo;
    stats.ATK = grown(stats.ATK, raidClearCount);
    stats.HP = stats.HPMaximum = grown(stats.HPMaximum, raidClearCount);
    for (size_t i = 0; i < boss->usedSkillLevel.size() && i < boss->usedSkills.size(); i++) {
        // usedSkills counts from 1, while this lookup takes an index from 0. After 3 won raids a
        // skill has level 4, or its highest level if that is lower.
        const int highest = GameDataTable::Instance().GetSkillLevelMax(boss->No, boss->usedSkills[i] - 1);
        boss->usedSkillLevel[i] = std::min(highest, raidClearCount + 1);
    }
    return boss;
}

static std::vector<Shared<SMonsterInfo>> monstersOf(const SWaveInfo& wave) {
    const GameDataTable& tables = GameDataTable::Instance();
    auto monsters = tables.GetMonsterInfos(wave.waveNo);
    tables.LoadPrefabs(monsters);
    // Callers read monsterType and statInfo without checks and rely on this filter.
    std::erase_if(monsters, [](auto& monster) { return !monster || !monster->statInfo; });
    return monsters;
}

std::vector<Shared<SMonsterInfo>> GetZoneLeaders(const WorldDungeonRewardData& stage, int zone, int raidClearCount) {
    constexpr size_t maxElites = 4;
    const auto waves =
        GameDataTable::Instance().GetWaveData(stage.world, stage.act, stage.stage, zone, stage.difficulty);
    std::vector<Shared<SMonsterInfo>> bosses, elites;
    if (waves.empty()) return bosses;
    // Only the first wave of the zone counts here, whereas GetZoneBoss goes through all waves.
    for (auto& monster : monstersOf(*waves.front())) {
        monster->ModifyStat();
        if (monster->monsterType == MonsterType::Boss) bosses.push_back(GetModifyBossInfo(monster, raidClearCount));
        else if (monster->monsterType == MonsterType::Elite && elites.size() < maxElites) elites.push_back(monster);
    }
    if (bosses.empty()) return bosses;
    // Keeps the first boss only. Elites are collected separately because they may come before the
    // boss in the wave.
    bosses.resize(1);
    bosses.insert(bosses.end(), elites.begin(), elites.end());
    return bosses;
}

// Calls f with the waves of each zone.
template <class F>
static void eachZone(const WorldDungeonRewardData& stage, F f) {
    const GameDataTable& tables = GameDataTable::Instance();
    const int zones = tables.GetZoneCount(stage.world, stage.act, stage.stage, stage.difficulty);
    for (int zone = 1; zone <= zones; zone++)
        f(tables.GetWaveData(stage.world, stage.act, stage.stage, zone, stage.difficulty));
}

std::vector<Shared<SMonsterInfo>> GetZoneBoss(const WorldDungeonRewardData& rewardData, int raidClearCount) {
    std::vector<Shared<SMonsterInfo>> bosses;
    eachZone(rewardData, [&](const auto& waves) {
        for (auto& wave : waves)
            for (auto& monster : monstersOf(*wave)) {
                monster->ModifyStat();
                if (monster->monsterType != MonsterType::Boss) continue;
                bosses.push_back(GetModifyBossInfo(monster, raidClearCount));
                // Leaves only the loop over monsters, so each wave contributes at most one boss.
                break;
            }
    });
    return bosses;
}

int GetAllBossHP(const WorldDungeonRewardData& currentData, int raidClearCount) {
    int64_t sum = 0;
    for (auto& boss : GetZoneBoss(currentData, raidClearCount)) sum += boss->statInfo->HPMaximum;
    return clampedToInt(sum);
}

int GetAllEliteHP(const WorldDungeonRewardData& currentData) {
    int64_t sum = 0;
    eachZone(currentData, [&](const auto& waves) {
        if (waves.empty()) return;
        for (auto& monster : monstersOf(*waves.front())) {
            monster->ModifyStat();
            if (monster->monsterType == MonsterType::Elite) sum += monster->statInfo->HPMaximum;
        }
    });
    return clampedToInt(sum);
}

int GetAllZoneHP(const WorldDungeonRewardData& currentData, int raidClearCount) {
    // Two int values can add up to more than an int holds, so the sum is made in 64 bits.
    return clampedToInt(int64_t(GetAllBossHP(currentData, raidClearCount)) + GetAllEliteHP(currentData));
}

} // namespace game

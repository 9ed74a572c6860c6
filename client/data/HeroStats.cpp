#include "client/data/HeroStats.h"

#include <algorithm>
#include <cmath>

#include "client/data/Constants.h"
#include "client/data/Heroes.h"
#include "client/data/Tables.h"
#include "client/records/CharacterStatInfo.h"
#include "engine/base/Number.h"

namespace game {

// The stats must be the same on every processor and on the server, so a multiplication and an addition must not be
// fused into one operation, which would round only once.
#pragma STDC FP_CONTRACT OFF

// Rounds to a tenth first: 103.46 becomes 103.5, and then 104.
static float roundedTwice(float value) { return std::nearbyint(std::nearbyint(value * 10) / 10); }

float GameDataTable::CalcStat(float original_stat, float level_state, float job_state) {
    return roundedTwice(original_stat * level_state * job_state + original_stat);
}

int GameDataTable::CalcStatResult(float stat) { return roundToInt(roundedTwice(stat)); }

// The table has the stats at BASE_1STAR_LEVEL. The stats at other levels are computed level by level, because they are
// rounded at each level.
CHeroLevelData GameDataTable::GetHeroLevelData(int vnum, int real_level) const {
    auto& levelStates = tables->heroLevelStateDataDict;
    int level = std::max(real_level, 1);
    if (!levelStates.contains(level))
        level = levelStates.empty() ? 0 : std::max(std::prev(levelStates.end())->first, 0);

    auto hero = GetHeroInfo(vnum);
    if (!hero) throw MissingKeyError(format("[GetHeroLevelData]Not found vnum : {0}", vnum));
    auto* job = tables->heroStateDataDict.find(hero->Job);
    if (!job) throw MissingKeyError(format("[GetHeroLevelData]Not found job : {0}", enumText(hero->Job)));

    // Caches the stats from BASE_1STAR_LEVEL to `level`, since lists of heroes need the same levels again and again.
    const bool upwards = level >= Constants::BASE_1STAR_LEVEL;
    auto& growth = tables->heroGrowth[vnum][upwards];
    if (growth.empty())
        growth.push_back(
            {static_cast<float>(hero->BaseATK), static_cast<float>(hero->BaseDEF), static_cast<float>(hero->BaseHP)});
    const auto steps = static_cast<size_t>(std::abs(level - Constants::BASE_1STAR_LEVEL));
    while (growth.size() <= steps) {
        const int distance = static_cast<int>(growth.size());
        const int at = Constants::BASE_1STAR_LEVEL + (upwards ? distance : -distance);
        auto* state = levelStates.find(at);
        if (!state) throw MissingKeyError(format("[GetHeroLevelData]Not found level : {0}", at));
        const HeroGrowth& before = growth.back();
        growth.push_back({CalcStat(before.atk, (*state)->AttackLevelState, (*job)->AttackState),
                          CalcStat(before.def, (*state)->DefenseLevelState, (*job)->DefenseState),
                          CalcStat(before.hp, (*state)->HealthLevelState, (*job)->HealthState)});
    }
    const auto [atk, def, hp] = growth[steps];

    CHeroLevelData stats;
    stats.ATK = CalcStatResult(atk);
    stats.DEF = CalcStatResult(def);
    stats.HP = CalcStatResult(hp);
    stats.AtkSpeed = hero->BaseAtkSpeed;
    stats.MoveSpeed = hero->BaseMoveSpeed;
    stats.AtkRange = hero->BaseAtkRange;
    stats.AtkCount = hero->BaseAtkCount;
    stats.CriRate = level < Constants::BASE_1STAR_LEVEL ? 0 : hero->BaseCriRate;
    stats.CriDmgRate = hero->BaseCriDmgRate;
    stats.AccuracyRate = hero->BaseAccuracyRate;
    stats.ResistRate = hero->BaseResistRate;
    stats.RecoveryRate = hero->BaseRecoveryRate;
    return stats;
}

Shared<CharacterStatInfo> GameDataTable::GetCharacterInfo(int star, int no, int level, bool bBossMob) const {
    auto hero = GetHeroInfo(no);
    if (!hero) return nullptr;
    if (!tables->starLevel.contains(star)) {
        ConvertRealLevelToStarLevel(level, star, level);
        // Ranks above 6 belong to transcended heroes, who have six stars and additional levels.
        if (star > Constants::MAX_STARS) {
            level += GetMinLevel(star) - GetMinLevel(Constants::MAX_STARS);
            star = Constants::MAX_STARS;
        }
        level = std::max(level, 1);
    }

    auto unit = make<CharacterStatInfo>();
    unit->No = hero->vnum;
    unit->Description = hero->Name;
    unit->Kinship = hero->Kinship;
    unit->prefab_path = hero->MODEL();
    unit->face_path = hero->FACE();
    unit->NAME = hero->NAME();
    unit->STAR_RATE = star;
    unit->LEVEL = level;
    unit->Type = hero->Prop;
    unit->Job = bBossMob ? JOB_TYPE::Boss : hero->Job;
    unit->AIPattern = hero->AIPattern;

    CHeroLevelData stats = GetHeroLevelData(no, ConvertLevelToRealLevel(star, level));
    unit->HP = unit->HPMaximum = stats.HP;
    unit->ATK = stats.ATK;
    unit->DEF = stats.DEF;
    unit->CriRate = stats.CriRate;
    unit->CriDmgRate = stats.CriDmgRate;
    unit->AtkSpeed = stats.AtkSpeed;
    unit->AtkCount = stats.AtkCount;
    unit->MoveSpeed = stats.MoveSpeed;
    unit->AtkRange = stats.AtkRange;
    unit->AccuracyRate = stats.AccuracyRate;
    unit->ResistRate = stats.ResistRate;
    unit->RecoveryRate = stats.RecoveryRate;
    return unit;
}

} // namespace game

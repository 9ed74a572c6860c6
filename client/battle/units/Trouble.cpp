#include "client/battle/units/Trouble.h"

#include <algorithm>
#include <tuple>

#include "client/battle/Units.h"
#include "client/battle/units/StatusRules.h"

namespace game {

bool isInTrouble(const PlayerController& hero) { return !hero.IsDead() && hero.HPRate() < 0.4f; }

static int healPriority(JOB_TYPE job) {
    switch (job) {
        case JOB_TYPE::Tanker: return 500;
        case JOB_TYPE::Melee: return 400;
        case JOB_TYPE::Ranged: return 300;
        case JOB_TYPE::Support: return 200;
        case JOB_TYPE::Healer: return 100;
        default: return 0;
    }
}

std::vector<PlayerController*> healable(std::vector<PlayerController*> units) {
    const auto isUnhealed = [](const PlayerController* unit) { return unhealedWordsOf(*unit) != nullptr; };
    if (!std::ranges::all_of(units, isUnhealed)) std::erase_if(units, isUnhealed);
    return units;
}

PlayerController* worstOff(const std::vector<PlayerController*>& units, const PlayerController* healer) {
    const auto first = std::ranges::min_element(units, {}, [&](const PlayerController* unit) {
        return std::tuple(unit->summon_Hero || isTotem(*unit), unit->HPRate(), unit == healer,
                          -healPriority(unit->characterInfo->Job));
    });
    return first == units.end() ? nullptr : *first;
}

std::vector<PlayerController*> assailantsOf(const PlayerController& hero) {
    std::vector<PlayerController*> foes;
    eachUnit(hero.EnemyTag(), [&](PlayerController& foe) {
        const bool isAtHim = !foe.IsDead() && !foe.bMoveState && foe.attackTarget.get() == &hero.object();
        if (isAtHim && !foe.IsGroggy() && foe.IsInAttackRange(hero)) foes.push_back(&foe);
    });
    return foes;
}

} // namespace game

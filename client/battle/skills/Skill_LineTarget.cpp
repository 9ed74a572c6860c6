#include "client/battle/skills/Skill_LineTarget.h"

#include <algorithm>

#include "client/battle/Units.h"

namespace game {

bool Skill_LineTarget::AutoSelect() {
    Skill::AutoSelect();
    AutoSelect_Stone();
    return target != nullptr;
}

static int stonePriority(const PlayerController& unit) {
    switch (unit.characterInfo->Job) {
        case JOB_TYPE::Ranged: return 100000;
        case JOB_TYPE::Melee: return 10000;
        case JOB_TYPE::Healer: return 1000;
        case JOB_TYPE::Support: return 100;
        case JOB_TYPE::Tanker: return 10;
        case JOB_TYPE::Boss: return unit.Boss ? 1 : 5;
        default: return 0;
    }
}

bool Skill_LineTarget::AutoSelect_Stone() {
    if (!HasStatus(EffectType::Stone)) return false;
    auto enemies = FindCharacters(owner->EnemyTag());
    std::erase_if(enemies, [](auto* unit) { return unit->IsInvisible(); });
    const auto best = std::ranges::max_element(enemies, {}, [](auto* unit) { return stonePriority(*unit); });
    if (best == enemies.end()) return false;
    target = *best;
    return true;
}

void Skill_LineTarget::OnLineEnd() {
    if (HasStatus(EffectType::Stone)) owner->ResetAggroTarget();
}

REGISTER(Skill_LineTarget, Skill_LineEnemy) {}

} // namespace game

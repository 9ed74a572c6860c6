#include "client/battle/skills/Skill_MarksFirst.h"

#include "client/battle/PlayerController.h"

namespace game {

bool Skill_MarksFirst::AutoSelect() {
    const auto enemies = FindTargets({.ignoreTargetCount = true, .onlyInside = true});
    target = enemies.empty() ? nullptr : enemies.front();
    return target != nullptr;
}

void Skill_MarksFirst::OnSkillAttack(int impact) { Skill::OnSkillAttack(impact); }

} // namespace game

#pragma once

#include "client/battle/skills/Skill_TeleportAttack.h"

namespace game {

// The caster is invisible from the jump to his first strike.
class Skill_TeleportHideAttack : public Skill_TeleportAttack {
public:
    void OnSkillCancel() override;
    void OnSkillAttack(int impact) override;
    Routine SkillAction() override;
};

} // namespace game

#include "client/heroes/growth/SkillLevelUpScript.h"

namespace game {

void SkillLevelUpScript::CaptureSkills(int64_t) {}
void SkillLevelUpScript::ProcessSkillLevelUp() {}

REGISTER(SkillLevelUpScript, Component) { OPERATIONS(ProcessSkillLevelUp); }

} // namespace game

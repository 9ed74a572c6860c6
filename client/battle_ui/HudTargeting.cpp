// Aiming a skill, and the darkness around its caster.
#include "client/battle_ui/UIBattleHUD.h"

namespace game {

void UIBattleHUD::InitSkillInteraction() {}
bool UIBattleHUD::SetSkillInteraction(Skill& skill) { return {}; }
void UIBattleHUD::SelectedSkillInteraction(Object& unit) {}
void UIBattleHUD::EndSkillInteraction() {}
void UIBattleHUD::CancelSkillInteraction() {}
bool UIBattleHUD::UpdateSkillInteraction() { return {}; }
void UIBattleHUD::UpdateSkillInteractionTargetPoint() {}
void UIBattleHUD::StartBlackout(Skill& skill) {}
void UIBattleHUD::EndBlackout(Skill& skill) {}
void UIBattleHUD::UpdateSkillRange() {}
void UIBattleHUD::SetCurrentSkill(Skill* skill) {}
std::vector<Ref<Object>> UIBattleHUD::SpawnSkillInteractionUI() { return {}; }
void UIBattleHUD::SpawnSkillRange() {}
void UIBattleHUD::EndSkillRange() {}
void UIBattleHUD::Darken(const Skill& around) {}
void UIBattleHUD::Lighten() {}

} // namespace game

// Skill buttons and the description.
#include "client/battle_ui/UIBattleHUD.h"

namespace game {

void UIBattleHUD::SetSkillDisplayMode(int charIdx) {}
void UIBattleHUD::ShowMessage(PlayerController* unit, const std::string& message) {}
void UIBattleHUD::ShowSkillDesc(Skill& skill) {}
void UIBattleHUD::ShowWarningMessage(Object& unit) {}
void UIBattleHUD::ShowDeadMessage(PlayerController& unit) {}
void UIBattleHUD::HideSkillDesc() {}
void UIBattleHUD::CloseSkillDesc() {}
void UIBattleHUD::UpdateSkillDesc() {}

} // namespace game

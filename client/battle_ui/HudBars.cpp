// Health bars and the boss panel.
#include "client/battle_ui/UIBattleHUD.h"

namespace game {

void UIBattleHUD::HPBarInfo::UpdateStatus(const std::vector<StatusEffectManager::Status>& list,
                                          const OrderedMap<EffectType, std::string>& names) {}
void UIBattleHUD::InitializeStatusTextureMap() {}
void UIBattleHUD::UpdateMonsterStatus() {}
void UIBattleHUD::AddBar(PlayerController& unit) {}
void UIBattleHUD::SetUpBossPanel(PlayerController& boss, HPBarInfo& bar) {}
PlayerController* UIBattleHUD::UpdateBossPanel() { return {}; }
void UIBattleHUD::UpdateBossAggroMarker(PlayerController* boss) {}
void UIBattleHUD::UpdateBar(PlayerController& unit, HPBarInfo& bar) {}
UIBattleHUD::HPBarInfo::HPBarInfo(Object& panel, bool beyond) {}

} // namespace game

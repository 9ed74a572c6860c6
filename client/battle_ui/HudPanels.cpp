// Warnings and side panels.
#include "client/battle_ui/UIBattleHUD.h"

namespace game {

void UIBattleHUD::SetWarningMarker(Vector3 pos, float radius, float times) {}
void UIBattleHUD::HideWarningMarker() {}
void UIBattleHUD::CloseWarningMarker() {}
void UIBattleHUD::SetWarningLine(Vector3 s, Vector3 e, float times) {}
void UIBattleHUD::HideWarningLine() {}
void UIBattleHUD::CloseWarningLine() {}
Task<> UIBattleHUD::StartScaleXIn(Ref<Object> obj) { co_return; }
Task<> UIBattleHUD::StartScaleXOut(Ref<Object> obj) { co_return; }
void UIBattleHUD::ShowThinkBox(PlayerController& pc, Object& target) {}
void UIBattleHUD::HideThinkBox() {}
void UIBattleHUD::UpdateThinkBox() {}
Vector3 UIBattleHUD::GetHPScreenPoint(const PlayerController& pc) const { return {}; }
void UIBattleHUD::SetBlackBoard(bool fadeIn) {}
void UIBattleHUD::HideBlackboard() {}
void UIBattleHUD::PlayBlackBoard(bool bReverse) {}
void UIBattleHUD::SetGoldencatCoin(int coin) {}
void UIBattleHUD::UpdateGoldencatCoin() {}
void UIBattleHUD::SetGoldencatTimeWarn() {}
void UIBattleHUD::OnAppearanceCat() {}
void UIBattleHUD::TutorEventTimer_Cat() {}
void UIBattleHUD::OpenBox(int totalCount) {}
void UIBattleHUD::ShowZoneProgress(int zone) {}
void UIBattleHUD::ZonePanelArenaSetting() {}
void UIBattleHUD::ExpressZone() {}

} // namespace game

// Menus, and the buttons for speed, skills and camera.
#include "client/battle_ui/UIBattleHUD.h"

namespace game {

void UIBattleHUD::OpenPauseMenu() {}
void UIBattleHUD::ClosePauseMenu() {}
Task<> UIBattleHUD::PauseGame() { co_return; }
void UIBattleHUD::OpenOptionMenu() {}
void UIBattleHUD::OnGiveupButton(Object* button) {}
Task<> UIBattleHUD::GiveupGame() { co_return; }
void UIBattleHUD::OnRestartButton(Object* button) {}
void UIBattleHUD::OpenPartyPanel(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult) {}
Object* UIBattleHUD::InstantiateToOthers(const Ref<Object>& source) { return {}; }
void UIBattleHUD::OpenChatMenu(Object* chatBtn) {}
void UIBattleHUD::OpenMailMenu() {}
void UIBattleHUD::CloseMailMenu() {}
void UIBattleHUD::OnAutoBattleStop() {}
Task<> UIBattleHUD::AutoBattleStopProcess() { co_return; }
void UIBattleHUD::SetAutoStopButton(bool bActive) {}
void UIBattleHUD::Initialize_AutoButton() {}
void UIBattleHUD::OnClickedAutoSkill(Toggle* toggle) {}
void UIBattleHUD::OnClickedSpeedMode(Toggle* toggle) {}
void UIBattleHUD::OnClickedFreeCamera(Toggle* toggle) {}

} // namespace game

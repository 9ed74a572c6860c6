// Picking and dragging heroes, and the camera.
#include "client/battle_ui/UIBattleHUD.h"

namespace game {

Vector3 UIBattleHUD::getMousePosition() { return {}; }
bool UIBattleHUD::getMouseButton() { return {}; }
std::vector<int> UIBattleHUD::GetSelectedControllers() const { return {}; }
int UIBattleHUD::GetSelectedPC() const { return {}; }
void UIBattleHUD::SetPickDragMode(bool on) {}
bool UIBattleHUD::IsDragSelecting() const { return {}; }
void UIBattleHUD::OnSkillButton(Object* target, bool pressed) {}
Object* UIBattleHUD::TargetMarker() const { return {}; }
Object* UIBattleHUD::TargetLine() const { return {}; }
void UIBattleHUD::SetTargetMarker(const Ref<Object>& marker) {}
void UIBattleHUD::SetTargetLine(const Ref<Object>& line) {}
void UIBattleHUD::ShowTargetMarker(bool bEnable) {}
void UIBattleHUD::UpdateTargetLine(Object* targetObject, Object* ownerObject, Object* pickObject) {}
void UIBattleHUD::SetChoiceMaterial(bool bEnable, const std::vector<Ref<Object>>* targets) {}
void UIBattleHUD::ResetSelectionMarker(int slot) {}
void UIBattleHUD::UpdateSelectionMarker() {}
void UIBattleHUD::UpdatePickupSelection() {}
void UIBattleHUD::UpdateCameraInput() {}
bool UIBattleHUD::IsFreeCam() const { return {}; }

} // namespace game

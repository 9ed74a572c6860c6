// Portraits over heads.
#include "client/battle_ui/UIBattleHUD.h"

namespace game {

void UIBattleHUD::SpawnPortrait(Object& character, bool enableCollider, PortraitTouchDelegate func) {}
void UIBattleHUD::SetDestroyPortrait(Object& character, bool bSelected, bool bDestroyAtEndFade) {}
void UIBattleHUD::SetAllDestroyPortraits() {}
void UIBattleHUD::DestroyPortrait(Object& character) {}
void UIBattleHUD::UpdatePortrait() {}
void UIBattleHUD::OnPressPortrait(Object* touched) {}
void UIBattleHUD::OnSelectPortrait(Object& badge) {}
Vector3 UIBattleHUD::GetPortraitScreenPos(Object& character, bool colliderMode) { return {}; }
int UIBattleHUD::GetPortraitCount() const { return {}; }
void UIBattleHUD::FadePortraits(float seconds) {}
void UIBattleHUD::TouchUnits() {}

} // namespace game

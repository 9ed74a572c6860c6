// Warnings and side panels.
#include <algorithm>

#include "client/battle_ui/UIBattleHUD.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"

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

Vector3 UIBattleHUD::GetHPScreenPoint(const PlayerController& pc) const {
    const Camera* camera = Camera::main();
    if (!camera) return {};
    const float height = pc.RealHPBarHeight() * pc.transform().scale().y;
    const Vector3 point = camera->worldToScreen(pc.LandPosition() + Vector3::up() * height);
    const auto wide = static_cast<float>(Graphics::width());
    const float unit = static_cast<float>(Graphics::height()) / 720;
    return {std::max(std::min(point.x, wide - 45 * unit), 45 * unit), std::clamp(point.y, 50 * unit, 650 * unit), 0};
}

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

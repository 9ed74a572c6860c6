#include "client/battle_ui/hud/CloseUpFade.h"

#include "client/battle/Battle.h"
#include "client/battle_view/CameraController.h"
#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/widgets/Panel.h"

namespace game {

void CloseUpFade::onFrame() {
    constexpr float seconds = 0.2f; // real seconds for the whole fade
    Panel* panel = object().component<Panel>();
    const CameraController* camera = CameraController::Main();
    if (!panel) return;
    const float step = realFrameTime() / seconds;
    const bool isOver = !ComesBack && panel->alpha() < 1 && Battle::IsDecided();
    panel->setAlpha(clamp01(panel->alpha() + (isOver || (camera && camera->FilmsLastBlow()) ? -step : step)));
}

REGISTER(CloseUpFade, Component) { FIELDS(ComesBack); }

} // namespace game

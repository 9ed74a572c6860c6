#include "client/battle/stage/BattleTestPanel.h"

#include "client/battle/Battle.h"
#include "engine/core/Object.h"
#include "engine/widgets/DebugOverlay.h"

namespace game {

void BattleTestPanel::onFrame() {
    auto* battle = object().component<Battle>();
    if (!battle) return;
    DebugOverlay::layout(1280, 720);
    if (DebugOverlay::button({10, 650, 100, 50}, battle->bAutoCamera ? "CAMERA" : "ZOOM CAM"))
        battle->ToggleTestCamera();
}

REGISTER(BattleTestPanel, Component) {}

} // namespace game

#include "client/battle/BattleTestPanel.h"

#include "client/battle/Battle.h"
#include "engine/widgets/Set.h"

namespace game {

void BattleTestPanel::OnCamera() {
    if (Battle* battle = Battle::Current()) battle->ToggleTestCamera();
}

void BattleTestPanel::onFrame() {
    const Battle* battle = Battle::Current();
    if (!battle) return object().destroy();
    setText(caption, battle->bAutoCamera ? "CAMERA" : "ZOOM CAM");
}

REGISTER(BattleTestPanel, Component) {
    FIELDS(caption);
    OPERATIONS(OnCamera);
}

} // namespace game

#include "client/battle_view/ShakeScript.h"

#include "client/battle_view/CameraController.h"

namespace game {

void ShakeScript::onEnabled() {
    cancelCalls("DoShake");
    callLater("DoShake", StartTime);
}

void ShakeScript::DoShake() {
    if (auto* camera = CameraController::Main()) camera->SetShakeIntensity(Intensity, Duration);
}

REGISTER(ShakeScript, Component) {
    FIELDS(StartTime, Intensity, Duration);
    OPERATIONS(DoShake);
}

} // namespace game

#include "client/battle/signs/BattleCamera.h"

#include "engine/core/Object.h"
#include "engine/draw/Camera.h"

namespace game {

BattleCamera* BattleCamera::Main() {
    Camera* camera = Camera::main();
    return camera ? camera->object().component<BattleCamera>() : nullptr;
}

bool BattleCamera::IsIntroComplete() {
    const BattleCamera* camera = Main();
    return !camera || camera->IntroCameraComplete();
}

REGISTER(BattleCamera, Component) {
    OPERATIONS(StartInteractionMode, EndInteractionMode, SetWinCamera, SetShake, UnsetTarget);
}

} // namespace game

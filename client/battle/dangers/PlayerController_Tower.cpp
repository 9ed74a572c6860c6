#include "client/battle/dangers/PlayerController_Tower.h"

namespace game {

void PlayerController_Tower::SetHitState(HitInfo hit, bool) {
    if (HP() <= 0) PlayerController::SetHitState(hit, true);
}
Routine PlayerController_Tower::MoveTargetPos(Vector3) { co_await EndAndStart(DoNextAI()); }

REGISTER(PlayerController_Tower, PlayerController) {}

} // namespace game

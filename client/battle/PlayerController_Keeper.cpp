#include "client/battle/PlayerController_Keeper.h"

#include "client/battle/AI_Base.h"
#include "client/data/UtilRandom.h"
#include "engine/base/Number.h"
#include "engine/core/World.h"

namespace game {

void PlayerController_Keeper::Initialize() {
    PlayerController::Initialize();
    _move_radius = 5;
    bAbleMove = false;
}

void PlayerController_Keeper::SelectTarget(Object* target) {
    selectedTarget = target;
    bReservedMove = false;
    ReservedMoveTarget = nullptr;
}

Routine PlayerController_Keeper::MoveTargetPos(Vector3) { co_await Become(DoNextAI()); }

// After the animation, whose pose it changes.
void PlayerController_Keeper::onLateFrame() {
    if (!characterInfo) return;
    const Quaternion front = Quaternion::euler(0, -180, 0);
    if (IsPlayingSkill()) {
        if (!enableRotation) transform().setRotation(front);
        lastUpdate = 0;
        return;
    }
    lastUpdate += frameTime();
    const float share = UtilFunctions::SinFactor(clamp01(lastUpdate));
    transform().setRotation(slerp(transform().rotation(), front, share));

    const auto* ai = object().component<AI_Base>();
    const Object* target = ai ? ai->AggroTarget() : nullptr;
    for (const Object* next : {AggroTarget(), attackTarget.get(), selectedTarget.get()})
        if (!target) target = next;
    Object* neck = object().find("Bip001 Neck1");
    if (!neck || !target) return;
    const Vector3 from = (neck->transform().position() - target->transform().position()).normalized();
    const Quaternion now = neck->transform().localRotation();
    neck->transform().setLocalRotation(slerp(now, Quaternion::euler(0, -90 * from.x, 0) * now, share));
}

REGISTER(PlayerController_Keeper, PlayerController) { FIELDS(enableRotation); }

} // namespace game

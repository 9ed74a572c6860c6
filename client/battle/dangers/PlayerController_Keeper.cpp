#include "client/battle/dangers/PlayerController_Keeper.h"

#include <algorithm>

#include "client/battle/blows/AI_Base.h"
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

Routine PlayerController_Keeper::MoveTargetPos(Vector3) { co_await EndAndStart(DoNextAI()); }

// Runs after the animation, which would overwrite the turn of the neck.
void PlayerController_Keeper::onLateFrame() {
    if (!characterInfo) return;
    const Quaternion front = Quaternion::euler(0, -180, 0);
    if (IsPlayingSkill()) {
        if (!enableRotation) transform().setRotation(front);
        lastUpdate = 0;
        return TurnNeck(nullptr, 0);
    }
    lastUpdate += frameTime();
    const float share = UtilFunctions::SinFactor(clamp01(lastUpdate));
    transform().setRotation(slerp(transform().rotation(), front, share));

    const auto* ai = object().component<AI_Base>();
    const Object* target = ai ? ai->AggroTarget() : nullptr;
    for (const Object* next : {AggroTarget(), attackTarget.get(), selectedTarget.get()})
        if (!target) target = next;
    TurnNeck(target, share);
}

void PlayerController_Keeper::TurnNeck(const Object* target, float share) {
    constexpr float pace = 7;
    Object* neck = object().find("Bip001 Neck1");
    if (!neck) return;
    Transform& place = neck->transform();
    // An animation sets the neck anew in each frame. If none does, the neck still has the turn that was added in the
    // last frame, which must not be added twice.
    if (place.localRotation() != turnedNeck) ownNeck = place.localRotation();
    const float aside = target ? (target->transform().position() - place.position()).normalized().x : 0;
    neckTurn = mix(neckTurn, -90 * aside * share, std::min(pace * frameTime(), 1.0f));
    turnedNeck = Quaternion::euler(0, neckTurn, 0) * ownNeck;
    place.setLocalRotation(turnedNeck);
}

REGISTER(PlayerController_Keeper, PlayerController) { FIELDS(enableRotation); }

} // namespace game

#include "client/battle/dangers/PlayerController_KingSlime.h"

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/dangers/VanishingHit.h"
#include "engine/motion/Animator.h"

namespace game {

Routine PlayerController_KingSlime::Hit(HitInfo info) { co_await HitAndVanish(this, info, "Die01"); }

Routine PlayerController_KingSlime::DoNextAI() {
    bHitMotion_Die = bHitMotion_Crush = bHitMotion_Hit = false;
    if (animator) {
        animator->set(names::Move, false);
        animator->reset(names::Attack);
    }
    for (;; co_await nextFrame()) {
        if (bReadyToWave) {
            TakeWavePlace();
            continue; // TakeWavePlace() may have set another state, which begins in the next frame
        }
        if (bWaitMonsterIn) co_await EndAndStart(WaitEnemies());
        if (IsGroggy()) co_await EndAndStart(Groggy());
        if (bReservedMove) {
            SelectTargetPos(ReservedMovePos);
            co_await nextFrame();
        } else if (bReservedMoveMulti) SelectTargetPosMulti(ReservedMoveMulti, ReservedMoveTarget.get());
        const Battle* battle = battleScript();
        if (battle && transform().position().length() > battle->GroundSize) co_await EndAndStart(GoInside());
        if (IsGroggy()) {
            if (animator) animator->set(names::Groggy, false);
            object().send("OnGroggyEnd");
        }
    }
}

REGISTER(PlayerController_KingSlime, PlayerController) {}

} // namespace game

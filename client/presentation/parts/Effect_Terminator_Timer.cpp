#include "client/presentation/parts/Effect_Terminator_Timer.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/motion/ClipPlayer.h"

namespace game {

void Effect_Terminator_Timer::onCreated() { SetDuration(duration); }
void Effect_Terminator_Timer::SetDuration(float seconds) { goalTime = gameTime() + seconds; }

void Effect_Terminator_Timer::onFrame() {
    const auto* player = ifFinishAnimation ? object().component<ClipPlayer>() : nullptr;
    if (gameTime() >= goalTime || (player && !player->isPlaying())) object().destroy();
}

REGISTER(Effect_Terminator_Timer, Component) {
    FIELDS(duration, ifFinishAnimation);
    OPERATIONS(SetDuration);
}

} // namespace game

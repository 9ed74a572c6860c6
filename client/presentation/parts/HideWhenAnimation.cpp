#include "client/presentation/parts/HideWhenAnimation.h"

#include "engine/core/Object.h"
#include "engine/motion/ClipPlayer.h"

namespace game {

void HideWhenAnimation::onFrame() {
    const auto* player = mainAnimationObject ? mainAnimationObject->component<ClipPlayer>() : nullptr;
    if (player && player->clip() && player->playsAutomatically && !player->isPlaying()) object().hide();
}

REGISTER(HideWhenAnimation, Component) { FIELDS(mainAnimationObject); }

} // namespace game

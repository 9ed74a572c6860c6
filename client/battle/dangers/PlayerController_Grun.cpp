#include "client/battle/dangers/PlayerController_Grun.h"

#include "client/battle/dangers/VanishingHit.h"

namespace game {

Routine PlayerController_Grun::Hit(HitInfo info) { co_await HitAndVanish(this, info, "Die"); }

REGISTER(PlayerController_Grun, PlayerController) {}

} // namespace game

#include "client/battle_ui/hud/Advice.h"

#include "client/battle/Battle.h"
#include "engine/core/Time.h"

namespace game {

bool Advice::HasRoom(Kind kind) const {
    constexpr double readingTime = 3; // seconds of game time, which stands still while the tutorial speaks
    if (since == 0 || kind > last) return true;
    const double passed = (gameTime() - since) / (Battle::b2xMode() ? Battle::GameSpeed : 1);
    return passed >= readingTime;
}

bool Advice::Begin(Kind kind) {
    if (!HasRoom(kind)) return false;
    last = kind;
    since = gameTime();
    return true;
}

} // namespace game

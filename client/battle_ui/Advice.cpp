#include "client/battle_ui/Advice.h"

#include "client/battle/Battle.h"
#include "engine/core/Time.h"

namespace game {

bool Advice::HasRoom(Kind kind) const {
    constexpr double read = 3.5, followed = 7; // seconds, for a few words and for those of the guide
    if (since == 0 || kind > last) return true;
    const double passed = (gameTime() - since) / (Battle::b2xMode() ? Battle::GameSpeed : 1);
    return passed >= (kind == Explains && last == Guides ? followed : read);
}

bool Advice::Begin(Kind kind) {
    if (!HasRoom(kind)) return false;
    last = kind;
    since = gameTime();
    return true;
}

} // namespace game

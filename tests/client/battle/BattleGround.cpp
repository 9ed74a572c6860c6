#include "tests/client/battle/BattleGround.h"

namespace game {

REGISTER(TestScreen, BattleDisplay) {}

} // namespace game

#pragma once

#include "client/battle/Battle.h"

namespace game::UtilFunctions {

inline Battle* GetBattleScript() { return Battle::Current(); } // null outside a battle

} // namespace game::UtilFunctions

#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"

namespace game {

class TutorialScript {
public:
    MEMBER_ENUM(LOCK_CATEGORY, HERO_INV, HERO_INV_ENHANCE, REPEAT_BATTLE, ARENA, SOUL_DUNGEON, CAT_DUNGEON,
                PROP_DUNGEON, GUERILLA_DUNGEON, TOWER_OF_EXAM, HEROADVENT, CRYSTAL_STORE, BASE_TUTORIAL, WROLD_BOSS,
                GUERILLA, GUILD, ETC);

    // Features open by steps of the tutorial. Until there is one, all are open.
    static bool IsLock(LOCK_CATEGORY) { return false; }
    static bool IsPlayingTutorial() { return false; }
};

} // namespace game

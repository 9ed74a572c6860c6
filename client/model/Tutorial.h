#pragma once

#include <string>

#include "client/Hook.h"
#include "engine/base/Enum.h"

namespace game {

// Lets other features ask about the tutorial and report events to it, without including its headers.
struct Tutorial {
    MEMBER_ENUM(LOCK_CATEGORY, HERO_INV, HERO_INV_ENHANCE, REPEAT_BATTLE, ARENA, SOUL_DUNGEON, CAT_DUNGEON,
                PROP_DUNGEON, GUERILLA_DUNGEON, TOWER_OF_EXAM, HEROADVENT, CRYSTAL_STORE, BASE_TUTORIAL, WROLD_BOSS,
                GUERILLA, GUILD, ETC);

    static inline bool bNoTutorial = false; // switches the tutorial and all locks off

    static inline Hook<bool()> isPlaying;
    // Whether the Auto mode must not cast skills, because the tutorial wants the player to cast one.
    static inline Hook<bool()> reservesSkills;
    static inline Hook<bool()> isInTutorials; // the player has not finished the first tutorials
    static inline Hook<bool(std::string_view step)> isAtStep;
    static inline Hook<bool(std::string_view event)> awaits; // whether this event would begin or continue a tutorial
    static inline Hook<void(std::string_view event)> notice; // reports an event for which a tutorial may wait

    // Whether a feature is still closed to the player. `why` gets the text that says what opens it.
    static bool IsLock(LOCK_CATEGORY category, std::string* why = nullptr);
    static bool IsPlayingTutorial() { return isPlaying(); }
    static bool IsInTutorials() { return isInTutorials(); }
    static bool CheckCondition(std::string_view step) { return isAtStep(step); }
    static void SendTutorialMessage(std::string_view event) { notice(event); }
};

} // namespace game

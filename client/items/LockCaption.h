/*
 * Chooses the caption for the action a press would do, not for the current state.
 */
#pragma once

#include "client/Game.h"
#include "engine/widgets/Localized.h"

namespace game {

inline void showLockCaption(const Ref<Localized>& caption, bool isLocked) {
    setKey(caption, isLocked ? "Text_Rune_UnlockMenu" : "Text_Rune_LockMenu");
}

} // namespace game

#pragma once

#include "client/Game.h"
#include "engine/widgets/Localized.h"

namespace game {

// The caption of a button that locks and unlocks an item or a rune says what a touch does now.
inline void showLockCaption(const Ref<Localized>& caption, bool isLocked) {
    setKey(caption, isLocked ? "Text_Rune_UnlockMenu" : "Text_Rune_LockMenu");
}

} // namespace game

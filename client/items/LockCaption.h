#pragma once

#include "client/Game.h"
#include "engine/widgets/Localized.h"

namespace game {

// Sets the caption of a button that locks an item or a rune: "Unlock" if it is locked, otherwise "Lock".
inline void showLockCaption(const Ref<Localized>& caption, bool isLocked) {
    setKey(caption, isLocked ? "Text_Rune_UnlockMenu" : "Text_Rune_LockMenu");
}

} // namespace game

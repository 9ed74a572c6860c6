#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"

namespace game {

// The message box that tells a player why he can't enter a stage: a notice, or a question that offers to buy entries.
ENUM(PopupType, POPUP_OK, POPUP_YESNO);

} // namespace game

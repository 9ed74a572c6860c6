#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"

namespace game {

// Which message box suits an error: a notice, or a question that offers a way on.
ENUM(PopupType, POPUP_OK, POPUP_YESNO);

} // namespace game

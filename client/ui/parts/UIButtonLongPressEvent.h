#pragma once

#include "client/Game.h"
#include "engine/widgets/LongPress.h"

namespace game {

// A LongPress for templates that name its time PressTime.
class UIButtonLongPressEvent : public LongPress {};

} // namespace game

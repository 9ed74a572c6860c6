/*
 * Only registers the component and its field; LongPress supplies the behaviour.
 */
#include "client/ui/parts/UIButtonLongPressEvent.h"

namespace game {

REGISTER(UIButtonLongPressEvent, LongPress) { to.field("PressTime", &LongPress::seconds); }

} // namespace game

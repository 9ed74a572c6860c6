#include "engine/widgets/LongPress.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"

namespace engine {

void LongPress::OnPress(bool down) {
    pressed = down && isEnabled();
    since = realTimeExact();
    from = Input::pointer();
}

void LongPress::onFrame() {
    if (!pressed) return;
    if (engine::distance(Input::pointer(), from) > distance) {
        pressed = false;
    } else if (realTimeExact() - since >= seconds) {
        pressed = false;
        onLongPress.raise(object());
    }
}

REGISTER(LongPress, Component) {
    FIELDS(seconds, distance, onLongPress);
    OPERATIONS(OnPress);
}

} // namespace engine

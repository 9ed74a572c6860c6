#include "engine/widgets/LongPress.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/widgets/Touches.h"

namespace engine {

// Returns the position of the finger on this object. Input::pointer() may follow another finger on the screen.
static Vector2 fingerOn(const Object& object) { return Touches::fingerOn(object).value_or(Input::pointer()); }

void LongPress::OnPress(bool down) {
    pressed = down && isEnabled();
    since = realTime();
    from = fingerOn(object());
}

void LongPress::onFrame() {
    if (!pressed) return;
    if (engine::distance(fingerOn(object()), from) > distance) {
        pressed = false;
    } else if (realTime() - since >= seconds) {
        pressed = false;
        onLongPress.raise(object());
    }
}

REGISTER(LongPress, Component) {
    FIELDS(seconds, distance, onLongPress);
    OPERATIONS(OnPress);
}

} // namespace engine

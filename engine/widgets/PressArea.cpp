#include "engine/widgets/PressArea.h"

namespace engine {

void PressArea::OnPress(bool down) {
    if (down == pressed || (down && !isEnabled())) return;
    pressed = down;
    onPress.raise(down);
}

REGISTER(PressArea, Component) {
    FIELDS(onPress);
    OPERATIONS(OnPress);
}

} // namespace engine

/*
 * Turns presses, hovering and clicks into an event, a sound and a look. OnPress and OnHover only
 * record state, from which show() derives tint and sprite in each frame.
 */
#include "engine/widgets/Button.h"

#include "engine/widgets/Sprite.h"
#include "engine/widgets/Touches.h"

namespace engine {

void Button::OnClick() {
    if (!isEnabled()) return;
    if (playSound && !sound.empty()) playSound(sound);
    onClick.raise(*this);
}

// Called by Arranger in each frame, before the button is drawn.
void Button::show() {
    // The pressed look ends while the pointer is off the button, though down stays set.
    bool isHeld = down && Touches::isPointerOver(object());
    static const std::string usual;
    const std::string& picture = !isEnabled() ? disabledSprite : isHeld ? pressedSprite : over ? hoverSprite : usual;
    with(Ref(object().component<Sprite>()), [&](Sprite& sprite) { sprite.showInstead(picture); });
    with(Ref(object().component<Widget>()), [&](Widget& widget) {
        widget.tint = !isEnabled() ? disabled : isHeld ? pressed : over ? hover : Color();
    });
}

REGISTER(Button, Component) {
    FIELDS(onClick, sound, hover, pressed, disabled, hoverSprite, pressedSprite, disabledSprite);
    OPERATIONS(OnClick, OnPress, OnHover);
}

} // namespace engine

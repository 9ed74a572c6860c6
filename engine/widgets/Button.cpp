#include "engine/widgets/Button.h"

#include "engine/widgets/Sprite.h"
#include "engine/widgets/Touches.h"

namespace engine {

void Button::OnClick() {
    if (!isEnabled()) return;
    if (sound) sound(*this);
    onClick.raise(*this);
}

// Before each picture, since one that is switched off while it is hidden has no hook to tell it.
void Button::show() {
    bool sinks = down && Touches::isPointerOver(object()); // the finger may slide off and come back
    const std::string& wanted = !isEnabled() ? disabledSprite
                                : sinks      ? pressedSprite
                                : over       ? hoverSprite
                                             : usualSprite;
    if (Sprite* sprite = object().component<Sprite>()) {
        if (sprite->name != shownSprite) usualSprite = sprite->name; // somebody gave it another picture
        sprite->name = shownSprite = wanted.empty() ? usualSprite : wanted;
    }
    if (Widget* widget = object().component<Widget>())
        widget->tint = !isEnabled() ? disabled : sinks ? pressed : over ? hover : Color();
}

REGISTER(Button, Component) {
    FIELDS(onClick, hover, pressed, disabled, hoverSprite, pressedSprite, disabledSprite);
    OPERATIONS(OnClick, OnPress, OnHover);
}

} // namespace engine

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
    static const std::string usual;
    const std::string& picture = !isEnabled() ? disabledSprite : sinks ? pressedSprite : over ? hoverSprite : usual;
    with(Ref(object().component<Sprite>()), [&](Sprite& sprite) { sprite.showInstead(picture); });
    with(Ref(object().component<Widget>()), [&](Widget& widget) {
        widget.tint = !isEnabled() ? disabled : sinks ? pressed : over ? hover : Color();
    });
}

REGISTER(Button, Component) {
    FIELDS(onClick, hover, pressed, disabled, hoverSprite, pressedSprite, disabledSprite);
    OPERATIONS(OnClick, OnPress, OnHover);
}

} // namespace engine

/*
 * Paints one atlas sprite, centred on its object, and asks for a repaint when a late frame finds a
 * changed field.
 */
#include "engine/draw/WorldSprite.h"

#include "engine/core/Object.h"

namespace engine {

void WorldSprite::paint(Brush& brush) {
    const Atlas::Sprite* sprite = atlas ? atlas->sprite(name) : nullptr;
    if (!sprite) return;
    // A sprite of 100 by 50 units at pixelSize 0.01 becomes 1 by 0.5 metres, starting at (-0.5,
    // -0.25).
    Vector2 size = Vector2{static_cast<float>(sprite->width), static_cast<float>(sprite->height)} * pixelSize;
    brush.sprite(*sprite, {-size.x / 2, -size.y / 2, size.x, size.y}, {.color = color});
}

void WorldSprite::onEnabled() {
    canvas.setDepthTest(true);
    canvas.show(object());
    join(canvas, object());
}
void WorldSprite::onDisabled() {
    leave();
    canvas.hide();
}
void WorldSprite::onLateFrame() {
    Shown now{atlas, name, color, pixelSize};
    if (shown == now) return;
    shown = now;
    repaint();
}

REGISTER(WorldSprite, Component) { FIELDS(atlas, name, color, pixelSize); }

} // namespace engine

/*
 * Lays out a text centred on its object and paints it on a canvas of its own; onLateFrame()
 * compares the fields with the last copy to decide when to repaint.
 */
#include "engine/draw/WorldText.h"

#include "engine/core/Object.h"
#include "engine/draw/Material.h"

namespace engine {

void WorldText::paint(Brush& brush) {
    layout.set(text, {.font = font ? font : Ref<Font>(Font::title()),
                      .size = size,
                      .align = TextAlign::Centre,
                      .overflow = TextOverflow::Free});
    Vector2 extent = layout.size();
    brush.material(material.get());
    // The text starts at its upper left corner: a layout of 2 by 0.4 metres begins at (-1, 0.2).
    brush.text(layout, {-extent.x / 2, extent.y / 2},
               {.color = color,
                .effect = effect,
                .effectColor = effectColor,
                .effectDistance = Vector2{1, 1} * (size * 0.06f)});
}

void WorldText::onEnabled() {
    canvas.setDepthTest(true);
    canvas.setOneSided(isOneSided);
    canvas.show(object());
    join(canvas, object());
}
void WorldText::onDisabled() {
    leave();
    canvas.hide();
}
void WorldText::onLateFrame() {
    if (shown == now()) return;
    shown = now();
    repaint();
}

REGISTER(WorldText, Component) { FIELDS(text, font, size, color, effect, effectColor, material, isOneSided); }

} // namespace engine

/*
 * Draws a texture, or the part of it given by `uv`, and reports the size it asks for. When
 * cropping is on, paint() has seenPart() narrow that part to the proportions of the widget first.
 */
#include "engine/widgets/TextureWidget.h"

#include <algorithm>

#include "engine/base/Number.h"
#include "engine/draw/WarmUp.h"

namespace engine {

Vector2 TextureWidget::contentSize() const {
    if (!texture) return {};
    Vector2 natural{static_cast<float>(texture->width()) * uv.z, static_cast<float>(texture->height()) * uv.w};
    // Width wins if both are set; the other side follows in proportion.
    if (width > 0 && natural.x > 0) return natural * (static_cast<float>(width) / natural.x);
    if (height > 0 && natural.y > 0) return natural * (static_cast<float>(height) / natural.y);
    return natural;
}

Vector4 TextureWidget::seenPart(Vector2 size) const {
    Vector4 part = uv;
    // The texture is read below when cropping, so callers must make sure that there is one.
    if (!cropped || size.x <= 0 || size.y <= 0) return part;
    const float width = part.z * static_cast<float>(texture->width()),
                height = part.w * static_cast<float>(texture->height());
    // A whole texture of 200 by 100 in a square widget gives 0.5: half the width is seen, and with
    // the focus at 0.5 it starts at 0.25. The clamp keeps the part inside `uv` when the focus is
    // near an edge.
    const float share = size.x / size.y * height / width; // visible share of the width; above 1: the height is cut
    if (share < 1) {
        part.x += part.z * std::clamp(focus.x - share / 2, 0.0f, 1 - share);
        part.z *= share;
    } else {
        part.y += part.w * std::clamp(focus.y - 1 / share / 2, 0.0f, 1 - 1 / share);
        part.w /= share;
    }
    return part;
}

void TextureWidget::paint(Brush& brush, const Rect& where, Color tinted) {
    if (!texture) return;
    brush.material(material.get());
    SpriteLook look{tinted, kind, flip, direction, clamp01(fill)};
    look.blend = blend;
    const Vector4 part = seenPart({where.width, where.height});
    brush.texture(texture.get(), where, look, {part.x, part.y, part.z, part.w});
}

bool TextureWidget::prepare() { return !texture || warmUp(*texture); }

REGISTER(TextureWidget, Widget) { FIELDS(texture, uv, cropped, focus, material, kind, flip, fill, direction, blend); }

} // namespace engine

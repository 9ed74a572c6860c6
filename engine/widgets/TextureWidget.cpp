#include "engine/widgets/TextureWidget.h"

#include "engine/base/Number.h"

namespace engine {

Vector2 TextureWidget::contentSize() const {
    if (!texture) return {};
    Vector2 natural{static_cast<float>(texture->width()) * uv.z, static_cast<float>(texture->height()) * uv.w};
    if (width > 0 && natural.x > 0) return natural * (static_cast<float>(width) / natural.x);
    if (height > 0 && natural.y > 0) return natural * (static_cast<float>(height) / natural.y);
    return natural;
}

void TextureWidget::paint(Brush& brush, const Rect& where, Color tinted) {
    if (!texture) return;
    brush.material(material.get());
    SpriteLook look{tinted, kind, flip, direction, clamp01(fill)};
    brush.texture(texture.get(), where, look, {uv.x, uv.y, uv.z, uv.w});
}

REGISTER(TextureWidget, Widget) { FIELDS(texture, uv, material, kind, flip, fill, direction); }

} // namespace engine

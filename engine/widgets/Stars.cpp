/*
 * Draws one picture `count` times side by side, scaled as a whole so that the row fits the widget
 * and keeps its proportions.
 */
#include "engine/widgets/Stars.h"

#include <algorithm>

namespace engine {

Vector2 Stars::contentSize() const {
    const Vector2 natural = naturalSize();
    if (natural.y <= 0) return {};
    // Three pictures of 20 by 20 with height 40 are scaled by 2 and ask for 120 by 40.
    const float size = height > 0 ? static_cast<float>(height) / natural.y : 1;
    return Vector2{natural.x * static_cast<float>(std::max(count, 0)), natural.y} * size;
}

void Stars::paint(Brush& brush, const Rect& where, Color tinted) {
    const Atlas::Sprite* star = picture();
    const Vector2 row{naturalSize().x * static_cast<float>(count), naturalSize().y};
    // Also catches a count of zero or less, which must not reach the division by count below.
    if (!star || row.x <= 0 || row.y <= 0) return;
    const float size = std::min(where.width / row.x, where.height / row.y);
    // The pivot decides how the space left over is split around the row.
    const Vector2 share = pivotShare(pivot);
    const float width = row.x * size / static_cast<float>(count);
    Rect place{where.x + (where.width - row.x * size) * share.x, where.y + (where.height - row.y * size) * share.y,
               width, row.y * size};
    for (int i = 0; i < count; i++, place.x += width) brush.sprite(*star, place, {.color = tinted, .blend = blend});
}

REGISTER(Stars, Sprite) { FIELDS(count); }

} // namespace engine

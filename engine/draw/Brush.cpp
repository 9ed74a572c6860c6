#include "engine/draw/Brush.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Number.h"
#include "engine/draw/CanvasPaint.h"
#include "engine/draw/Face.h"
#include "engine/draw/Glyphs.h"
#include "engine/draw/Material.h"
#include "engine/draw/TextLayout.h"

namespace engine {

// With premultiplied colours, what has no alpha is added to the picture below.
static uint32_t blended(Color color, const SpriteLook& look) {
    return look.blend == PictureBlend::Add ? premultiplied(color) & 0x00FFFFFF : premultiplied(color);
}

uint32_t premultiplied(Color color) {
    float alpha = clamp01(color.a) * 255;
    auto part = [&](float v) { return static_cast<uint32_t>(clamp01(v) * alpha + 0.5f); };
    return part(color.r) | part(color.g) << 8 | part(color.b) << 16 | static_cast<uint32_t>(alpha + 0.5f) << 24;
}

CanvasPaint::Vertex* CanvasPaint::add(const Texture* texture, int quads, bool text, Vector2 anchor) {
    auto first = static_cast<int>(vertices.size());
    auto* last = parts.empty() ? nullptr : &parts.back();
    if (last && last->texture == texture && last->material == material && last->text == text && last->anchor == anchor)
        last->count += quads * 4;
    else parts.push_back({const_cast<Texture*>(texture), material, first, quads * 4, text, anchor});
    vertices.resize(vertices.size() + static_cast<size_t>(quads) * 4);
    return &vertices[static_cast<size_t>(first)];
}

void Brush::material(const Material* material) { paint.material = const_cast<Material*>(material); }

void Brush::quad(const Texture* texture, const Corner (&corners)[4]) {
    CanvasPaint::Vertex* to = paint.add(texture, 1);
    for (const Corner& corner : corners) *to++ = {corner.place, corner.uv, premultiplied(corner.color), 0};
}

void Brush::box(const Rect& where, Color color) { texture(&Texture::white(), where, {.color = color}); }

// Draws one rectangle of a picture. A gradient runs over `whole`, not over this part.
void Brush::patch(const Texture* texture, const Rect& where, const Rect& area, const Rect& whole,
                  const SpriteLook& look) {
    if (where.width <= 0 || where.height <= 0) return;
    uint32_t upper = blended(look.color, look), lower = upper;
    if (look.lowerColor) {
        auto at = [&](float y) {
            return blended(mix(*look.lowerColor, look.color, (y - whole.y) / std::max(whole.height, 0.001f)), look);
        };
        lower = at(where.y);
        upper = at(where.top());
    }
    CanvasPaint::Vertex* to = paint.add(texture, 1);
    to[0] = {{where.x, where.y, 0}, {area.x, area.y}, lower, 0};
    to[1] = {{where.x, where.top(), 0}, {area.x, area.top()}, upper, 0};
    to[2] = {{where.right(), where.top(), 0}, {area.right(), area.top()}, upper, 0};
    to[3] = {{where.right(), where.y, 0}, {area.right(), area.y}, lower, 0};
}

// Draws a pie slice. It is computed in a unit square, so that equal fill amounts cover equal angles there.
void Brush::radial(const Texture* texture, const Rect& where, const Rect& area, const SpriteLook& look) {
    Vector2 pivot{0.5f, 0.5f};
    float start = 90, sweep = 360; // degrees counterclockwise from the right; the slice grows clockwise
    if (look.direction == FillDirection::Radial90) pivot = {0, 0}, sweep = 90;
    if (look.direction == FillDirection::Radial180) pivot = {0.5f, 0}, start = 180, sweep = 180;
    float end = clamp01(look.fill) * sweep;
    if (end <= 0) return;
    auto edge = [&](float angle) { // the point where a ray leaves the square
        float turned = (start - angle) * std::numbers::pi_v<float> / 180;
        Vector2 along{std::cos(turned), std::sin(turned)};
        float reach = 10;
        if (along.x > 1e-5f) reach = std::min(reach, (1 - pivot.x) / along.x);
        if (along.x < -1e-5f) reach = std::min(reach, -pivot.x / along.x);
        if (along.y > 1e-5f) reach = std::min(reach, (1 - pivot.y) / along.y);
        if (along.y < -1e-5f) reach = std::min(reach, -pivot.y / along.y);
        return pivot + along * reach;
    };
    struct Stop {
        float angle;
        Vector2 at;
    };
    std::vector<Stop> stops{{0, edge(0)}};
    for (Vector2 corner : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 0}, Vector2{1, 1}}) {
        if (corner == pivot) continue;
        float angle = start - std::atan2(corner.y - pivot.y, corner.x - pivot.x) * 180 / std::numbers::pi_v<float>;
        angle = std::fmod(angle + 720, 360.0f);
        if (angle > 0.01f && angle < end) stops.push_back({angle, corner});
    }
    stops.push_back({end, edge(end)});
    std::sort(stops.begin(), stops.end(), [](const Stop& a, const Stop& b) { return a.angle < b.angle; });

    auto vertex = [&](Vector2 p) {
        if (look.fillInverted) p.x = 1 - p.x;
        Color color = look.lowerColor ? mix(*look.lowerColor, look.color, p.y) : look.color;
        return CanvasPaint::Vertex{{where.x + p.x * where.width, where.y + p.y * where.height, 0},
                                   {area.x + p.x * area.width, area.y + p.y * area.height},
                                   blended(color, look),
                                   0};
    };
    CanvasPaint::Vertex* to = paint.add(texture, static_cast<int>(stops.size()) - 1);
    for (size_t i = 0; i + 1 < stops.size(); i++, to += 4) {
        to[0] = vertex(pivot);
        to[1] = vertex(stops[i].at);
        to[2] = to[3] = vertex(stops[i + 1].at);
    }
}

void Brush::shape(const Texture* texture, const Rect& where, const Rect& givenArea, Vector2 pixels,
                  const Border& border, const SpriteLook& look) {
    Rect area = givenArea;
    bool turnedX = look.flip == SpriteFlip::Horizontally || look.flip == SpriteFlip::Both;
    bool turnedY = look.flip == SpriteFlip::Vertically || look.flip == SpriteFlip::Both;
    if (turnedX) area.x += area.width, area.width = -area.width;
    if (turnedY) area.y += area.height, area.height = -area.height;

    switch (look.kind) {
        case SpriteKind::Simple: return patch(texture, where, area, where, look);
        case SpriteKind::Filled: {
            if (look.direction != FillDirection::Horizontal && look.direction != FillDirection::Vertical)
                return radial(texture, where, area, look);
            float fill = clamp01(look.fill), from = look.fillInverted ? 1 - fill : 0;
            bool across = look.direction == FillDirection::Horizontal;
            auto part = [&](const Rect& r) {
                return across ? Rect{r.x + r.width * from, r.y, r.width * fill, r.height}
                              : Rect{r.x, r.y + r.height * from, r.width, r.height * fill};
            };
            if (!(border == Border())) { // its ends keep their shape
                SpriteLook sliced = look;
                sliced.kind = SpriteKind::Sliced;
                return shape(texture, part(where), givenArea, pixels, border, sliced);
            }
            return patch(texture, part(where), part(area), where, look);
        }
        case SpriteKind::Tiled: {
            float width = pixels.x * look.pixelSize, height = pixels.y * look.pixelSize;
            if (width < 0.5f || height < 0.5f || where.width / width * where.height / height > 20000)
                return patch(texture, where, area, where, look);
            constexpr float rest = 0.001f; // tolerance for rounding errors
            for (float y = 0; y < where.height - rest; y += height)
                for (float x = 0; x < where.width - rest; x += width) {
                    float shareX = std::min(1.0f, (where.width - x) / width),
                          shareY = std::min(1.0f, (where.height - y) / height);
                    patch(texture, {where.x + x, where.y + y, width * shareX, height * shareY},
                          {area.x, area.y, area.width * shareX, area.height * shareY}, where, look);
                }
            return;
        }
        case SpriteKind::Sliced: {
            // Edges of the nine parts on the screen and in the picture. Borders shrink when the rectangle is too small.
            float left = turnedX ? border.right : border.left, right = turnedX ? border.left : border.right;
            float lower = turnedY ? border.upper : border.lower, upper = turnedY ? border.lower : border.upper;
            float fitX =
                std::min(1.0f, where.width / std::max((left + right) * look.pixelSize, 0.001f)) * look.pixelSize;
            float fitY =
                std::min(1.0f, where.height / std::max((lower + upper) * look.pixelSize, 0.001f)) * look.pixelSize;
            float x[] = {where.x, where.x + left * fitX, where.right() - right * fitX, where.right()};
            float y[] = {where.y, where.y + lower * fitY, where.top() - upper * fitY, where.top()};
            Vector2 texel{area.width / std::max(pixels.x, 1.0f), area.height / std::max(pixels.y, 1.0f)};
            float u[] = {area.x, area.x + left * texel.x, area.right() - right * texel.x, area.right()};
            float v[] = {area.y, area.y + lower * texel.y, area.top() - upper * texel.y, area.top()};
            // Stretched parts stay half a texel away from the borders; otherwise filtering would stretch border
            // colours.
            const auto across = [](const float* edges, int part, float texel, float border, float other) {
                float from = edges[part], to = edges[part + 1];
                if (part == 1 && std::abs(to - from) >= std::abs(texel))
                    from += border > 0 ? texel / 2 : 0, to -= other > 0 ? texel / 2 : 0;
                return std::pair(from, to - from);
            };
            // Edges that have little room would be blurred if they were pressed together. So they are cut into
            // strips, each of which shows a piece in its own size: shades still lead from one corner to the other.
            const auto strips = [&](float room, float shown, float texel) {
                const bool isPressed = std::abs(shown) > 1.2f * std::abs(texel) * room / look.pixelSize;
                return isPressed ? std::clamp(static_cast<int>(room / 3), 1, 8) : 0;
            };
            for (int row = 0; row < 3; row++)
                for (int column = 0; column < 3; column++) {
                    if (!look.fillCentre && row == 1 && column == 1) continue;
                    const auto [fromU, width] = across(u, column, texel.x, left, right);
                    const auto [fromV, height] = across(v, row, texel.y, lower, upper);
                    const Rect place{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
                    const bool isUpright = row == 1 && column != 1, isLevel = column == 1 && row != 1;
                    const int count = isUpright ? strips(place.height, height, texel.y)
                                      : isLevel ? strips(place.width, width, texel.x)
                                                : 0;
                    const float share = 1.0f / static_cast<float>(std::max(count, 1));
                    for (int i = 0; i < std::max(count, 1); i++) {
                        const float begin = static_cast<float>(i) * share;
                        Rect to = place, from{fromU, fromV, width, height};
                        const auto piece = [&](float& at, float& size, float& source, float& shown, float texel) {
                            const float whole = shown;
                            at += begin * size, size *= share;
                            const float ownSize = std::abs(texel) * size / look.pixelSize;
                            shown = std::copysign(std::min(std::abs(whole) * share, ownSize), whole);
                            source += (begin + share / 2) * whole - shown / 2;
                        };
                        if (count > 0 && isUpright) piece(to.y, to.height, from.y, from.height, texel.y);
                        if (count > 0 && isLevel) piece(to.x, to.width, from.x, from.width, texel.x);
                        patch(texture, to, from, where, look);
                    }
                }
            return;
        }
    }
}

void Brush::sprite(const Atlas::Sprite& sprite, const Rect& where, const SpriteLook& look) {
    Vector2 pixels{static_cast<float>(sprite.width), static_cast<float>(sprite.height)};
    shape(sprite.texture ? sprite.texture.get() : &Texture::placeholder(), where, sprite.area, pixels, sprite.border,
          look);
}

void Brush::texture(const Texture* texture, const Rect& where, const SpriteLook& look, const Rect& area) {
    if (!texture) return;
    Vector2 pixels{static_cast<float>(texture->width()) * area.width,
                   static_cast<float>(texture->height()) * area.height};
    shape(texture, where, area, pixels, {}, look);
}

void Brush::text(const TextLayout& layout, Vector2 upperLeft, const TextLook& look) {
    paint.hasText = true;
    float pixels = paint.pixels;
    if (layout.glyphs().empty() || pixels <= 0) return;
    Glyphs::Look letter{std::round(layout.fontSize() * pixels * 4) / 4, 0, 0, layout.isBold(), layout.isItalic()};
    letter.size = std::clamp(letter.size, 1.0f, 1000.0f);
    float height = layout.lineHeight();

    auto write = [&](const Glyphs::Look& how, Vector2 moved, auto&& colorAt) {
        for (const TextLayout::Glyph& glyph : layout.glyphs()) {
            if (look.characters >= 0 && glyph.character >= look.characters) continue;
            // Letters stand on whole pixels. Small and narrow ones may stand on quarter pixels, for even spacing.
            Vector2 at{(glyph.place.x + moved.x) * pixels, (glyph.place.y + moved.y) * pixels};
            float step = glyph.square && letter.size > 18 ? 1 : 4;
            float x = std::round(at.x * step) / step, whole = std::floor(x);
            Glyphs::Look exact = how;
            exact.shift = x - whole;
            const Glyphs::Picture& picture = Glyphs::picture(*glyph.face, glyph.glyph, exact);
            if (!picture.texture) continue;
            float left = upperLeft.x + (whole + picture.left) / pixels, right = left + picture.width / pixels;
            float lower = upperLeft.y + (std::round(at.y) + picture.lower) / pixels,
                  upper = lower + picture.height / pixels;
            float line = upperLeft.y + layout.lines()[static_cast<size_t>(glyph.line)].top;
            uint32_t above = colorAt(glyph, (line - upper) / height), below = colorAt(glyph, (line - lower) / height);
            CanvasPaint::Vertex* to = paint.add(picture.texture, 1, true, upperLeft);
            to[0] = {{left, lower, 0}, {picture.u, picture.v + picture.vHeight}, below, 0};
            to[1] = {{left, upper, 0}, {picture.u, picture.v}, above, 0};
            to[2] = {{right, upper, 0}, {picture.u + picture.uWidth, picture.v}, above, 0};
            to[3] = {{right, lower, 0}, {picture.u + picture.uWidth, picture.v + picture.vHeight}, below, 0};
        }
    };

    if (look.effect != TextEffect::None) {
        uint32_t color = premultiplied(look.effectColor.withAlpha(look.effectColor.a * look.color.a));
        auto same = [&](const TextLayout::Glyph&, float) { return color; };
        if (look.effect == TextEffect::Shadow) {
            write(letter, {look.effectDistance.x, -look.effectDistance.y}, same);
        } else {
            // The eight-way outline reaches as far into the corners as to the sides.
            Glyphs::Look around = letter;
            float distance = std::max(std::abs(look.effectDistance.x), std::abs(look.effectDistance.y));
            if (look.effect == TextEffect::Outline8) distance *= 1.25f;
            around.outline = std::clamp(std::round(distance * pixels * 4) / 4, 0.75f, 30.0f);
            write(around, {}, same);
        }
    }
    auto plain = [&](const TextLayout::Glyph& glyph, float down) {
        if (glyph.color != TextLayout::NoColor) {
            auto part = [&](int shift) { return static_cast<float>(glyph.color >> shift & 0xFF) / 255; };
            return premultiplied({part(24), part(16), part(8), part(0) * look.color.a});
        }
        constexpr float top = 0.2f, bottom = 0.98f; // shares of the line height at which its letters begin and end
        return premultiplied(look.lowerColor ? mix(look.color, *look.lowerColor, (down - top) / (bottom - top))
                                             : look.color);
    };
    write(letter, {}, plain);
}

} // namespace engine

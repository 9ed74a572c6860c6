#include "engine/draw/Brush.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "engine/base/Number.h"
#include "engine/draw/CanvasPaint.h"
#include "engine/draw/Face.h"
#include "engine/draw/Glyphs.h"
#include "engine/draw/Material.h"
#include "engine/draw/TextLayout.h"

namespace engine {

// Returns the premultiplied colour. With PictureBlend::Add its alpha is 0, so the GPU adds the colour to the picture
// behind it.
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

// Draws one rectangle with a part of the texture. A gradient runs over `whole`, the rectangle of the whole sprite.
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

// Draws the filled part of a round gauge, like a slice of a pie. The shape is computed in a square of side 1, which is
// then stretched to the sprite's size.
void Brush::radial(const Texture* texture, const Rect& where, const Rect& area, const SpriteLook& look) {
    Vector2 pivot{0.5f, 0.5f};
    // In degrees: the full gauge covers the angle `sweep`, clockwise from `start` (0 is to the right, 90 is up).
    float start = 90, sweep = 360;
    if (look.direction == FillDirection::Radial90) pivot = {0, 0}, sweep = 90;
    if (look.direction == FillDirection::Radial180) pivot = {0.5f, 0}, start = 180, sweep = 180;
    float end = clamp01(look.fill) * sweep;
    if (end <= 0) return;
    auto edge = [&](float angle) { // the point where a ray from the pivot leaves the square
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

// Returns the area that lies in both rectangles. Its width or height is 0 if they do not meet.
static Rect common(const Rect& a, const Rect& b) {
    const float left = std::max(a.x, b.x), lower = std::max(a.y, b.y);
    return {left, lower, std::max(std::min(a.right(), b.right()) - left, 0.0f),
            std::max(std::min(a.top(), b.top()) - lower, 0.0f)};
}

// Returns the part of a sprite that `look.fill` makes visible, as in a progress bar.
static Rect filled(const Rect& where, const SpriteLook& look) {
    const float fill = clamp01(look.fill), from = look.fillInverted ? 1 - fill : 0;
    if (look.direction == FillDirection::Vertical)
        return {where.x, where.y + where.height * from, where.width, where.height * fill};
    return {where.x + where.width * from, where.y, where.width * fill, where.height};
}

// One of the three columns, or one of the three rows, of a nine-patch sprite.
struct Slice {
    float at, size;    // start and length of the drawn slice
    float from, shown; // start and length of its part of the texture
};

// The sides of a small frame have too little room for their texture, which would look blurred if it were compressed. So
// a side is drawn as several pieces in full scale, and the texture between the pieces is left out.
struct Pieces {
    const Slice& whole;
    float shownPerUnit; // scale of the corners: length of texture per drawn unit
    int count = 1;

    Pieces(const Slice& whole, float shownPerUnit, bool isLine) : whole(whole), shownPerUnit(shownPerUnit) {
        const bool isCompressed = std::abs(whole.shown) > 1.1f * std::abs(shownPerUnit) * whole.size;
        if (isLine && isCompressed) count = std::clamp(static_cast<int>(whole.size / 3), 1, 8);
    }
    Slice operator[](int i) const {
        if (count == 1) return whole;
        const float size = whole.size / static_cast<float>(count), shown = shownPerUnit * size;
        const float middle = (static_cast<float>(i) + 0.5f) / static_cast<float>(count);
        return {whole.at + static_cast<float>(i) * size, size, whole.from + middle * whole.shown - shown / 2, shown};
    }
};

// Divides a nine-patch into its three columns or rows. `at`, `size`, `from` and `shown` describe the whole sprite like
// a Slice; `units` is its natural size, including the borders `begin` and `end`.
static std::array<Slice, 3> slices(float at, float size, float from, float shown, float units, float begin, float end,
                                   float scale) {
    const float unit = shown / units, middle = units - begin - end, room = size - (begin + end) * scale;
    // Half a unit of texture beside each border is left out. Otherwise texture filtering would draw colours of the
    // border into the middle.
    const float before = begin > 0 && middle >= 1 ? 0.5f : 0, after = end > 0 && middle >= 1 ? 0.5f : 0;
    // The middle shows only as much of its texture as fits at half the natural size.
    const float part = std::min(middle - before - after, 2 * std::max(room, 0.0f) / scale);
    return {{{at, begin * scale, from, begin * unit},
             {at + begin * scale, room, from + (begin + before) * unit, part * unit},
             {at + size - end * scale, end * scale, from + shown - end * unit, end * unit}}};
}

void Brush::shape(const Texture* texture, const Rect& where, const Rect& givenArea, Vector2 pixels,
                  const Border& border, const SpriteLook& look) {
    Rect area = givenArea;
    bool turnedX = look.flip == SpriteFlip::Horizontally || look.flip == SpriteFlip::Both;
    bool turnedY = look.flip == SpriteFlip::Vertically || look.flip == SpriteFlip::Both;
    if (turnedX) area.x += area.width, area.width = -area.width;
    if (turnedY) area.y += area.height, area.height = -area.height;

    const Rect visible = filled(where, look);
    const auto drawVisible = [&](const Rect& place, const Rect& from) {
        const Rect to = common(place, visible);
        const float across = from.width / place.width, up = from.height / place.height;
        patch(texture, to,
              {from.x + (to.x - place.x) * across, from.y + (to.y - place.y) * up, to.width * across, to.height * up},
              where, look);
    };

    switch (look.kind) {
        case SpriteKind::Simple: return patch(texture, where, area, where, look);
        case SpriteKind::Filled:
            if (look.direction != FillDirection::Horizontal && look.direction != FillDirection::Vertical)
                return radial(texture, where, area, look);
            return drawVisible(where, area);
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
            const float left = turnedX ? border.right : border.left, right = turnedX ? border.left : border.right;
            const float lower = turnedY ? border.upper : border.lower, upper = turnedY ? border.lower : border.upper;
            // The middle is compressed to no less than half its length. If there is still too little room, all borders
            // shrink by the same factor, so that corners stay round.
            const float scale = std::min({look.pixelSize, 2 * where.width / (pixels.x + left + right),
                                          2 * where.height / (pixels.y + lower + upper)});
            // If the visible part of a progress bar is shorter than its two borders, the borders do not shrink:
            // drawVisible() cuts them off.
            Rect whole = visible;
            whole.width = std::max(visible.width, (left + right) * scale);
            whole.height = std::max(visible.height, (lower + upper) * scale);
            if (look.fillInverted) whole.x = where.right() - whole.width, whole.y = where.top() - whole.height;
            const auto columns = slices(whole.x, whole.width, area.x, area.width, pixels.x, left, right, scale);
            const auto rows = slices(whole.y, whole.height, area.y, area.height, pixels.y, lower, upper, scale);
            for (int y = 0; y < 3; y++)
                for (int x = 0; x < 3; x++) {
                    if (!look.fillCentre && x == 1 && y == 1) continue;
                    const Pieces across(columns[x], area.width / pixels.x / scale, x == 1 && y != 1),
                        up(rows[y], area.height / pixels.y / scale, y == 1 && x != 1);
                    for (int i = 0; i < across.count; i++)
                        for (int j = 0; j < up.count; j++) {
                            const Slice column = across[i], row = up[j];
                            drawVisible({column.at, row.at, column.size, row.size},
                                        {column.from, row.from, column.shown, row.shown});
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
            // Letters stand on whole pixels vertically, and on quarter pixels horizontally, for even spacing. Large
            // ideographs, which have equal distances, stand on whole pixels in both directions.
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
            const auto surround = [&](float distance, uint32_t shade) {
                Glyphs::Look around = letter;
                around.outline = std::clamp(std::round(distance * pixels * 4) / 4, 0.75f, 30.0f);
                write(around, {}, [&](const TextLayout::Glyph&, float) { return shade; });
            };
            float distance = std::max(std::abs(look.effectDistance.x), std::abs(look.effectDistance.y));
            if (look.effect != TextEffect::Outline) distance *= 1.25f;
            if (look.effect == TextEffect::Halo) {
                constexpr float wide = 2.4f, middle = 1.7f, alpha = 0.36f;
                const uint32_t soft =
                    premultiplied(look.effectColor.withAlpha(alpha * look.effectColor.a * look.color.a));
                surround(wide * distance, soft);
                surround(middle * distance, soft);
            }
            surround(distance, color);
        }
    }
    auto plain = [&](const TextLayout::Glyph& glyph, float down) {
        if (glyph.color != TextLayout::NoColor) {
            auto part = [&](int shift) { return static_cast<float>(glyph.color >> shift & 0xFF) / 255; };
            return premultiplied({part(24), part(16), part(8), part(0) * look.color.a});
        }
        // Upper and lower edge of the letters in a line, as shares of the line height from its top.
        constexpr float top = 0.2f, bottom = 0.98f;
        return premultiplied(look.lowerColor ? mix(look.color, *look.lowerColor, (down - top) / (bottom - top))
                                             : look.color);
    };
    write(letter, {}, plain);
}

} // namespace engine

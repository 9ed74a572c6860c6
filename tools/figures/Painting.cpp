#include "tools/figures/Painting.h"

#include <cmath>
#include <functional>

#include "engine/base/Number.h"
#include "tools/figures/Sculptor.h"

using namespace engine;

namespace {

// Light falls warm from above, shade leans to violet.
Color shaded(Color color, float up) {
    Color deep = mix(color * Color{0.80f, 0.72f, 0.82f, 1}, {0.30f, 0.18f, 0.36f, 1}, 0.10f);
    Color high = mix(color, {1, 0.97f, 0.88f, 1}, 0.16f);
    return up < 0.55f ? mix(deep, color, up / 0.55f) : mix(color, high, (up - 0.55f) / 0.45f);
}

// Paints on the face. Places run from -1 to 1, x to its right hand, y up.
class Brush {
public:
    explicit Brush(Image& on) : on(on) {}

    // How far inside a shape a place lies, in the same measure: below 0 is outside.
    using Shape = std::function<float(float x, float y)>;
    using Tint = std::function<Color(float x, float y)>;

    void fill(const Shape& shape, const Tint& tint) {
        constexpr float soft = 2.2f / Sculptor::Face;
        for (int y = 0; y < Sculptor::Face; y++)
            for (int x = 0; x < Sculptor::Face; x++) {
                float px = (static_cast<float>(x) + 0.5f) / Sculptor::Face * 2 - 1,
                      py = (static_cast<float>(y) + 0.5f) / Sculptor::Face * 2 - 1;
                float cover = clamp01(shape(px, py) / soft + 0.5f);
                if (cover <= 0) continue;
                Color color = tint(px, py);
                uint8_t* to = on.at(x, Sculptor::Picture - 1 - y);
                const float parts[] = {color.r, color.g, color.b};
                for (int i = 0; i < 3; i++)
                    to[i] = static_cast<uint8_t>(
                        std::lround(mix(static_cast<float>(to[i]), parts[i] * 255, cover * color.a)));
            }
    }
    void fill(const Shape& shape, Color color) {
        fill(shape, [=](float, float) { return color; });
    }

    static Shape oval(float cx, float cy, float rx, float ry, float turned = 0) {
        float s = std::sin(turned * 0.0174533f), c = std::cos(turned * 0.0174533f);
        return [=](float x, float y) {
            float dx = x - cx, dy = y - cy, u = (dx * c + dy * s) / rx, v = (dy * c - dx * s) / ry;
            return (1 - std::sqrt(u * u + v * v)) * std::min(rx, ry);
        };
    }
    // A stroke along a bow between two ends, thinner toward them.
    static Shape bow(float x1, float y1, float x2, float y2, float rise, float thick) {
        return [=](float x, float y) {
            float share = clamp01((x - x1) / (x2 - x1));
            float line = y1 + (y2 - y1) * share + rise * 4 * share * (1 - share);
            float slope = ((y2 - y1) + rise * 4 * (1 - 2 * share)) / (x2 - x1);
            float beside = std::max(std::min(x1, x2) - x, x - std::max(x1, x2));
            float width = thick * (0.35f + 0.65f * std::sqrt(4 * share * (1 - share)));
            return std::min(width - std::abs(y - line) / std::sqrt(1 + slope * slope), width * 0.4f - beside);
        };
    }
    static Shape both(Shape a, Shape b) {
        return [=](float x, float y) { return std::min(a(x, y), b(x, y)); };
    }
    static Shape below(float cx, float cy, float slope) { // of a line, for lids
        return [=](float x, float y) { return (cy + (x - cx) * slope - y) / std::sqrt(1 + slope * slope); };
    }

private:
    Image& on;
};

void paintEye(Brush& brush, const Recipe& recipe, const Recipe::Colors& colors, float side) {
    const Color iris = colors.strip[Recipe::Eyes],
                line = mix(colors.strip[Recipe::Dark], {0.12f, 0.07f, 0.1f, 1}, 0.5f);
    const float x = 0.39f * side, y = -0.19f;
    if (recipe.face.contains("glowing")) {
        brush.fill(Brush::oval(x, y, 0.20f, 0.17f, 14 * side), line);
        brush.fill(Brush::oval(x, y, 0.145f, 0.115f, 14 * side), [=](float px, float py) {
            float far = std::hypot(px - x, py - y) / 0.15f;
            return mix(Color{1, 1, 0.9f, 1}, iris, far);
        });
        return;
    }
    bool fierce = recipe.face.contains("fierce"), calm = recipe.face.contains("calm");
    float high = fierce ? 0.21f : 0.275f;
    Brush::Shape lid = Brush::below(x,
                                    y + (fierce ? 0.10f
                                         : calm ? 0.12f
                                                : 0.5f),
                                    fierce ? 0.45f * side
                                    : calm ? -0.1f * side
                                           : 0);
    auto within = [&](Brush::Shape shape) { return Brush::both(std::move(shape), lid); };
    brush.fill(within(Brush::oval(x, y + 0.018f, 0.205f, high + 0.026f)), line); // lashes
    brush.fill(within(Brush::oval(x - 0.004f * side, y - 0.022f, 0.18f, high - 0.012f)), Color{0.99f, 0.98f, 0.96f, 1});
    float ix = x - 0.022f * side, iy = y - 0.012f;
    brush.fill(within(Brush::oval(ix, iy, 0.14f, high - 0.032f)), [=](float, float py) {
        float up = clamp01((py - iy) / high * 0.5f + 0.5f);
        return mix(mix(iris, {1, 1, 1, 1}, 0.38f), iris * Color{0.42f, 0.38f, 0.5f, 1}, up);
    });
    brush.fill(within(Brush::oval(ix, iy + 0.02f, 0.066f, high * 0.46f)), iris * Color{0.16f, 0.13f, 0.2f, 1});
    brush.fill(Brush::oval(ix + 0.045f, iy + high * 0.36f, 0.044f, 0.052f),
               Color{1, 1, 1, 1}); // the same light in both
    brush.fill(Brush::oval(ix - 0.04f, iy - high * 0.42f, 0.026f, 0.024f), Color{1, 1, 1, 0.85f});
    if (fierce || calm) { // the lid itself
        float slope = fierce ? 0.45f * side : -0.1f * side, at = fierce ? 0.10f : 0.12f;
        brush.fill(Brush::bow(x - 0.2f, y + at - 0.2f * slope, x + 0.2f, y + at + 0.2f * slope, 0.012f, 0.03f), line);
    }
}

void paintFace(Image& image, const Recipe& recipe, const Recipe::Colors& colors) {
    Brush brush(image);
    const Color skin = colors.strip[Recipe::Skin], blood = mix(skin, {0.93f, 0.35f, 0.32f, 1}, 0.55f);
    brush.fill([](float, float) { return 1.0f; }, [=](float, float y) { return shaded(skin, 0.65f + y * 0.07f); });
    bool monster = recipe.face.contains("fangs") || recipe.face.contains("glowing");
    for (float side : {-1.0f, 1.0f}) {
        if (!monster)
            brush.fill(Brush::oval(0.58f * side, -0.46f, 0.19f, 0.12f), [=](float x, float y) {
                float far = std::hypot((x - 0.58f * side) / 0.19f, (y + 0.46f) / 0.12f);
                return blood.withAlpha(0.55f * clamp01(1 - far));
            });
        paintEye(brush, recipe, colors, side);
        bool fierce = recipe.face.contains("fierce") || monster;
        Color brow = mix(colors.strip[Recipe::Hair] * Color{0.62f, 0.55f, 0.6f, 1}, colors.strip[Recipe::Dark], 0.25f);
        float inner = fierce ? 0.10f : 0.225f, outer = fierce ? 0.26f : 0.205f;
        brush.fill(Brush::bow(0.19f * side, inner, 0.56f * side, outer, 0.035f, fierce ? 0.042f : 0.03f), brow);
    }
    const Color lip = mix(skin * Color{0.55f, 0.34f, 0.34f, 1}, {0.35f, 0.1f, 0.12f, 1}, 0.4f);
    const float y = -0.60f;
    if (recipe.face.contains("grin") || recipe.face.contains("fangs")) {
        float wide = recipe.face.contains("fangs") ? 0.27f : 0.17f;
        Brush::Shape open = Brush::both(Brush::oval(0, y + 0.03f, wide, 0.13f), Brush::below(0, y + 0.035f, 0));
        brush.fill(open, lip * Color{0.8f, 0.6f, 0.6f, 1});
        brush.fill(Brush::both(open, Brush::oval(0, y - 0.10f, wide * 0.6f, 0.06f)), Color{0.93f, 0.45f, 0.42f, 1});
        if (recipe.face.contains("fangs")) {
            for (float side : {-1.0f, 1.0f})
                brush.fill(
                    [=](float px, float py) { // points down
                        float from = y + 0.04f - py;
                        return std::min(from, 0.045f * (1 - from / 0.1f) - std::abs(px - wide * 0.58f * side));
                    },
                    Color{1, 0.98f, 0.9f, 1});
        } else {
            brush.fill(Brush::both(open, [=](float, float py) { return py - (y + 0.005f); }), Color{1, 1, 0.98f, 1});
        }
    } else if (recipe.face.contains("firm")) {
        brush.fill(Brush::bow(-0.09f, y, 0.09f, y, -0.008f, 0.018f), lip);
    } else {
        brush.fill(Brush::bow(-0.12f, y + 0.02f, 0.12f, y + 0.02f, -0.055f, 0.02f), lip);
    }
}

} // namespace

Image paint(const Recipe& recipe, const Recipe::Colors& colors) {
    Image image(Sculptor::Picture, Sculptor::Picture, colors.strip[Recipe::Skin]);
    for (int y = 0; y < Sculptor::Picture - Sculptor::Face; y++) // the upper rows
        for (int x = 0; x < Sculptor::Picture; x++) {
            float up = 1 - static_cast<float>(y) / (Sculptor::Picture - Sculptor::Face);
            int strip = std::min(x / Sculptor::Strip, static_cast<int>(Recipe::StripCount) - 1);
            Color color = strip == Recipe::Glow ? mix(colors.strip[strip], {1, 1, 1, 1}, up * 0.5f)
                                                : shaded(colors.strip[strip], up);
            uint8_t* to = image.at(x, y);
            to[0] = static_cast<uint8_t>(std::lround(clamp01(color.r) * 255));
            to[1] = static_cast<uint8_t>(std::lround(clamp01(color.g) * 255));
            to[2] = static_cast<uint8_t>(std::lround(clamp01(color.b) * 255));
        }
    paintFace(image, recipe, colors);
    return image;
}

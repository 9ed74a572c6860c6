#pragma once

#include <optional>

#include "engine/base/Enum.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Rect.h"

namespace engine {

class Material;
class TextLayout;

ENUM(SpriteKind, Simple, Sliced, Tiled, Filled);
ENUM(FillDirection, Horizontal, Vertical, Radial90, Radial180, Radial360);
ENUM(SpriteFlip, Nothing, Horizontally, Vertically, Both);
ENUM(PictureBlend, Mix, Add); // Add: light, which never darkens what lies below
ENUM(TextEffect, None, Shadow, Outline, Outline8, Halo); // Halo: Outline8 and a soft edge, for any ground

struct SpriteLook {
    Color color;
    SpriteKind kind = SpriteKind::Simple;
    SpriteFlip flip = SpriteFlip::Nothing;
    FillDirection direction = FillDirection::Horizontal; // left to right, upwards, or clockwise from the top
    float fill = 1; // 0..1, for SpriteKind::Filled and Sliced
    bool fillInverted = false; // fills from the opposite side
    float pixelSize = 1; // units per pixel of borders and of tiled pictures
    bool fillCentre = true; // false: a sliced sprite is only a frame
    std::optional<Color> lowerColor; // vertical gradient from color at the top to this at the bottom
    PictureBlend blend = PictureBlend::Mix;
};

struct TextLook {
    Color color;
    std::optional<Color> lowerColor; // vertical gradient on each line
    TextEffect effect = TextEffect::None;
    Color effectColor{0, 0, 0, 1};
    Vector2 effectDistance{1, 1}; // in units; shadows fall to the lower right
    int characters = -1; // draws only so many of the layout, from its beginning; -1: all
};

// Passed to paint(). Places are in units of the item's object: x to the right, y up.
class Brush {
public:
    void sprite(const Atlas::Sprite& sprite, const Rect& where, const SpriteLook& look = {});
    // A null texture draws nothing. The area is in shares of the texture from its lower left corner; beyond 0..1 the
    // texture repeats if its sampling says so.
    void texture(const Texture* texture, const Rect& where, const SpriteLook& look = {},
                 const Rect& area = {0, 0, 1, 1});
    void text(const TextLayout& layout, Vector2 upperLeft, const TextLook& look = {});
    void box(const Rect& where, Color color);
    struct Corner {
        Vector3 place;
        Vector2 uv;
        Color color;
    };
    void quad(const Texture* texture, const Corner (&corners)[4]); // in order around the quad

    // Draws everything that follows with this material; null switches back. Its shader starts with "#pragma use
    // canvas", which provides the vertex shader, and adds a fragment shader:
    //     #pragma use canvas
    //     uniform sampler2D _MainTex;
    //     uniform float _GrayValue;
    //     #ifdef FRAGMENT
    //     void main() { color = texture(_MainTex, place) * tint * within(); ... }
    //     #endif
    // _MainTex is the painted texture unless the material sets one.
    void material(const Material* material);

private:
    friend class Canvas;
    explicit Brush(struct CanvasPaint& paint) : paint(paint) {}
    void patch(const Texture* texture, const Rect& where, const Rect& area, const Rect& whole, const SpriteLook& look);
    void radial(const Texture* texture, const Rect& where, const Rect& area, const SpriteLook& look);
    void shape(const Texture* texture, const Rect& where, const Rect& area, Vector2 pixels, const Border& border,
               const SpriteLook& look);
    CanvasPaint& paint;
};

} // namespace engine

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
ENUM(PictureBlend, Mix, Add); // Add: brightens what is behind the picture, like light
ENUM(TextEffect, None, Shadow, Outline, Outline8, Halo); // Outline8: a wider Outline; Halo: Outline8 with a soft edge

struct SpriteLook {
    Color color;
    SpriteKind kind = SpriteKind::Simple;
    SpriteFlip flip = SpriteFlip::Nothing;
    FillDirection direction = FillDirection::Horizontal; // Horizontal: rightwards, Vertical: upwards, Radial: clockwise
    float fill = 1; // visible share of the sprite, 0..1; only for SpriteKind::Filled and Sliced
    bool fillInverted = false; // fills in the opposite direction
    float pixelSize = 1; // scale at which borders and tiles are drawn
    bool fillCentre = true; // false: a sliced sprite is only a frame
    std::optional<Color> lowerColor; // colour at the bottom, in a vertical gradient from `color` at the top
    PictureBlend blend = PictureBlend::Mix;
};

struct TextLook {
    Color color;
    std::optional<Color> lowerColor; // colour at the bottom of each line, in a gradient from `color` at its top
    TextEffect effect = TextEffect::None;
    Color effectColor{0, 0, 0, 1};
    Vector2 effectDistance{1, 1}; // offset of a shadow to the right and down, or width of an outline
    int characters = -1; // draws only this number of characters from the start of the text; -1: all
};

// Draws the pictures and texts of a CanvasItem, whose paint() gets a Brush. Positions are in the local space of the
// item's object: x to the right, y up.
class Brush {
public:
    void sprite(const Atlas::Sprite& sprite, const Rect& where, const SpriteLook& look = {});
    // Draws a part of a texture; null draws nothing. `area` is in texture coordinates.
    void texture(const Texture* texture, const Rect& where, const SpriteLook& look = {},
                 const Rect& area = {0, 0, 1, 1});
    void text(const TextLayout& layout, Vector2 upperLeft, const TextLook& look = {});
    void box(const Rect& where, Color color);
    struct Corner {
        Vector3 place;
        Vector2 uv;
        Color color;
    };
    void quad(const Texture* texture, const Corner (&corners)[4]); // corners in order around the quad

    // Uses this material for everything that is painted afterwards; null: the usual shader again. The material's shader
    // starts with "#pragma use canvas", which provides the vertex shader, and adds a fragment shader:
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

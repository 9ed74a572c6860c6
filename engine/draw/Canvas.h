#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/core/Object.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Material.h"
#include "engine/draw/Rect.h"
#include "engine/draw/TextLayout.h"
#include "engine/draw/View.h"

namespace engine {

// Draws the flat pictures and texts of widgets.
//
//     class Panel : public Component {               class Picture : public Component, public CanvasItem {
//         Canvas canvas;                                 void onEnabled() override { join(panel().canvas, object()); }
//         void onEnabled() override {                    void onDisabled() override { leave(); }
//             canvas.show(object());                     void paint(Brush& brush) override {
//         }                                                  brush.sprite(*sprite, area(), {.color = color});
//         void onDisabled() override {                   }
//             canvas.hide();                             void setColor(Color c) { color = c; repaint(); }
//         }                                          };
//     };
//
// paint() is called before an item is first drawn, after repaint() and when fonts have changed, at most once per frame;
// its result is kept. Lay out texts again when Font::changes() has grown. Moving, turning or scaling the object and
// setAlpha() do not cause painting. A canvas draws all items that use few textures with one call, so pictures that
// appear together should share an atlas. Glyphs of all sizes share one already.

ENUM(SpriteKind, Simple, Sliced, Tiled, Filled);
ENUM(FillDirection, Horizontal, Vertical, Radial90, Radial180, Radial360);
ENUM(SpriteFlip, Nothing, Horizontally, Vertically, Both);
ENUM(PictureBlend, Mix, Add); // Add: light, which never darkens what lies below
ENUM(TextEffect, None, Shadow, Outline, Outline8);

struct SpriteLook {
    Color color;
    SpriteKind kind = SpriteKind::Simple;
    SpriteFlip flip = SpriteFlip::Nothing;
    FillDirection direction = FillDirection::Horizontal; // left to right, upwards, or clockwise from the top
    float fill = 1; // 0..1, for SpriteKind::Filled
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

class Canvas;

// Base of everything that a canvas draws.
class CanvasItem {
public:
    CanvasItem();
    virtual ~CanvasItem();
    CanvasItem(const CanvasItem&) = delete;
    CanvasItem& operator=(const CanvasItem&) = delete;

    virtual void paint(Brush& brush) = 0;

    void join(Canvas& canvas, const Object& at); // leaves its previous canvas
    void leave();
    Canvas* canvas() const { return canvas_; }

    void repaint(); // call when the picture has changed
    void setDepth(int depth); // within the canvas; equal depths draw in the order of joining
    int depth() const { return depth_; }
    void setAlpha(float alpha); // including that of its ancestors, without the canvas's own
    float alpha() const { return alpha_; }

private:
    friend class Canvas;
    Canvas* canvas_ = nullptr;
    int depth_ = 0;
    float alpha_ = 1;
    std::unique_ptr<CanvasPaint> paint_; // result of the last paint()
};

class Canvas final : public Drawable {
public:
    Canvas();
    ~Canvas() override;

    void show(const Object& at); // drawn at this object by all cameras that draw its layer
    void hide();

    void setDepth(int depth); // higher canvases draw over lower ones
    int depth() const { return depth_; }
    void setAlpha(float alpha);
    float alpha() const { return alpha_; }
    void setDepthTest(bool on) { depthTest = on; } // true: solid things of the world hide it
    void setQueue(int queue) { queue_ = queue; } // see DrawList; 3000 by default

    // Shows only what lies in this area, in units of the canvas's object. Softness is the width over which edges fade
    // out.
    void setClip(std::optional<Rect> area, Vector2 softness = {});
    void setOuter(const Canvas* outer) { outer_ = outer; } // the next canvas above, whose clipping applies too

    void draw(const View& view, int part) override;

    static void prepare(const View& view, DrawList& list); // paints, batches and adds what the camera sees

private:
    friend class CanvasItem;
    struct Content;
    void update(const View& view);
    void build();
    Matrix clipMatrix(const Canvas& of) const;
    std::unique_ptr<Content> content;
    const Canvas* outer_ = nullptr;
    std::optional<Rect> clip;
    Vector2 softness;
    int depth_ = 0;
    int queue_ = 3000;
    float alpha_ = 1;
    bool depthTest = false;
};

} // namespace engine

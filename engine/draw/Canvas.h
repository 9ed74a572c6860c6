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

// Flat pictures and texts in the world, for widgets.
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
// An item is asked to paint before it is first drawn and after repaint(), at most once a frame; what it painted is
// kept. It is also asked when the fonts have changed: a text whose Font::changes() are old has to be laid out anew.
// Moving, turning or scaling its object and setAlpha cost no painting. All items of a canvas that lie on few
// textures are drawn in one go, so what belongs together should share an atlas; glyphs of all sizes share one already.

ENUM(SpriteKind, Simple, Sliced, Tiled, Filled);
ENUM(FillDirection, Horizontal, Vertical, Radial90, Radial180, Radial360);
ENUM(SpriteFlip, Nothing, Horizontally, Vertically, Both);
ENUM(TextEffect, None, Shadow, Outline, Outline8);

struct SpriteLook {
    Color color;
    SpriteKind kind = SpriteKind::Simple;
    SpriteFlip flip = SpriteFlip::Nothing;
    FillDirection direction = FillDirection::Horizontal; // from the left, from below, or clockwise from above
    float fill = 1;                                      // 0..1, for SpriteKind::Filled
    bool fillInverted = false;                           // from the other side
    float pixelSize = 1;     // units for each pixel of borders and of repeated pictures
    bool fillCentre = true;  // of a sliced one
    std::optional<Color> lowerColor; // a vertical gradient: color above, this below
};

struct TextLook {
    Color color;
    std::optional<Color> lowerColor; // a vertical gradient on each line
    TextEffect effect = TextEffect::None;
    Color effectColor{0, 0, 0, 1};
    Vector2 effectDistance{1, 1}; // units; a shadow falls to the right and down
};

// With this an item says what it looks like, in units of its own object: x to the right, y up.
class Brush {
public:
    void sprite(const Atlas::Sprite& sprite, const Rect& where, const SpriteLook& look = {});
    // None draws nothing. The area of the texture is 0..1 from its lower left corner; beyond that it repeats if its
    // sampling says so.
    void texture(const Texture* texture, const Rect& where, const SpriteLook& look = {},
                 const Rect& area = {0, 0, 1, 1});
    void text(const TextLayout& layout, Vector2 upperLeft, const TextLook& look = {});
    void box(const Rect& where, Color color);
    struct Corner {
        Vector3 place;
        Vector2 uv;
        Color color;
    };
    void quad(const Texture* texture, const Corner (&corners)[4]); // all round

    // What follows is drawn with this material; none: in the ordinary way. Its shader says "#pragma use canvas", which
    // brings the vertex step, and adds its own fragment step:
    //     #pragma use canvas
    //     uniform sampler2D _MainTex;
    //     uniform float _GrayValue;
    //     #ifdef FRAGMENT
    //     void main() { color = texture(_MainTex, place) * tint * within(); ... }
    //     #endif
    // _MainTex is the texture of what is painted, unless the material has one of its own.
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

// Something on a canvas.
class CanvasItem {
public:
    CanvasItem();
    virtual ~CanvasItem();
    CanvasItem(const CanvasItem&) = delete;
    CanvasItem& operator=(const CanvasItem&) = delete;

    virtual void paint(Brush& brush) = 0;

    void join(Canvas& canvas, const Object& at); // leaves the one before
    void leave();
    Canvas* canvas() const { return canvas_; }

    void repaint(); // what it shows has changed
    void setDepth(int depth); // in its canvas; among equals the one that joined first lies below
    int depth() const { return depth_; }
    void setAlpha(float alpha); // all that dims it, from its ancestors too, but for the canvas's own
    float alpha() const { return alpha_; }

private:
    friend class Canvas;
    Canvas* canvas_ = nullptr;
    int depth_ = 0;
    float alpha_ = 1;
    std::unique_ptr<CanvasPaint> paint_; // what it painted last
};

class Canvas final : public Drawable {
public:
    Canvas();
    ~Canvas() override;

    void show(const Object& at); // cameras that see its layer draw it, where its object is
    void hide();

    void setDepth(int depth); // among canvases: the higher one lies above
    int depth() const { return depth_; }
    void setAlpha(float alpha);
    float alpha() const { return alpha_; }
    void setDepthTest(bool on) { depthTest = on; } // stands among the solid things of the world
    void setQueue(int queue) { queue_ = queue; } // see DrawList; 3000 at first

    // Shows only what lies in an area, in units of its object. The edges may fade over some units.
    void setClip(std::optional<Rect> area, Vector2 softness = {});
    void setOuter(const Canvas* outer) { outer_ = outer; } // whose clipping holds too: the next panel above

    void draw(const View& view, int part) override;

    static void prepare(const View& view, DrawList& list); // paints, batches and adds what a camera sees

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

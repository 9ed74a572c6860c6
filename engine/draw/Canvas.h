#pragma once

#include <memory>
#include <optional>

#include "engine/draw/Brush.h"
#include "engine/draw/CanvasItem.h"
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
    void setOneSided(bool on) { isOneSided = on; } // true: nothing is seen from behind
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
    bool depthTest = false, isOneSided = false;
};

} // namespace engine

#pragma once

#include <memory>
#include <optional>

#include "engine/draw/Brush.h"
#include "engine/draw/CanvasItem.h"
#include "engine/draw/View.h"

namespace engine {

// Draws the flat pictures and texts of widgets. A panel calls canvas.show(object()), and its items join the canvas:
//
//     class Picture : public Component, public CanvasItem {
//         void onEnabled() override { join(panel().canvas, object()); }
//         void onDisabled() override { leave(); }
//         void paint(Brush& brush) override { brush.sprite(*sprite, area(), {.color = color}); }
//         void setColor(Color c) { color = c; repaint(); }
//     };
//
// The canvas keeps what an item has painted until the item calls repaint(). Moving the object or calling setAlpha()
// needs no repaint(). Items with texts are also painted again when their size on the screen or the fonts have changed
// (see Font::changes). Successive items that use few textures are drawn with one call, so pictures that appear together
// should share an atlas.
class Canvas final : public Drawable {
public:
    Canvas();
    ~Canvas() override;

    void show(const Object& at); // draws the canvas at this object, for all cameras that draw the object's layer
    void hide();

    void setDepth(int depth); // a canvas with a higher depth is drawn in front
    int depth() const { return depth_; }
    void setAlpha(float alpha);
    float alpha() const { return alpha_; }
    void setDepthTest(bool on) { depthTest = on; } // true: hidden by solid things in front of it
    void setOneSided(bool on) { isOneSided = on; } // true: invisible from behind
    void setQueue(int queue) { queue_ = queue; } // drawing order, see DrawList; 3000 by default

    // Shows only what lies within this area, in the local space of the canvas's object; without an area, everything is
    // shown. Softness is the width over which the picture fades out at the edges of the area.
    void setClip(std::optional<Rect> area, Vector2 softness = {});
    void setOuter(const Canvas* outer) { outer_ = outer; } // the canvas that contains this one, and clips it as well

    void draw(const View& view, int part) override;

    static void prepare(const View& view, DrawList& list); // paints changed items, and lists what the camera sees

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

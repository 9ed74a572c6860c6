#pragma once

#include <memory>

namespace engine {

class Brush;
class Canvas;
class Object;
struct CanvasPaint;

// Base of everything that a canvas draws.
class CanvasItem {
public:
    CanvasItem();
    virtual ~CanvasItem();
    CanvasItem(const CanvasItem&) = delete;
    CanvasItem& operator=(const CanvasItem&) = delete;

    virtual void paint(Brush& brush) = 0;

    void join(Canvas& canvas, const Object& at); // from now on, the canvas draws the item at this object
    void leave();
    Canvas* canvas() const { return canvas_; }

    void repaint(); // must be called after each change of what paint() draws
    void setDepth(int depth); // higher depths are in front; at equal depth, the item that joined last is in front
    int depth() const { return depth_; }
    void setAlpha(float alpha); // must include the alpha of the item's ancestors, but not that of the canvas
    float alpha() const { return alpha_; }

private:
    friend class Canvas;
    Canvas* canvas_ = nullptr;
    int depth_ = 0;
    float alpha_ = 1;
    std::unique_ptr<CanvasPaint> paint_; // result of the last paint()
};

} // namespace engine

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

    void join(Canvas& canvas, const Object& at); // draws the item at this object; leaves the previous canvas
    void leave();
    Canvas* canvas() const { return canvas_; }

    void repaint(); // call it when paint() would draw something else
    void setDepth(int depth); // items with a higher depth are in front; of equal ones, those that have joined later
    int depth() const { return depth_; }
    void setAlpha(float alpha); // the item's alpha times those of its ancestors, but not times that of the canvas
    float alpha() const { return alpha_; }

private:
    friend class Canvas;
    Canvas* canvas_ = nullptr;
    int depth_ = 0;
    float alpha_ = 1;
    std::unique_ptr<CanvasPaint> paint_; // result of the last paint()
};

} // namespace engine

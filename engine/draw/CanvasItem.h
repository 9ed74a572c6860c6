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

} // namespace engine

#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Matrix.h"

namespace engine {

class Camera;

// What a camera sees in this frame.
struct View {
    const Camera* camera = nullptr;
    Matrix view;           // from the world to the camera: x right, y up, z forward
    Matrix projection;     // from camera space to -1..1 on all axes
    Matrix viewProjection;
    Vector3 place;
    int x = 0, y = 0, width = 0, height = 0; // the camera's part of the target, in pixels
    uint64_t layers = ~0ull;
    bool sees(int layer) const { return layers >> (layer & 63) & 1; }
    bool sees(Vector3 centre, float radius) const; // whether any part of a sphere is visible
    Vector4 planes[6];     // left, right, lower, upper, near, far, with normals pointing inwards
};

// Base of everything that cameras draw. One drawable may add several parts to a DrawList.
class Drawable {
public:
    virtual ~Drawable() = default;
    virtual void draw(const View& view, int part) = 0; // draws one of the parts that were added to the DrawList
};

// What a camera draws, in this order: by queue, then by order, then by distance, then as added. Solid things (queue
// below 2500) are drawn near to far, transparent ones far to near. Widget panels have queue 3000 and their depth as
// order, so an effect between two panels uses queue 3000 and an order between their depths.
class DrawList {
public:
    void add(Drawable& drawable, int part, int queue, float distance = 0, int order = 0);
    void sort();
    void draw(const View& view);
    void clear() { entries.clear(); }

private:
    struct Entry {
        int queue, order;
        float distance;
        uint32_t number;
        Drawable* drawable;
        int part;
    };
    std::vector<Entry> entries;
};

class Renderer {
public:
    // Adds a function that is called for each camera and adds to its DrawList. Call addSource() before the first frame:
    //     const int enlisted = Renderer::addSource([](const View& view, DrawList& list) { ... });
    static int addSource(void (*collect)(const View& view, DrawList& list));
    static inline uint32_t number = 0; // counts the drawn frames
    static void drawFrame(); // draws a frame and shows it
    static void draw(); // draws a frame without showing it
};

} // namespace engine

#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Matrix.h"

namespace engine {

class Camera;

// A camera at the moment in which it draws.
struct View {
    const Camera* camera = nullptr;
    Matrix view;           // from the world to the camera: x right, y up, z forward
    Matrix projection;     // from there to -1..1 on all axes
    Matrix viewProjection;
    Vector3 place;
    int x = 0, y = 0, width = 0, height = 0; // its part of what it draws into, in pixels
    uint64_t layers = ~0ull;
    bool sees(int layer) const { return layers >> (layer & 63) & 1; }
    bool sees(Vector3 centre, float radius) const; // a ball of the world, wholly or partly
    Vector4 planes[6];     // left, right, lower, upper, near, far; normals point inwards
};

// Something that draws. One object may draw many parts.
class Drawable {
public:
    virtual ~Drawable() = default;
    virtual void draw(const View& view, int part) = 0; // with Graphics::draw
};

// What a camera is about to draw. Solid things (queue below 2500) come first, near ones before far ones. Others follow
// by queue, then by order, then far ones before near ones, then as they were added. Panels of widgets have queue 3000
// and their depth as order: an effect between two panels takes the same queue and a depth between theirs.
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

// The turn in which the frame is drawn: cameras by their depth; for each, all sources add what it sees.
class Renderer {
public:
    // A part of the engine that draws registers once, before the first frame:
    //     const int registered = Renderer::addSource([](const View& view, DrawList& list) { ... });
    static int addSource(void (*collect)(const View& view, DrawList& list));
    static void drawFrame();
};

} // namespace engine

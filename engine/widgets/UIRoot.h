#pragma once

#include "engine/core/Object.h"

namespace engine {

// The root of the user interface. Scales its children so that an area of manualWidth by manualHeight units fits the
// screen. A wider screen has more units at the sides, a narrower screen above and below. The camera needs
// orthographicSize 1.
class UIRoot : public Component {
public:
    int manualWidth = 1280, manualHeight = 720;
    bool fitsWidth = true, fitsHeight = true; // whether the whole manualWidth and manualHeight are always visible

    Vector2 size() const; // size of the whole screen in the units of this root, for example 1280 by 720

    static Vector2 sizeFor(const Object& object); // size() of the root above the object, or of a default root
    static float pixelsFor(const Object& object); // pixels per unit

    void onCreated() override { scale(); }
    void onFrame() override { scale(); }

private:
    void scale();
};

} // namespace engine

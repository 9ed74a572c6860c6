#pragma once

#include "engine/core/Object.h"

namespace engine {

// The root of all screens. Its children count in units of a screen of manualWidth by manualHeight, all of which is
// always visible: wider screens have more units at the sides, narrower ones above and below. The root scales itself so
// that the whole screen is 2 units of the world high, for a camera with orthographicSize 1.
class UIRoot : public Component {
public:
    int manualWidth = 1280, manualHeight = 720;
    bool fitsWidth = true, fitsHeight = true; // if only one of them is true, the other side may be cut off

    Vector2 size() const; // size of the whole screen in these units, for example 1280 by 720 at 16:9

    static Vector2 sizeFor(const Object& object); // size() of the root above the object, or of a default root
    static float pixelsFor(const Object& object); // pixels per unit

    void onCreated() override { scale(); }
    void onFrame() override { scale(); }

private:
    void scale();
};

} // namespace engine

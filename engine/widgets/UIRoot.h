#pragma once

#include "engine/core/Object.h"

namespace engine {

// The root of all screens. It scales itself so that the height of the screen is 2 units of the world, for a camera with
// orthographicSize 1. Objects below it count in units of a screen of manualWidth by manualHeight, all of which is always
// visible: wider screens have more units at the sides, narrower ones above and below.
class UIRoot : public Component {
public:
    int manualWidth = 1280, manualHeight = 720;
    bool fitsWidth = true, fitsHeight = true; // with only one of them the other side may be cut off

    Vector2 size() const; // of the screen in its units: 1280 by 720 on a screen of that shape

    static Vector2 sizeFor(const Object& object); // of the root above the object, or of a default one
    static float pixelsFor(const Object& object); // that one of these units takes

    void onCreated() override { scale(); }
    void onFrame() override { scale(); }

private:
    void scale();
};

} // namespace engine

#pragma once

#include "engine/core/Object.h"

namespace engine {

// The root of all screens. It scales itself so that the height of the screen is 2 units of the world, for a camera with
// orthographicSize 1. Objects below it count in units of a screen of manualWidth by manualHeight.
class UIRoot : public Component {
public:
    int manualWidth = 1280, manualHeight = 720;
    bool fitsWidth = false, fitsHeight = true; // both: all of it is always visible, with space left on one side

    Vector2 size() const; // of the screen in its units: 1280 by 720 on a screen of that shape

    static Vector2 sizeFor(const Object& object); // of the root above the object, or of a default one

    void onCreated() override { scale(); }
    void onFrame() override { scale(); }

private:
    void scale();
};

} // namespace engine

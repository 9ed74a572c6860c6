#pragma once

#include <array>

#include "engine/core/Object.h"
#include "engine/draw/Rect.h"

namespace engine {

// Base of widgets and panels: something with a place on the screen and an alpha, which also applies to all objects below.
class Area : public Component {
public:
    virtual float alpha() const = 0;
    virtual void setAlpha(float alpha) = 0;
    float finalAlpha() const; // multiplied by the alpha of all areas above

    virtual Rect rect() const = 0; // in units of its object
    std::array<Vector3, 4> worldCorners() const; // lower left, upper left, upper right, lower right
};

// Converts from the units of one object to those of another. The way goes through their nearest common ancestor, so whole
// numbers stay exact, and it works inside a window that is scaled to zero.
Matrix between(const Object& from, const Object& to);

// The rectangle around all widgets of a subtree, in units of another object. Skips hidden children and disabled widgets;
// the flag of the object itself does not matter. Its width is 0 if there are no widgets.
Rect widgetBounds(const Object& below, const Object& in);

} // namespace engine

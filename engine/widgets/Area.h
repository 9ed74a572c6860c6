#pragma once

#include <array>

#include "engine/core/Object.h"
#include "engine/draw/Rect.h"

namespace engine {

// Base of widgets and panels: something with a rectangle on the screen, and with an alpha that also fades its children.
class Area : public Component {
public:
    virtual float alpha() const = 0;
    virtual void setAlpha(float alpha) = 0;
    float finalAlpha() const; // its own alpha times that of all its ancestors

    virtual Rect rect() const = 0; // in the object's local space
    std::array<Vector3, 4> worldCorners() const; // lower left, upper left, upper right, lower right
};

// Returns the matrix that converts points from the local space of `from` to that of `to`. Works even if an ancestor of
// both objects is scaled to 0, because no world matrices are used.
Matrix between(const Object& from, const Object& to);

// Returns the rectangle around all widgets of `below` and its children, in the local space of `in`. Hidden children and
// disabled widgets do not count. `below` itself may be hidden. Without widgets, returns 0 by 0.
Rect widgetBounds(const Object& below, const Object& in);

} // namespace engine

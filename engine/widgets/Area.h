#pragma once

#include <array>

#include "engine/core/Object.h"
#include "engine/draw/Rect.h"

namespace engine {

// Something with a place on the screen and an alpha: a widget or a panel. Its alpha also holds for all below
// it.
class Area : public Component {
public:
    virtual float alpha() const = 0;
    virtual void setAlpha(float alpha) = 0;
    float finalAlpha() const; // with all above it

    virtual Rect rect() const = 0;               // in units of its object
    std::array<Vector3, 4> worldCorners() const; // lower left, upper left, upper right, lower right
};

// From the units of one object to those of another. It goes no further up than it has to: whole numbers stay whole, and
// it also holds within a window that is still closed, scaled to nothing.
Matrix between(const Object& from, const Object& to);

// What all widgets under an object cover, in units of another object. Hidden children and switched off
// widgets do not count; whether the object itself is hidden does not matter. Without any widget its width is
// 0.
Rect widgetBounds(const Object& below, const Object& in);

} // namespace engine

#pragma once

#include <string>

#include "engine/core/Object.h"
#include "engine/draw/Rect.h"

namespace engine {

class Area;
class Widget;

// Brings the player's touches to widgets. The topmost touchable widget under a finger takes it, however faint
// it is; what cannot be touched, is hidden, clipped away or has faded out lets it through. Its object then
// hears, as messages:
//
//     OnPress(bool)     the finger went down on it; was lifted, or a scroll view has taken it over
//     OnClick           lifted over the object on which it went down
//     OnDrag(Vector2)   moved, in units of the screen's root; who listens keeps the finger from scroll views
//     OnHover(bool)     the mouse came and went
class Touches {
public:
    static Object* at(Vector2 screenPoint); // whose widget would take a touch there
    static Object* hovered();               // under the pointer in this frame
    static bool isOverWidget() { return hovered() != nullptr; }
    static bool isPointerOver(const Object& object); // whatever lies above it
    static bool isPressed(const Object& object); // or something below it

    // All fingers that are down are forgotten until they are lifted: pressed objects hear OnPress(false) and
    // no click.
    static void dropAll();

    // Where a point of the screen lies on the plane of an object, in the world.
    static Vector3 worldPoint(Vector2 screenPoint, const Object& on);
    static Rect screenRect(const Area& area); // pixels, from the lower left corner
};

} // namespace engine

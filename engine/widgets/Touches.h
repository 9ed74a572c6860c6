#pragma once

#include <optional>

#include "engine/core/Object.h"
#include "engine/draw/Rect.h"

namespace engine {

class Area;
class Widget;

// Delivers the player's touches to widgets. The topmost touchable widget under a finger gets the touch, even if the
// widget is almost transparent. Touches pass through widgets that are not touchable, hidden, clipped or fully
// transparent. The object of the widget gets these messages:
//
//     OnPress(bool)     true: a finger presses the object. false: the finger was lifted, or now scrolls a list
//     OnClick           a finger was lifted over the object that it had pressed, without dragging
//     OnDrag(Vector2)   movement of the finger since the last frame, in units of the UIRoot
//     OnHover(bool)     true: the mouse pointer has entered the object. false: the pointer has left the object
//     OnDrop(Object*)   another object was dropped here, see Carry; if unhandled, the parent gets the message
//
// A finger on an object that handles OnDrag does not scroll lists.
class Touches {
public:
    static Object* at(Vector2 screenPoint); // the object that would get a touch at this point; null: none
    static Object* hovered(); // the object under the pointer in this frame
    static bool isOverWidget() { return hovered() != nullptr; }
    static bool isPointerOver(const Object& object); // true even if another widget covers the object
    static bool isPressed(const Object& object); // whether a finger presses the object or one of its children

    static bool isHasty(); // whether the last two presses came as fast as in a double click

    // Whether a press at this point would be ignored, because it seems to repeat the last tap: something else has just
    // appeared at the place of that tap, and the player cannot have seen it yet. So the second click of a double click
    // never presses what a window has uncovered by closing. Ignored presses still reach Input.
    static bool isUnseen(Vector2 screenPoint);

    // Call it when objects below `content` now stand for something else, such as the reused rows of a list from which
    // an entry was removed. If the last tap was on one of them, a second tap at its place is ignored for a moment.
    static void contentChanged(const Object& content);

    // Ignores all fingers that are down until they are lifted: pressed objects get OnPress(false) and no OnClick.
    static void dropAll();

    // Starts to carry the pressed object: when the finger is lifted, the object under the finger gets OnDrop. Returns
    // false if no finger presses the object.
    static bool carry(const Object& object);
    static std::optional<Vector2> fingerOn(const Object& object); // in pixels; empty: no finger presses the object

    static bool isHeardBy(const Component& component); // whether its class handles a message such as OnClick

    // Returns the point in world space where a ray through this point of the screen meets the object's x-y plane.
    static Vector3 worldPoint(Vector2 screenPoint, const Object& on);
    static Rect screenRect(const Area& area); // pixels, from the lower left corner of the screen
};

} // namespace engine

#pragma once

#include <optional>

#include "engine/core/Object.h"
#include "engine/draw/Rect.h"

namespace engine {

class Area;
class Widget;

// Delivers the player's touches to widgets. The topmost touchable widget under a finger gets it, even if it is almost
// transparent. Widgets that are not touchable, hidden, clipped or fully transparent let it through. The object of the
// widget gets these messages:
//
//     OnPress(bool)     true: the finger went down on it. false: it was lifted, or a scroll view has taken it over
//     OnClick           the finger was lifted over the object on which it went down, and has not dragged it
//     OnDrag(Vector2)   the finger moved, in units of the screen's root; scroll views do not get this finger
//     OnHover(bool)     the mouse pointer came or left
//     OnDrop(Object*)   the player dropped an object on it, see Carry; also sent to objects above until one takes it
class Touches {
public:
    static Object* at(Vector2 screenPoint); // the object that would get a touch there
    static Object* hovered();               // the object under the pointer in this frame
    static bool isOverWidget() { return hovered() != nullptr; }
    static bool isPointerOver(const Object& object); // even if something lies above it
    static bool isPressed(const Object& object);     // it or an object below it

    static bool isHasty(); // the last press followed another one as fast as in a double touch

    // For half a second, nothing takes a press where the player has just pressed: a window has closed there, and an
    // impatient player may press its button once more.
    static void ignoreRepeats();

    // Ignores all fingers that are down until they are lifted: pressed objects get OnPress(false) and no OnClick.
    static void dropAll();

    // Lets the finger that presses the object carry it: scroll views do not get this finger any more, and the object where
    // it is lifted gets OnDrop. False if no finger presses the object.
    static bool carry(const Object& object);
    static std::optional<Vector2> fingerOn(const Object& object); // where the finger is that presses it, in pixels

    static bool isHeardBy(const Component& component); // whether its class has an operation for one of these messages

    static Vector3 worldPoint(Vector2 screenPoint,
                              const Object& on); // the point of the object's plane that is seen there
    static Rect screenRect(const Area& area); // pixels, from the lower left corner
};

} // namespace engine

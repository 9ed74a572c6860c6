#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/widgets/Panel.h"

namespace engine {

class Widget;

ENUM(ScrollDirection, Vertical, Horizontal, Both);

// Lets the player scroll the children of its object, which needs a clipped panel. The view moves the object and the
// panel's clipping in opposite directions, so that the visible area stays in place. If this view cannot scroll in the
// direction of the finger, the next scroll view around it is scrolled.
class ScrollView : public Component {
public:
    ScrollDirection direction = ScrollDirection::Vertical;
    bool inertia = true;
    bool springs = true; // the content can be dragged beyond its ends, and then moves back
    bool dragsWhenFits = false; // can be dragged even if all of its content is visible
    Ref<Widget> thumb; // the moving part of a scroll bar; its length in its parent widget shows how much is visible
    EventWith<ScrollView> onMoved;

    Panel& panel() const;
    Rect content() const; // the rectangle around all widgets of the object and its children
    bool fits() const;

    void ResetPosition(); // scrolls to the start now, and again in onLateFrame(), once grids have placed their children
    void Restrict(); // jumps back if the content was scrolled beyond an end
    void stop() { speed = {}; } // ends the movement after a drag; a view beyond its ends still moves back
    void settle() { settles = true; } // moves smoothly back if the content lies beyond an end
    void moveBy(Vector2 way);
    Vector2 position() const; // position of the object in its parent
    void setPosition(Vector2 position);
    bool isMoving() const { return dragged || isGliding || speed != Vector2(); }
    // Whether the list visibly moves on after a drag. A touch then stops the list, and presses nothing.
    bool glides() const { return isGliding; }

    void onStarted() override {
        if (goesToStart) ResetPosition();
    }
    void onLateFrame() override;
    void onDisabled() override;

private:
    friend class Touches;
    friend struct TouchReader;
    bool canScroll(Vector2 way) const;
    void grab();
    void drag(Vector2 way);
    void measure(float passed); // updates the speed of the drag
    void release();
    void roll(float notches);
    Vector2 excess() const; // how far the content must move to fill the view again
    void showThumb();
    Rect viewInParent() const; // the visible area in the parent's local space; scrolling does not change it
    void followResize();

    bool toStart(); // moves the view to its start; returns false if there is no content yet
    bool dragged = false;
    bool goesToStart = true; // onLateFrame() moves the view to its start, unless it is moved elsewhere before
    bool settles = false;
    bool wasDragged = false; // true until the view has come to rest after a drag
    bool isGliding = false;
    Vector2 speed; // units per second
    Vector2 dragStep; // movement of the finger since the last frame
    float dragLength = 0; // units that the finger has moved since the drag began
    float flickTime = 0, restTime = 0; // seconds since the finger began to move, and since it began to rest
    Rect lastViewInParent;
};

} // namespace engine

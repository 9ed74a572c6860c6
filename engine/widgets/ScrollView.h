#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/widgets/Panel.h"

namespace engine {

class Widget;

ENUM(ScrollDirection, Vertical, Horizontal, Both);

// Lets the player scroll what lies below the clipped panel on its object. It moves the object and shifts the panel's
// clipping back. Any touch in it becomes a scroll once it has moved far enough in a direction in which this view can
// scroll; otherwise the next view above gets the touch.
class ScrollView : public Component {
public:
    ScrollDirection direction = ScrollDirection::Vertical;
    bool inertia = true;
    bool springs = true;        // can be pulled beyond its ends and returns
    bool dragsWhenFits = false; // also when all of its content is visible
    Ref<Widget> thumb;          // of a scroll bar: its length is that of its parent widget times the visible share
    EventWith<ScrollView> onMoved;

    Panel& panel() const;
    Rect content() const; // all widgets on the panel's object and below
    bool fits() const;

    void ResetPosition(); // to the start, and once more before the next picture, when all layouts have run
    void Restrict();      // back between its ends, at once
    void stop() { speed = {}; } // it still returns between its ends
    void settle() { settles = true; } // back between its ends, smoothly; for a content that has become shorter
    void moveBy(Vector2 way);
    Vector2 position() const; // of the object
    void setPosition(Vector2 position);
    bool isMoving() const { return dragged || isGliding || speed != Vector2(); }
    // After a drag, and fast enough to be seen: a touch stops it and presses nothing.
    bool glides() const { return isGliding; }

    void onStarted() override {
        if (starts) ResetPosition();
    }
    void onLateFrame() override;
    void onDisabled() override;

private:
    friend class Touches;
    friend struct TouchReader;
    bool takes(Vector2 way) const;
    void grab();
    void drag(Vector2 way);
    void measure(float passed); // how fast it is dragged
    void release();
    void roll(float notches);
    Vector2 excess() const; // the way back between its ends
    void showThumb();
    Rect frame() const; // the view as the parent sees it: scrolling leaves it where it is
    void followFrame();

    bool toStart(); // false while there is no content
    bool dragged = false;
    bool starts = true; // moves to the start before the next picture, unless another place is set until then
    bool settles = false;
    bool wasDragged = false; // and has not come to rest since
    bool isGliding = false;
    Vector2 speed;         // units per second
    Vector2 dragWay;       // since the last frame
    float draggedWay = 0;  // the length of the whole drag
    float flickTime = 0, restTime = 0; // since the finger has begun to move, or to rest
    Rect lastFrame;
};

} // namespace engine

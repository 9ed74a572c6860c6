#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/widgets/Panel.h"

namespace engine {

class Widget;

ENUM(ScrollDirection, Vertical, Horizontal, Both);

// Lets the player move what lies below the clipped panel on its object. The panel's object moves and its
// clipping moves back, so both may be read and written as plain places. Any touch in it may become a scroll,
// once it has moved far enough in a direction that this view can move in; else the next view above gets it.
class ScrollView : public Component {
public:
    ScrollDirection direction = ScrollDirection::Vertical;
    bool inertia = true;
    bool springs = true;        // may be pulled beyond its ends and comes back
    bool dragsWhenFits = false; // also when there is nothing more to see
    Ref<Widget> thumb;          // of a scroll bar: as long as its parent widget times the share that is seen
    Event onMoved;

    Panel& panel() const;
    Rect content() const; // all widgets on the panel's object and below
    bool fits() const;

    void ResetPosition(); // to the start; once more before the next picture, for what is laid out until then
    void Restrict();      // back between its ends, at once
    void moveBy(Vector2 way);
    Vector2 position() const; // of the object; 0 where it was made
    void setPosition(Vector2 position);
    bool isMoving() const { return dragged || speed != Vector2(); }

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
    void release();
    void roll(float notches);
    Vector2 excess() const; // the way that would bring it back
    void showThumb();

    void toStart();
    bool dragged = false;
    bool starts = true; // unless somebody has chosen a place
    bool settles = false;
    Vector2 speed; // units for each second
    Vector2 dragWay;
};

} // namespace engine

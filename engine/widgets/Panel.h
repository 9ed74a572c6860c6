#pragma once

#include "engine/core/Event.h"
#include "engine/draw/Canvas.h"
#include "engine/widgets/Area.h"

namespace engine {

class Widget;

// A layer of the screen. A panel draws the widgets of its object and its children, except for those that have a nearer
// panel. Panels with a higher depth cover others, whatever the depths of their widgets; with equal depths, the later
// one in the tree covers the earlier one. If widgets have no panel, their UIRoot or topmost ancestor gets one.
class Panel : public Area {
public:
    int depth = 0;
    int drawnDepth() const { return seenDepth; } // depth in the last frame; in a window, at least the window's depth
    bool inWorld = false; // true: solid objects can hide the panel, as with names over heads or texts on walls

    // Hides everything outside of a rectangle; 0 by 0 hides nothing. The centre is clipCentre + clipOffset, in local
    // space. A scroll view moves the object and clipOffset in opposite directions, so the centre stays in place.
    Vector2 clipSize;
    Vector2 clipCentre;
    Vector2 clipOffset;
    Vector2 clipSoftness; // width of the faded edges
    Ref<Widget> clipFrame; // if set, this widget is the clipping rectangle
    Vector2 clipMargin; // makes the rectangle of clipFrame smaller on each side
    bool isClipped() const { return clipFrame || (clipSize.x > 0 && clipSize.y > 0); }
    void moveClip(Vector2 offset);
    EventWith<Panel> onClipMoved; // raised by moveClip()

    float alpha() const override { return alpha_; }
    void setAlpha(float alpha) override { alpha_ = alpha; }
    Rect rect() const override; // the clipping rectangle, or the whole screen if nothing is clipped

    struct Fields;
    void onEnabled() override;
    void onDisabled() override;

private:
    friend class Arranger;
    friend struct TouchSearch;
    float alpha_ = 1;
    Canvas canvas;
    float seenAlpha = 0;
    int seenDepth = 0;
    Panel* outer = nullptr;
    struct Entry {
        int depth;
        bool listens; // touches can reach the widget
        Widget* widget;
        bool operator==(const Entry&) const = default;
    };
    std::vector<Entry> inTree; // widgets of this panel in the order of the tree
    std::vector<Entry> lastInTree; // `inTree` of the previous frame: if both are equal, `drawn` is still sorted
    std::vector<Entry> drawn; // sorted by depth, lowest first
};

// Adds `by` to the depths of all panels and widgets of the object and its children, including hidden ones.
void raiseDepths(Object& below, int by);
// If both objects have a Panel, makes `screen` cover `other`.
void raiseAbove(Object& screen, const Object& other);
// Numbers the depths of all widgets below the object in the order of the tree, beginning with `from`.
void renumberDepths(Object& below, int from);

} // namespace engine

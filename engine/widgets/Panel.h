#pragma once

#include "engine/core/Event.h"
#include "engine/draw/Canvas.h"
#include "engine/widgets/Area.h"

namespace engine {

class Widget;

// A layer of the screen. It draws all widgets below it, down to the next panel. Panels with a higher depth lie above others,
// whatever the depths of their widgets; with equal depths the later one in the tree lies above. Widgets without a panel
// get one on their root object.
class Panel : public Area {
public:
    int depth = 0;
    float seenFor() const { return seenTime; } // seconds since it has appeared; a frame counts 0.1 s at most
    int drawnDepth() const { return seenDepth; } // in the last picture: parts of a window lie no lower than it
    bool inWorld = false; // stands among solid things, which can hide it: names over heads, texts on walls

    // Clips its widgets to a rectangle; 0 by 0 clips nothing. Its centre is clipCentre + clipOffset, in units of its object;
    // a scroll view moves the object one way and the offset the other.
    Vector2 clipSize;
    Vector2 clipCentre;
    Vector2 clipOffset;
    Vector2 clipSoftness; // width of the faded edges
    // Clips to another widget instead, less a margin (x at the left and right, y above and below).
    Ref<Widget> clipFrame;
    Vector2 clipMargin;
    bool isClipped() const { return clipFrame || (clipSize.x > 0 && clipSize.y > 0); }
    void moveClip(Vector2 offset);
    EventWith<Panel> onClipMoved; // with the panel, inside moveClip

    float alpha() const override { return alpha_; }
    void setAlpha(float alpha) override { alpha_ = alpha; }
    Rect rect() const override; // the clipped rectangle, or the whole screen

    struct Fields;
    void onEnabled() override;
    void onDisabled() override;

private:
    friend class Arranger;
    friend struct TouchSearch;
    float alpha_ = 1;
    Canvas canvas;
    float seenAlpha = 0, seenTime = 0;
    int seenDepth = 0;
    Panel* outer = nullptr;
    struct Entry {
        int depth;
        bool listens; // its object takes touches
        Widget* widget;
        bool operator==(const Entry&) const = default;
    };
    std::vector<Entry> inTree; // its widgets in the order of the tree
    std::vector<Entry> drawnInTree; // the same when they were last sorted
    std::vector<Entry> drawn; // sorted by depth, ascending
};

// Brings a screen to the front: raises the depth of all panels and widgets of the subtree, including hidden ones.
void raiseDepths(Object& below, int by);
void raiseAbove(Object& screen, const Object& other); // unless it lies there already; both have a Panel
// Gives the widgets below the object depths in the order of the tree.
void renumberDepths(Object& below, int from);

} // namespace engine

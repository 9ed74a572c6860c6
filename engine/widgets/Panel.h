#pragma once

#include "engine/core/Event.h"
#include "engine/draw/Canvas.h"
#include "engine/widgets/Area.h"

namespace engine {

class Widget;

// A layer of the screen: all widgets below it, up to the next panel, are drawn and touched together. Panels
// with a higher depth lie above, whatever the depths inside; among equals what comes later in the tree.
// Widgets without any panel above get one on their root object.
class Panel : public Area {
public:
    int depth = 0;
    bool inWorld = false; // stands among solid things, which may hide it: names over heads, texts on walls

    // Shows only what lies in a rectangle, 0 by 0: all. Its middle is clipCentre + clipOffset, in units of
    // its object; a scroll view moves the object one way and the offset the other.
    Vector2 clipSize;
    Vector2 clipCentre;
    Vector2 clipOffset;
    Vector2 clipSoftness; // the edges fade over so many units
    bool isClipped() const { return clipSize.x > 0 && clipSize.y > 0; }
    void moveClip(Vector2 offset);
    Event onClipMoved; // with the panel, inside moveClip

    float alpha() const override { return alpha_; }
    void setAlpha(float alpha) override { alpha_ = alpha; }
    Rect rect() const override; // what it shows: the clipped part, or the whole screen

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
        Widget* widget;
        bool operator==(const Entry&) const = default;
    };
    std::vector<Entry> inTree;      // its widgets in the order of the tree
    std::vector<Entry> drawnInTree; // the same when they were last sorted
    std::vector<Entry> drawn;       // lower ones first
};

// Brings a screen to the front: every panel and widget of the subtree, hidden ones too, gets a higher depth.
void raiseDepths(Object& below, int by);
// Widgets of the subtree, without the object's own, get depths in the order of the tree.
void renumberDepths(Object& below, int from);

} // namespace engine

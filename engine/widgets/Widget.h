#pragma once

#include <optional>

#include "engine/base/Enum.h"
#include "engine/draw/CanvasItem.h"
#include "engine/widgets/Area.h"

namespace engine {

class Panel;

ENUM(Pivot, TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight);

Vector2 pivotShare(Pivot pivot); // 0..1 from the lower left corner

// Base of everything flat on the screen. Its fields can be written at any time, also while it is hidden, and show in the
// next picture. Sizes are in units of a screen that is 720 units high; x points right, y up.
//
// A widget belongs to the nearest panel above it. Within a panel, a higher depth lies above; with equal depths the later
// one in the tree does, so most templates need no depth.
//
// A plain Widget is invisible. Use it as a touch area, as a frame for anchors, or as a group whose alpha fades all below.
class Widget : public Area {
public:
    int width = 0, height = 0; // 0: the size of its content; if only one is 0, it keeps the proportions
    int minimumWidth = 0;
    Pivot pivot = Pivot::Centre; // the point of it that lies on the place of its object
    Color color; // its alpha is the alpha of the widget
    int depth = 0;
    // Unset: touchable if a component of its object has one of the operations that Touches.h lists.
    std::optional<bool> touchable;

    Color tint; // multiplies the colours of it and all below; for temporary effects, such as a pressed button

    Vector2 extent() const; // its current size
    void movePivot(Pivot pivot); // moves its object so that the widget stays where it is
    void redraw(); // needed only for changes outside of its registered fields, which are watched
    void Invalidate(bool) { redraw(); }

    float alpha() const override { return color.a; }
    void setAlpha(float alpha) override { color.a = alpha; }
    Rect rect() const override;

    // For derived classes. The colour is tinted already; its alpha is applied later.
    virtual void paint(Brush& brush, const Rect& where, Color color) {}
    virtual Vector2 contentSize() const { return {}; }

    void onEnabled() override;
    void onDisabled() override;

private:
    friend class Arranger;
    friend struct TouchSearch;
    bool fieldsHaveChanged();

    struct Picture final : CanvasItem {
        explicit Picture(Widget& of) : of(of) {}
        void paint(Brush& brush) override;
        Widget& of;
    };
    Picture picture{*this};
    Panel* panel = nullptr; // as of the last picture
    float seenAlpha = 0; // multiplied by all above it
    Color shownColor;
    Vector2 shownExtent;
    Pivot shownPivot = Pivot::Centre;
    uint64_t shownFields = 0; // a hash of those of derived classes
    uint32_t round = 0;
    size_t place = 0; // in the list of active widgets
};

} // namespace engine

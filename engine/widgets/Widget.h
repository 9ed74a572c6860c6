#pragma once

#include <optional>

#include "engine/base/Enum.h"
#include "engine/draw/CanvasItem.h"
#include "engine/widgets/Area.h"

namespace engine {

class Panel;

ENUM(Pivot, TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight);

Vector2 pivotShare(Pivot pivot); // for example (0, 1) for TopLeft

// Base of everything flat on the screen. Its fields can be written at any time, also while the widget is hidden, and
// show in the next frame. Sizes are in units of the UIRoot, usually 720 for the screen's height; x points right, y up.
//
// A widget is drawn by the nearest panel on its object or an ancestor. Within a panel, widgets with a higher depth
// cover others; with equal depths, the later one in the tree covers the earlier one, so most templates need no depth.
//
// A plain Widget is invisible. Use it as a touch area, as a target for anchors, or as a group that fades its children.
class Widget : public Area {
public:
    int width = 0, height = 0; // 0: the size of its text or picture; if only one is 0, pictures keep their proportions
    int minimumWidth = 0;
    Pivot pivot = Pivot::Centre; // the point of the widget that lies at its object's position
    Color color; // its alpha also fades the children
    int depth = 0;
    // Whether touches reach the widget. Unset: only if a component of its object handles touches, see Touches.h.
    std::optional<bool> touchable;

    Color tint; // multiplies the colours of the widget and its children; for temporary effects such as a pressed button

    Vector2 extent() const; // current width and height
    void movePivot(Pivot pivot); // changes the pivot, and moves the object so that the widget stays where it is
    void redraw(); // call it after changing anything that paint() uses and FIELDS does not list
    void Invalidate(bool) { redraw(); }

    float alpha() const override { return color.a; }
    void setAlpha(float alpha) override { color.a = alpha; }
    Rect rect() const override;

    // For derived classes. The colour includes the tint and is opaque: the alpha is applied later.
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
    Panel* panel = nullptr; // the panel that drew this widget in the last frame
    float seenAlpha = 0; // alpha of the widget, multiplied by that of all its ancestors
    Color shownColor;
    Vector2 shownExtent;
    Pivot shownPivot = Pivot::Centre;
    uint64_t shownFields = 0; // a hash of the fields of derived classes
    uint32_t lastRun = 0; // number of the last Arranger::run() that visited the widget
    size_t listIndex = 0; // index in Arranger::widgets
};

} // namespace engine

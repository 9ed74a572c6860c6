#pragma once

#include <optional>

#include "engine/base/Enum.h"
#include "engine/draw/Canvas.h"
#include "engine/widgets/Area.h"

namespace engine {

class Panel;

ENUM(Pivot, TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight);

Vector2 pivotShare(Pivot pivot); // 0..1 from the lower left corner

// A flat thing on the screen. What stands here as a field may be written at any time, also while it is
// hidden, and is seen from the next picture on. Sizes are units of a screen that is 720 units high; x goes to
// the right, y up.
//
// Widgets belong to the nearest panel above them. Inside it the higher depth lies above; among equals what
// comes later in the tree, so most templates need no depth at all.
//
// On its own it is invisible: a touch area, a frame for anchors, or a group whose alpha fades all below.
class Widget : public Area {
public:
    int width = 0, height = 0; // 0: as much as its content asks for; if only one is 0, in proportion
    int minimumWidth = 0;
    Pivot pivot = Pivot::Centre; // which point of it lies on the place of its object
    Color color;                 // its alpha is the widget's
    int depth = 0;
    // Takes touches. None: when a component of its object has OnClick, OnPress, OnHover or OnDrag.
    std::optional<bool> touchable;

    Color tint; // multiplies the colours of it and all below; for passing looks, such as a pressed button's

    Vector2 extent() const;      // what it takes up now
    void movePivot(Pivot pivot); // the widget stays where it is, its object moves
    void redraw();               // for what nobody can see from outside: its fields are watched
    void Invalidate(bool) { redraw(); }

    float alpha() const override { return color.a; }
    void setAlpha(float alpha) override { color.a = alpha; }
    Rect rect() const override;

    // For classes with a picture of their own. The colour comes tinted and without its alpha.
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
    Panel* panel = nullptr; // as it was last drawn
    float seenAlpha = 0;    // with all above it
    Color shownColor;
    Vector2 shownExtent;
    Pivot shownPivot = Pivot::Centre;
    std::vector<std::byte> shownFields; // of derived classes
    std::vector<std::string> shownTexts;
    uint32_t round = 0;
    size_t place = 0; // among all that are active
};

} // namespace engine

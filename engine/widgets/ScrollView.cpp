#include "engine/widgets/ScrollView.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Number.h"
#include "engine/core/Time.h"
#include "engine/widgets/Widget.h"

namespace engine {

constexpr float Slowing = 4;    // the higher, the sooner a list stops after a drag
constexpr float Returning = 12; // the higher, the faster a list moves back from beyond its ends
constexpr float Still = 12;     // units per second: a slower list is stopped, since nobody sees it move
constexpr float ThrownFrom = 30; // units: minimum length of a drag after which the list glides on
constexpr float WheelWay = 90;  // units per notch of the mouse wheel

Panel& ScrollView::panel() const { return object().need<Panel>(); }

Rect ScrollView::content() const { return widgetBounds(object(), object()); }

// Returns how far the content must move along one axis to fill the view. Content that is smaller than the view is
// aligned at the left, or with `startsAtEnd` at the top.
static float missing(float from, float to, float viewFrom, float viewTo, bool startsAtEnd) {
    if (to - from <= viewTo - viewFrom + 0.5f) return startsAtEnd ? viewTo - to : viewFrom - from;
    if (from > viewFrom) return viewFrom - from;
    return to < viewTo ? viewTo - to : 0;
}

Vector2 ScrollView::excess() const {
    Rect all = content(), view = panel().rect();
    if (all.width <= 0 && all.height <= 0) return {};
    Vector2 soft = panel().clipSoftness;
    Vector2 way;
    if (direction != ScrollDirection::Vertical)
        way.x = missing(all.x, all.right(), view.x + soft.x, view.right() - soft.x, false);
    if (direction != ScrollDirection::Horizontal)
        way.y = missing(all.y, all.top(), view.y + soft.y, view.top() - soft.y, true);
    return way;
}

bool ScrollView::fits() const {
    Rect all = content(), view = panel().rect();
    Vector2 soft = panel().clipSoftness * 2;
    return (direction == ScrollDirection::Vertical || all.width <= view.width - soft.x + 0.5f) &&
           (direction == ScrollDirection::Horizontal || all.height <= view.height - soft.y + 0.5f);
}

void ScrollView::moveBy(Vector2 way) {
    if (way == Vector2()) return;
    goesToStart = false;
    Vector3 scale = transform().localScale();
    Vector3 moved = transform().localRotation() * Vector3{way.x * scale.x, way.y * scale.y, 0};
    transform().setLocalPosition(transform().localPosition() + moved);
    Panel& window = panel();
    window.moveClip(window.clipOffset - way);
    onMoved.raise(*this);
}

Vector2 ScrollView::position() const { return transform().localPosition().xy(); }

void ScrollView::setPosition(Vector2 to) {
    speed = {};
    goesToStart = false;
    Vector3 scale = transform().localScale();
    Vector2 way = to - position();
    moveBy({scale.x != 0 ? way.x / scale.x : 0, scale.y != 0 ? way.y / scale.y : 0});
}

void ScrollView::ResetPosition() {
    toStart();
    goesToStart = true;
}

bool ScrollView::toStart() {
    speed = {};
    Rect all = content(), view = panel().rect();
    if (all.width <= 0 && all.height <= 0) return false;
    Vector2 soft = panel().clipSoftness;
    Vector2 way;
    if (direction != ScrollDirection::Vertical) way.x = view.x + soft.x - all.x;
    if (direction != ScrollDirection::Horizontal) way.y = view.top() - soft.y - all.top();
    moveBy(way);
    return true;
}

Rect ScrollView::viewInParent() const {
    Rect view = panel().rect();
    view.x += position().x;
    view.y += position().y;
    return view;
}

// Keeps a list at its start when the size of the view changes.
void ScrollView::followResize() {
    const Rect now = viewInParent(), last = std::exchange(lastViewInParent, now);
    if (goesToStart || last.width <= 0 || (now.width == last.width && now.height == last.height)) return;
    const Rect all = content();
    const Vector2 soft = panel().clipSoftness, at = position();
    const float way = direction == ScrollDirection::Horizontal ? all.x + at.x - last.x - soft.x
                                                               : last.top() - soft.y - all.top() - at.y;
    const bool fitted = direction == ScrollDirection::Horizontal ? all.width <= last.width : all.height <= last.height;
    constexpr float nearStart = 24; // units of tolerance, since the frame of a selected first row enlarges the content
    if (std::abs(way) < nearStart) toStart();
    else if (!fitted) settles = true;
}

void ScrollView::Restrict() {
    speed = {};
    moveBy(excess());
}

// ---- Dragging ----

bool ScrollView::canScroll(Vector2 way) const {
    bool across = std::abs(way.x) > std::abs(way.y);
    if (direction == ScrollDirection::Vertical && across) return false;
    if (direction == ScrollDirection::Horizontal && !across) return false;
    return dragsWhenFits || !fits();
}

void ScrollView::grab() {
    dragged = true;
    isGliding = false;
    speed = dragStep = {};
    dragLength = 0;
    restTime = 1; // so that the next movement begins a new flick
}

void ScrollView::drag(Vector2 way) {
    if (direction == ScrollDirection::Vertical) way.x = 0;
    if (direction == ScrollDirection::Horizontal) way.y = 0;
    dragStep += way;
    dragLength += way.length();
    Vector2 beyond = excess();
    if (springs) { // the further the view is beyond an end, the less it follows the finger
        if (beyond.x * way.x < 0) way.x /= 2 + std::abs(beyond.x) / 60;
        if (beyond.y * way.y < 0) way.y /= 2 + std::abs(beyond.y) / 60;
    }
    moveBy(way);
    if (!springs) moveBy(excess());
}

// Updates the speed as an average over the last frames, so that the list does not glide on if the finger rests before
// it is lifted. The first frames of a flick have equal weight, since some flicks last only three frames.
void ScrollView::measure(float passed) {
    if (passed <= 0) return;
    const bool rests = dragStep == Vector2();
    if (!rests && restTime > 0.05f) flickTime = 0;
    restTime = rests ? restTime + passed : 0;
    flickTime += passed;
    speed = speed + (dragStep / passed - speed) * std::min(std::max(passed * 15, passed / flickTime), 1.0f);
    dragStep = {};
}

void ScrollView::release() {
    if (dragStep != Vector2()) measure(realFrameTime());
    dragged = false;
    settles = wasDragged = true;
    if (!inertia || dragLength < ThrownFrom) speed = {};
}

void ScrollView::roll(float notches) {
    speed = {};
    moveBy(direction == ScrollDirection::Horizontal ? Vector2{notches * WheelWay, 0} : Vector2{0, -notches * WheelWay});
    moveBy(excess());
}

void ScrollView::onLateFrame() {
    float passed = realFrameTime();
    followResize();
    if (goesToStart) goesToStart = !toStart(); // repeated until there is content: the server may send it later
    if (dragged) {
        measure(passed);
    } else if (settles && passed > 0) {
        const Vector2 before = position();
        if (speed != Vector2()) {
            moveBy(speed * passed);
            speed = speed * std::exp(-Slowing * passed);
            if (speed.length() < Still) speed = {};
        }
        const Vector2 back = excess();
        const bool arrives = !springs || back.length() < 0.5f;
        settles = speed != Vector2() || !arrives;
        if (back != Vector2()) {
            moveBy(arrives ? back : back * (1 - std::exp(-Returning * passed)));
            if (back.x != 0) speed.x *= std::exp(-Returning * passed);
            if (back.y != 0) speed.y *= std::exp(-Returning * passed);
        }
        wasDragged &= settles;
        isGliding = wasDragged && (position() - before).length() > Still * passed;
    }
    showThumb();
}

void ScrollView::onDisabled() {
    dragged = wasDragged = isGliding = false;
    speed = {};
}

void ScrollView::showThumb() {
    if (!thumb) return;
    Object* parent = thumb->object().parent();
    const Widget* track = parent ? parent->component<Widget>() : nullptr;
    if (!track) return;
    Rect all = content(), view = panel().rect(), way = track->rect();
    Vector2 soft = panel().clipSoftness;
    view = {view.x + soft.x, view.y + soft.y, view.width - 2 * soft.x, view.height - 2 * soft.y};
    bool across = direction == ScrollDirection::Horizontal;
    float seen = across ? view.width / std::max(all.width, 1.0f) : view.height / std::max(all.height, 1.0f);
    parent->show(seen < 1);
    if (seen >= 1) return;
    float length = std::max((across ? way.width : way.height) * seen, 24.0f);
    float share =
        across ? (view.x - all.x) / (all.width - view.width) : (all.top() - view.top()) / (all.height - view.height);
    float room = (across ? way.width : way.height) - length, at = room * clamp01(share) + length / 2;
    (across ? thumb->width : thumb->height) = roundToInt(length);
    thumb->pivot = Pivot::Centre;
    thumb->transform().setLocalPosition(across ? Vector3{way.x + at, way.centre().y, 0}
                                               : Vector3{way.centre().x, way.top() - at, 0});
}

REGISTER(ScrollView, Component) {
    FIELDS(direction, inertia, springs, dragsWhenFits, thumb, onMoved);
    OPERATIONS(ResetPosition, Restrict);
}

} // namespace engine

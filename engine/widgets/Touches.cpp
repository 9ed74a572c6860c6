#include "engine/widgets/Touches.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/widgets/Arranger.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ReadingTime.h"
#include "engine/widgets/ScrollBar.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/UIRoot.h"
#include "engine/widgets/Widget.h"

namespace engine {
namespace {

constexpr float Faintest = 0.001f; // widgets with a lower alpha let touches through
constexpr float ScrollsFrom = 10;  // units that a finger moves before it scrolls
constexpr float SamePlace = 40;    // units between the two presses of a double click, at most
constexpr float Hasty = 0.5f;      // seconds between the two presses of a double click, at most
// Presses are ignored for this many seconds after the object under the finger has changed, since they were still meant
// for the previous object.
constexpr float Reaction = 0.4f;
constexpr float Patience = 1; // seconds after a tap in which a change under the finger counts as caused by the tap
constexpr float LongAgo = 10;

struct Finger {
    int number;
    Vector2 from, last; // pixels
    Ref<Object> pressed;
    Ref<ScrollView> scrolls;
    bool ignored = false;
    bool carries = false; // carries the pressed object, see Touches::carry
    bool hasMoved = false;
    bool stops = false; // the touch has stopped a gliding list, and is not a drag yet
};

// The last tap that was not ignored, and what has happened at its place since then. A long frame, such as one that
// loads a screen, counts as at most 0.1 s.
struct LastTap {
    int finger;
    Vector2 place; // pixels
    Ref<Object> pressed; // null: the tap has hit no widget, or the widget's content has changed since
    Ref<Object> there; // the object at the place in this frame
    float age = 0; // seconds since the finger was lifted
    float sinceChange = LongAgo; // seconds since something else has appeared at the place
};

struct State {
    std::vector<Finger> fingers;
    Ref<Object> hovered;
    Ref<Object> hoveredByMouse; // like `hovered`, but null while the player uses fingers
    bool usesFingers = false;
    // Seconds since the last press, and between the last two presses. A long frame, such as one that loads a screen,
    // counts as at most 0.1 s.
    float sincePress = LongAgo, pressInterval = LongAgo;
    std::optional<LastTap> lastTap; // empty: no tap yet, or the last tap has become a drag
};
State state;

// ---- Which objects take touches ----

constexpr Name Messages[] = {"OnClick", "OnPress", "OnHover", "OnDrag", "OnDrop"};
constexpr uint8_t AllMessages = 0x1F, Known = 0x80;

uint8_t heard(const Component& component) { // returns the messages that its class handles, as bits
    static std::vector<uint8_t> known;
    uint32_t index = component.kind().index;
    if (index >= known.size()) known.resize(index + 16);
    uint8_t& bits = known[index];
    if (bits != 0) return bits & AllMessages;
    bits = Known;
    const ClassInfo* info = component.kind().info;
    for (int i = 0; info && i < 5; i++) {
        size_t count = 0;
        if (info->operations(Messages[i], count)) bits |= static_cast<uint8_t>(1 << i);
    }
    return bits & AllMessages;
}

uint8_t heard(const Object& object) {
    uint8_t bits = 0;
    for (Component& component : object.components()) bits |= heard(component);
    return bits;
}

bool listensToDrags(const Object& object) { return heard(object) & 8; }

void tell(const Ref<Object>& object, Name message, bool on) {
    if (object && object->isActive() && heard(*object)) object->send(message, on);
}

// ---- From the screen to objects ----

// The layer on which an object is drawn: widgets are drawn by their panel, on the panel's layer.
int drawnLayer(const Object& object) {
    if (const Panel* panel = object.above<Panel>()) return panel->object().layer();
    const UIRoot* root = object.above<UIRoot>(); // no panel yet: Arranger will add one to this root
    return root ? root->object().layer() : object.layer();
}

Camera* cameraFor(const Object& object) { // the topmost camera that shows the object; null: none
    int layer = drawnLayer(object);
    auto all = Camera::all();
    for (size_t i = all.size(); i-- > 0;)
        if (!all[i]->target && all[i]->look().sees(layer)) return all[i];
    return nullptr;
}

// Finds the point, in local space, where a ray meets the plane of an object. Returns false if there is none.
bool meet(const Ray& ray, const Object& object, Vector2& place) {
    const Matrix& world = object.transform().world();
    Vector3 right{world.m[0], world.m[1], world.m[2]}, up{world.m[4], world.m[5], world.m[6]};
    Vector3 normal = cross(right, up);
    float size = dot(normal, normal), towards = dot(ray.along, normal);
    if (size <= 0 || towards == 0) return false;
    Vector3 there = ray.at(dot(world.place() - ray.from, normal) / towards) - world.place();
    place = {dot(cross(there, up), normal) / size, dot(cross(right, there), normal) / size};
    return true;
}

} // namespace

// Finds the object under a point of the screen. A struct, so that it can be a friend of Panel and Widget.
struct TouchSearch {
    Ray ray;

    bool isWithin(const Panel* panel) const {
        Vector2 place;
        for (; panel; panel = panel->outer)
            if (panel->isClipped() && !(meet(ray, panel->object(), place) && panel->rect().contains(place)))
                return false;
        return true;
    }
    bool hits(const Widget& widget) const {
        Vector2 place;
        return meet(ray, widget.object(), place) && widget.rect().contains(place) && isWithin(widget.panel);
    }
    static bool isTouchable(const Widget& widget) {
        return widget.seenAlpha > Faintest && widget.touchable.value_or(heard(widget.object()) != 0);
    }
    Object* topmost(const Panel& panel) const {
        for (size_t i = panel.drawn.size(); i-- > 0;) {
            const auto& [depth, listens, widget] = panel.drawn[i];
            if (listens && widget && isTouchable(*widget) && hits(*widget)) return &widget->object();
        }
        // The gaps between the rows of a list also take touches, so that the player can scroll there.
        const ScrollView* view = panel.object().component<ScrollView>();
        bool takes = view && view->isActive() && panel.isClipped() && panel.seenAlpha > Faintest;
        return takes && isWithin(&panel) ? &panel.object() : nullptr;
    }
};

bool Touches::isHeardBy(const Component& component) { return heard(component) != 0; }

// Returns the object that gets a touch on `touched`: `touched` itself or, until its ReadingTime is over, the object
// with the ReadingTime.
static Object* takerOf(Object& touched) {
    return ReadingTime::isOverFor(touched) ? &touched : &touched.above<ReadingTime>()->object();
}

static Object* topmostAt(Vector2 point) {
    const auto& panels = Arranger::panelsByDepth();
    auto cameras = Camera::all();
    for (size_t c = cameras.size(); c-- > 0;) {
        if (cameras[c]->target) continue;
        View view = cameras[c]->look();
        Vector2 inside = point - Vector2{static_cast<float>(view.x), static_cast<float>(view.y)};
        if (inside.x < 0 || inside.y < 0 || inside.x > static_cast<float>(view.width) ||
            inside.y > static_cast<float>(view.height))
            continue;
        TouchSearch search{cameras[c]->ray(point)};
        for (size_t i = panels.size(); i-- > 0;)
            if (view.sees(panels[i]->object().layer()))
                if (Object* object = search.topmost(*panels[i])) return object;
    }
    return nullptr;
}

Object* Touches::at(Vector2 point) {
    Object* object = topmostAt(point);
    return object ? takerOf(*object) : nullptr;
}

Object* Touches::hovered() {
    Object* object = state.hovered.get();
    return object && object->isActive() ? object : nullptr;
}

bool Touches::isPointerOver(const Object& object) {
    Camera* camera = cameraFor(object);
    const Widget* widget = object.component<Widget>();
    return camera && widget && TouchSearch{camera->ray(Input::pointer())}.hits(*widget);
}

bool Touches::isPressed(const Object& object) {
    return std::ranges::any_of(state.fingers,
                               [&](const Finger& finger) { return finger.pressed && finger.pressed->isBelow(object); });
}

bool Touches::isHasty() { return state.pressInterval < Hasty; }

// Returns a distance on the screen in units of a screen that is 720 high.
static float unitsBetween(Vector2 from, Vector2 to) {
    return (to - from).length() * 720 / static_cast<float>(std::max(Graphics::height(), 1));
}

static bool isUnseenAt(Vector2 point, const Object* topmost) {
    const auto& tap = state.lastTap;
    return tap && tap->sinceChange < Reaction && unitsBetween(tap->place, point) <= SamePlace &&
           tap->pressed != topmost; // the player may press the same button again and again
}

bool Touches::isUnseen(Vector2 point) { return isUnseenAt(point, topmostAt(point)); }

void Touches::contentChanged(const Object& content) {
    auto& tap = state.lastTap;
    if (!tap || !tap->pressed || !tap->pressed->isBelow(content)) return;
    tap->pressed = nullptr;
    tap->age = tap->sinceChange = 0; // ignores taps at this place for `Reaction` seconds
}

void Touches::dropAll() {
    for (size_t i = 0; i < state.fingers.size(); i++) {
        Finger& finger = state.fingers[i];
        finger.ignored = true;
        if (auto view = std::exchange(finger.scrolls, nullptr)) view->release();
        tell(std::exchange(finger.pressed, nullptr), "OnPress", false);
    }
}

static Finger* fingerPressing(const Object& object) {
    auto at = std::ranges::find_if(state.fingers, [&](const Finger& finger) { return finger.pressed == &object; });
    return at == state.fingers.end() ? nullptr : &*at;
}

bool Touches::carry(const Object& object) {
    Finger* finger = fingerPressing(object);
    if (finger) finger->carries = true;
    return finger;
}

std::optional<Vector2> Touches::fingerOn(const Object& object) {
    const Finger* finger = fingerPressing(object);
    return finger ? std::optional(finger->last) : std::nullopt;
}

Vector3 Touches::worldPoint(Vector2 point, const Object& on) {
    Camera* camera = cameraFor(on);
    Vector2 place;
    return camera && meet(camera->ray(point), on, place) ? on.transform().toWorld({place.x, place.y, 0}) : Vector3();
}

Rect Touches::screenRect(const Area& area) {
    Camera* camera = cameraFor(area.object());
    if (!camera) return {};
    Vector2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (Vector3 corner : area.worldCorners()) {
        Vector3 p = camera->worldToScreen(corner);
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// ---- Once per frame, after the input was read ----

// Sends touches to objects as messages. A message handler may call dropAll(), so a finger must be checked again after
// each message.
struct TouchReader {
    static Finger* finger(int number) {
        auto at = std::ranges::find(state.fingers, number, &Finger::number);
        return at == state.fingers.end() ? nullptr : &*at;
    }
    static float unitsPerPixel(const Object& object) { return 1 / UIRoot::pixelsFor(object); }
    // Returns the scroll view that moves when the player drags this object in the direction `way`, or null.
    static ScrollView* viewFor(const Object& object, Vector2 way) {
        if (const ScrollBar* bar = object.component<ScrollBar>(); bar && bar->view && bar->view->canScroll(way))
            return bar->view.get();
        for (const Object* at = &object; at; at = at->parent())
            for (ScrollView* view : at->all<ScrollView>())
                if (view->isActive() && view->canScroll(way)) return view;
        return nullptr;
    }

    static void watchLastTap() {
        if (!state.lastTap) return;
        LastTap& tap = *state.lastTap;
        tap.sinceChange += realFrameTime();
        tap.age = finger(tap.finger) ? 0 : tap.age + realFrameTime();
        if (tap.age > Patience) return;
        const Ref<Object> now = topmostAt(tap.place);
        if (now == tap.there) return;
        tap.there = now;
        // The player has already seen the object that he pressed, so its return does not count as a change.
        tap.sinceChange = now && now == tap.pressed ? LongAgo : 0;
    }

    static void begin(const Touch& touch) {
        const Ref<Object> topmost = topmostAt(touch.position);
        const bool isIgnored = isUnseenAt(touch.position, topmost.get());
        if (!isIgnored)
            state.lastTap = {.finger = touch.finger, .place = touch.position, .pressed = topmost, .there = topmost};
        const Ref<Object> object = topmost && !isIgnored ? takerOf(*topmost) : nullptr;
        state.fingers.push_back({.number = touch.finger,
                                 .from = touch.position,
                                 .last = touch.position,
                                 .pressed = object,
                                 .scrolls = {},
                                 .ignored = touch.used});
        if (touch.used || !object) return;
        // A touch on a gliding list stops the list and presses nothing.
        for (ScrollView* view = object->above<ScrollView>(); view;) {
            if (view->isActive() && view->glides()) {
                view->grab();
                state.fingers.back().scrolls = view;
                state.fingers.back().pressed = nullptr;
                state.fingers.back().stops = true;
                return;
            }
            Object* parent = view->object().parent();
            view = parent ? parent->above<ScrollView>() : nullptr;
        }
        tell(object, "OnPress", true);
    }

    static void move(int number, Vector2 to) {
        Finger* own = finger(number);
        if (!own || own->ignored) return;
        Vector2 way = to - own->last;
        own->last = to;
        if (own->scrolls) {
            if (own->scrolls->isActive()) scroll(*own, way);
            else own->scrolls = nullptr;
            return;
        }
        if (own->pressed && !own->pressed->isActive()) own->pressed = nullptr;
        if (!own->pressed || way == Vector2()) return;
        Ref<Object> pressed = own->pressed;
        float unit = unitsPerPixel(*pressed);
        if (((to - own->from) * unit).length() >= ScrollsFrom) own->hasMoved = true;
        if (own->carries) return;
        if (listensToDrags(*pressed)) {
            pressed->send("OnDrag", way * unit);
            return;
        }
        Vector2 whole = (to - own->from) * unit;
        if (whole.length() < ScrollsFrom) return;
        ScrollView* view = viewFor(*pressed, whole);
        if (!view) return;
        own->pressed = nullptr;
        const Ref<ScrollView> taker = view;
        tell(pressed, "OnPress", false);
        own = finger(number);
        if (own && !own->ignored && taker && taker->isActive()) give(*own, *taker, whole);
    }

    // Lets the finger scroll a view. If the finger has already moved further than ScrollsFrom, the view catches up.
    static void give(Finger& own, ScrollView& view, Vector2 whole) {
        own.scrolls = view;
        view.grab();
        view.drag(whole - whole.normalized() * ScrollsFrom);
    }

    static void scroll(Finger& own, Vector2 way) {
        ScrollView& view = *own.scrolls;
        const float unit = unitsPerPixel(view.object());
        const Vector2 whole = (own.last - own.from) * unit;
        // A touch that has stopped the gliding list `view` becomes a drag. If `view` cannot scroll in this direction,
        // an outer list does.
        if (own.stops && whole.length() >= ScrollsFrom) {
            own.stops = false;
            if (ScrollView* other = viewFor(view.object(), whole); other && other != &view) {
                view.release();
                return give(own, *other, whole);
            }
        }
        view.drag(way * unit);
    }

    // Whether the finger has moved something: a list, an object that follows it, or the view of the world.
    static bool hasDragged(const Finger& finger) {
        if (finger.scrolls || finger.carries) return true;
        return finger.pressed ? finger.hasMoved && listensToDrags(*finger.pressed)
                              : unitsBetween(finger.from, finger.last) >= ScrollsFrom;
    }

    static void end(int number, bool cancelled) {
        Finger* own = finger(number);
        if (!own) return;
        Finger last = *own;
        std::erase_if(state.fingers, [&](Finger& f) { return f.number == number; });
        if (state.lastTap && state.lastTap->finger == number && hasDragged(last))
            state.lastTap.reset(); // after a drag, the next tap does not count as a repetition
        if (last.scrolls) last.scrolls->release();
        if (!last.pressed || !last.pressed->isActive()) return;
        Ref<Object> under = cancelled ? nullptr : Touches::at(last.last);
        tell(last.pressed, "OnPress", false);
        if (!under || !last.pressed || !last.pressed->isActive()) return;
        if (under == last.pressed) {
            const bool wasDragged = last.hasMoved && (last.carries || listensToDrags(*under));
            if (!wasDragged && heard(*under)) under->send("OnClick");
        } else if (last.carries) {
            for (Object* at = under.get(); at; at = at->parent())
                if (at->send("OnDrop", *last.pressed) > 0) return;
        }
    }

    static void hover() {
        const auto& touches = Input::touches();
        if (!touches.empty()) state.usesFingers = touches.front().finger != Touch::Mouse;
        else if (Input::pointerMoved() != Vector2()) state.usesFingers = false;
        bool isThere = !state.usesFingers || !touches.empty();
        state.hovered = isThere ? Touches::at(Input::pointer()) : nullptr;
        Ref<Object> over = state.usesFingers ? nullptr : state.hovered;
        if (over == state.hoveredByMouse) return;
        Ref<Object> left = std::exchange(state.hoveredByMouse, over);
        tell(left, "OnHover", false);
        tell(over, "OnHover", true);
    }

    static void read() {
        hover();
        watchLastTap();
        state.sincePress += realFrameTime();
        if (Input::pointerWentDown()) state.pressInterval = std::exchange(state.sincePress, 0.0f);
        for (const Touch& touch : std::vector<Touch>(Input::touches())) {
            if (touch.phase == TouchPhase::Began) begin(touch);
            else move(touch.finger, touch.position);
            if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled)
                end(touch.finger, touch.phase == TouchPhase::Cancelled);
        }
        const float notches = Input::wheel();
        if (notches == 0 || !state.hovered) return;
        state.lastTap.reset(); // after scrolling, the next tap does not count as a repetition
        for (Vector2 way : {Vector2{0, 1}, Vector2{1, 0}})
            if (ScrollView* view = viewFor(*state.hovered, way)) return view->roll(notches);
    }
};

[[maybe_unused]] static const bool enlisted = [] {
    Input::addReader(TouchReader::read);
    World::addReset([] { state = State(); });
    return true;
}();

} // namespace engine

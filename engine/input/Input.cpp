#include "engine/input/Input.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "engine/base/Log.h"
#include "engine/core/World.h"

namespace engine {
namespace {

struct Press {
    bool down = false, wentDown = false, wentUp = false, used = false;
    void set(bool on) {
        if (on && !down) wentDown = true, used = false;
        if (!on && down) wentUp = true;
        down = on;
    }
    void nextFrame() {
        if (!down) used = false;
        wentDown = wentUp = false;
    }
};

struct State {
    Vector2 pointer, before;
    Vector2 pushed; // movement of the locked mouse in this frame
    bool locked = false;
    std::vector<Touch> touches;
    Press keys[static_cast<int>(Key::Count)];
    std::vector<Stroke> strokes;
    float wheel = 0;
    std::string composing;
    std::string finished; // text that finishComposing() has delivered; feedText() ignores it once
    int composingCaret = 0;
    bool takesText = false;

    std::string finishComposing() {
        if (!composing.empty()) finished = composing;
        return std::exchange(composing, {});
    }

    // Adds typed text. Keys that were pressed while the input method was composing this text are placed behind it, even
    // if they were reported first.
    void write(std::string text) {
        auto at = strokes.end();
        while (at != strokes.begin() && std::prev(at)->whileComposing) --at;
        strokes.insert(at, {.text = std::move(text)});
    }

    // Events since the last frame. Each function applies an event, or returns false: then this event and all later ones
    // wait for the next frame.
    std::vector<std::function<bool(State&)>> waiting;

    Touch* touch(int finger) {
        auto at = std::find_if(touches.begin(), touches.end(), [&](Touch& t) { return t.finger == finger; });
        return at == touches.end() ? nullptr : &*at;
    }
    bool hold(int finger, TouchPhase phase, Vector2 position);
};
State state;

std::vector<void (*)()> readers;
void (*source)() = nullptr;
void (*textReceiver)(bool, const Rect&) = nullptr;
void (*mouseLock)(bool) = nullptr;

bool isOver(const Touch& touch) { return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled; }

// Applies a touch event. Returns false if it must wait for the next frame: a finger goes down or up at most once a
// frame, so that no component misses a quick tap. Two fingers are never lifted in the same frame, because the first one
// may open a panel that covers the second one's button.
bool State::hold(int finger, TouchPhase phase, Vector2 position) {
    Touch* touch = this->touch(finger);
    if (!touch) {
        if (phase == TouchPhase::Began) touches.push_back({finger, phase, position, {}, false});
        return true;
    }
    if (isOver(*touch) || touch->phase == TouchPhase::Began) return false;
    bool ends = phase == TouchPhase::Ended || phase == TouchPhase::Cancelled;
    const auto isLifted = [](const Touch& other) { return other.phase == TouchPhase::Ended; };
    if (phase == TouchPhase::Ended && std::ranges::any_of(touches, isLifted)) return false;
    touch->moved += position - touch->position;
    touch->position = position;
    if (ends) touch->phase = phase;
    else if (touch->moved != Vector2()) touch->phase = TouchPhase::Moved;
    return true;
}

void take() {
    if (source) source();
    State& s = state;
    std::erase_if(s.touches, isOver);
    for (Touch& touch : s.touches) {
        touch.phase = TouchPhase::Resting;
        touch.moved = {};
    }
    for (Press& press : s.keys) press.nextFrame();
    s.strokes.clear();
    s.wheel = 0;
    s.before = s.pointer;
    s.pushed = {};

    auto events = std::exchange(s.waiting, {});
    size_t done = 0;
    while (done < events.size() && events[done](s)) done++;
    s.waiting.insert(s.waiting.begin(), std::make_move_iterator(events.begin() + static_cast<ptrdiff_t>(done)),
                     std::make_move_iterator(events.end()));
    // While the input method is composing, it handles keys such as Backspace itself. So the text field must not get
    // them.
    if (!s.composing.empty()) std::erase_if(s.strokes, &Stroke::whileComposing);
    if (!s.touches.empty()) {
        if (s.touches.front().phase == TouchPhase::Began) s.before = s.touches.front().position;
        s.pointer = s.touches.front().position;
    }
    for (auto* reader : readers) {
        try {
            reader();
        } catch (...) {
            log::exception("An input listener");
        }
    }
}

const Touch* primary() {
    return state.touches.empty() || state.touches.front().used ? nullptr : &state.touches.front();
}

const Press& pressOf(Key key) {
    return state.keys[std::clamp(static_cast<int>(key), 0, static_cast<int>(Key::Count) - 1)];
}

[[maybe_unused]] const bool enlisted = [] {
    World::addTurn(World::Turn::Input, take);
    World::addReset([] { state = State(); });
    return true;
}();

} // namespace

Vector2 Input::pointer() { return state.pointer; }
Vector2 Input::pointerMoved() { return state.pointer - state.before + state.pushed; }
void Input::lockPointer(bool on) {
    state.locked = on;
    if (mouseLock) mouseLock(on);
}
bool Input::isPointerLocked() { return state.locked; }
bool Input::pointerWentDown() { return primary() && primary()->phase == TouchPhase::Began; }
bool Input::pointerIsDown() { return primary() && !isOver(*primary()); }
bool Input::pointerWentUp() { return primary() && primary()->phase == TouchPhase::Ended; }
const std::vector<Touch>& Input::touches() { return state.touches; }
float Input::wheel() { return state.wheel; }

bool Input::wentDown(Key key) { return pressOf(key).wentDown && !pressOf(key).used; }
bool Input::isDown(Key key) { return pressOf(key).down && !pressOf(key).used; }
bool Input::wentUp(Key key) { return pressOf(key).wentUp && !pressOf(key).used; }
const std::vector<Stroke>& Input::strokes() { return state.strokes; }
std::optional<Stroke> Input::takeStroke() {
    if (state.strokes.empty()) return {};
    Stroke first = std::move(state.strokes.front());
    state.strokes.erase(state.strokes.begin());
    return first;
}

void Input::use(Key key) {
    const_cast<Press&>(pressOf(key)).used = true;
    std::erase_if(state.strokes, [key](const Stroke& stroke) { return stroke.key == key; });
}
void Input::usePointer() {
    if (!state.touches.empty()) state.touches.front().used = true;
}

void Input::startText(const Rect& caret) {
    state.takesText = true;
    if (textReceiver) textReceiver(true, caret);
}
void Input::stopText() {
    state.takesText = false;
    state.composing.clear();
    if (textReceiver) textReceiver(false, {});
}
bool Input::takesText() { return state.takesText; }
std::string Input::finishComposing() { return state.finishComposing(); }
const std::string& Input::composing() { return state.composing; }
int Input::composingCaret() { return state.composingCaret; }

void Input::addReader(void (*reader)()) { readers.push_back(reader); }
void Input::setSource(void (*listen)(), void (*receiveText)(bool, const Rect&), void (*lockMouse)(bool)) {
    source = listen;
    mouseLock = lockMouse;
    textReceiver = receiveText;
}

// ---- Events from the window and from tests ----

void Input::feedPointer(Vector2 position) {
    state.waiting.push_back([=](State& s) {
        if (s.touch(Touch::Mouse) && !s.hold(Touch::Mouse, TouchPhase::Moved, position)) return false;
        s.pointer = position;
        return true;
    });
}

void Input::feedMotion(Vector2 movement) {
    state.waiting.push_back([=](State& s) { return s.pushed += movement, true; });
}

void Input::feedButton(bool down) {
    state.waiting.push_back(
        [=](State& s) { return s.hold(Touch::Mouse, down ? TouchPhase::Began : TouchPhase::Ended, s.pointer); });
}

void Input::feedTouch(int finger, TouchPhase phase, Vector2 position) {
    state.waiting.push_back([=](State& s) { return s.hold(finger, phase, position); });
}

void Input::feedWheel(float notches) {
    state.waiting.push_back([=](State& s) { return s.wheel += notches, true; });
}

void Input::feedKey(Key key, bool down) {
    if (key == Key::None) return;
    state.waiting.push_back([=](State& s) {
        Press& press = s.keys[static_cast<int>(key)];
        const bool isRepeated = press.down;
        press.set(down);
        if (!down) return true;
        s.finished.clear(); // text after a key press is new, even if it equals `finished`
        // Text fields call use() for each key, but still need the strokes that repeat while the key is held.
        if (!press.used || s.takesText)
            s.strokes.push_back({.key = key,
                                 .withControl = s.keys[static_cast<int>(Key::Control)].down,
                                 .isRepeated = isRepeated,
                                 .whileComposing = !s.composing.empty()});
        return true;
    });
}

void Input::feedText(std::string text) {
    state.waiting.push_back([text = std::move(text)](State& s) {
        const bool isKnown = !s.finished.empty() && s.finished.starts_with(text);
        if (isKnown) s.finished.erase(0, text.size());
        else if (s.takesText) s.write(text);
        s.composing.clear();
        return true;
    });
}

void Input::feedComposing(std::string text, int caret) {
    state.waiting.push_back([text = std::move(text), caret](State& s) {
        if (!text.empty()) s.finished.clear();
        s.composing = s.takesText ? text : "";
        s.composingCaret = caret;
        return true;
    });
}

void Input::feedComposed() {
    state.waiting.push_back([](State& s) {
        if (std::string text = s.finishComposing(); !text.empty()) s.write(std::move(text));
        return true;
    });
}

} // namespace engine

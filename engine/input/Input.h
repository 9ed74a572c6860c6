#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Vector.h"
#include "engine/draw/Rect.h"

namespace engine {

ENUM(Key, None, Back /* escape, or the device's own */, Enter, Tab, Space, Backspace, Delete, Left, Right, Up, Down,
     Home, End, PageUp, PageDown, BackQuote, Shift, Control, Alt, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R,
     S, T, U, V, W, X, Y, Z, Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9, F1, F2, F3,
     F4, F5, F6, F7, F8, F9, F10, F11, F12, Count);

ENUM(TouchPhase, Began, Moved, Resting, Ended, Cancelled);

// A finger on the screen, or the mouse while its button is down. It stays in the list for one frame after it is lifted.
struct Touch {
    static constexpr int Mouse = -1;
    int finger = Mouse;
    TouchPhase phase = TouchPhase::Began;
    Vector2 position; // pixels from the lower left corner
    Vector2 moved; // since the last frame
    bool used = false;
};

// What a text field receives: a key, or text.
struct Stroke {
    Key key = Key::None; // None: text
    std::string text;
    bool withControl = false;
    bool isRepeated = false; // the key is held
    bool whileComposing = false; // the input method had not confirmed its text yet
};

// Keys, mouse and touches. The state is updated once a frame and does not change within it. A tap shorter than a frame
// goes down in one frame and up in the next. At most one finger is lifted in a frame. A finger or mouse that has just gone
// down or up moves on in the next frame, so each press and release is reported at its own place, even after a long frame.
class Input {
public:
    // The main pointer: the mouse, or the first finger.
    static Vector2 pointer();
    static Vector2 pointerMoved();
    static bool pointerWentDown();
    static bool pointerIsDown();
    static bool pointerWentUp();
    // Hides the mouse and keeps it in place, for cameras that turn with it. Only pointerMoved reports its movement.
    static void lockPointer(bool on);
    static bool isPointerLocked();

    static const std::vector<Touch>& touches(); // includes used ones
    static float wheel(); // scroll steps, positive away from the player

    static bool wentDown(Key key);
    static bool isDown(Key key);
    static bool wentUp(Key key);
    static const std::vector<Stroke>& strokes(); // of this frame, in their order
    static std::optional<Stroke> takeStroke(); // the first one, for a text field

    // Marks a key or touch as used. Other callers then read it as not pressed, a touch until it is lifted.
    static void use(Key key);
    static void usePointer(); // the main one

    // Text from a keyboard or input method. Only available while a text field asks for it.
    // Can be called again when the caret has moved: the input method shows its suggestions there. In pixels.
    static void startText(const Rect& caret);
    static void stopText();
    static bool takesText();
    static const std::string& composing(); // not yet confirmed; shown underlined at the caret
    static int composingCaret(); // in characters
    // Ends composing and returns the text, for a field that is left or clicked. It is not typed a second time when the
    // input method confirms it later.
    static std::string finishComposing();

    // Called in each frame right after the input has been read. Widgets use it to route input.
    static void addReader(void (*reader)());

    // Sets the function that collects events at the start of each frame, and those that switch text input and the mouse
    // lock.
    static void setSource(void (*listen)(), void (*receiveText)(bool on, const Rect& caret),
                          void (*lockMouse)(bool on));

    // Events from the window or from tests. They take effect in the next frame.
    static void feedPointer(Vector2 position);
    static void feedMotion(Vector2 way); // movement of a locked mouse
    static void feedButton(bool down); // the left one of the mouse
    static void feedTouch(int finger, TouchPhase phase, Vector2 position);
    static void feedWheel(float notches);
    static void feedKey(Key key, bool down);
    static void feedText(std::string text);
    static void feedComposing(std::string text, int caret);
    static void feedComposed(); // the input method ends: what it has composed counts as typed
    static void tap(Vector2 position) { feedPointer(position), feedButton(true), feedButton(false); }
};

} // namespace engine

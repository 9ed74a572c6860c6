#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/Enum.h"
#include "engine/base/Vector.h"
#include "engine/draw/Rect.h"

namespace engine {

ENUM(Key, None, Back /* the Escape key, or the back button of a phone */, Enter, Tab, Space, Backspace, Delete, Left,
     Right, Up, Down, Home, End, PageUp, PageDown, BackQuote, Shift, Control, Alt, A, B, C, D, E, F, G, H, I, J, K, L,
     M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z, Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8,
     Digit9, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, Count);

ENUM(TouchPhase, Began, Moved, Resting, Ended, Cancelled);

// A finger on the screen, or the mouse while its button is down. In the frame in which a touch ends, Input::touches()
// still contains it.
struct Touch {
    static constexpr int Mouse = -1;
    int finger = Mouse;
    TouchPhase phase = TouchPhase::Began;
    Vector2 position; // pixels from the lower left corner
    Vector2 moved; // pixels since the last frame
    bool used = false;
};

// What a text field receives: a key, or text.
struct Stroke {
    Key key = Key::None; // None if this is text
    std::string text;
    bool withControl = false;
    bool isRepeated = false; // sent again because the key is held down
    bool whileComposing = false; // the key was pressed while the input method was still composing a text
};

// Keys, mouse and touches. The state is updated at the start of each frame and then stays the same. A tap shorter than
// a frame goes down in one frame and up in the next. At most one finger is lifted in a frame. Movement after a press or
// release is reported in the next frame, so that the press or release keeps its position even in a long frame.
class Input {
public:
    // The main pointer: the mouse, or the first finger.
    static Vector2 pointer();
    static Vector2 pointerMoved();
    static bool pointerWentDown();
    static bool pointerIsDown();
    static bool pointerWentUp();
    // Hides the mouse and keeps it in place, for cameras that the mouse turns. Only pointerMoved reports its movement.
    static void lockPointer(bool on);
    static bool isPointerLocked();

    static const std::vector<Touch>& touches(); // includes touches that usePointer has marked as used
    static float wheel(); // scroll steps; positive if the wheel was turned away from the player

    static bool wentDown(Key key);
    static bool isDown(Key key);
    static bool wentUp(Key key);
    static const std::vector<Stroke>& strokes(); // what was typed in this frame, in order
    static std::optional<Stroke> takeStroke(); // removes and returns the first stroke, for text fields

    // Marks a key or the main pointer as used, so that nothing else reacts to this press: the key or pointer counts as
    // not pressed until it is released and pressed again.
    static void use(Key key);
    static void usePointer();

    // Text from the keyboard or an input method is received only between startText and stopText. The input method shows
    // its suggestions at `caret`, a rectangle in pixels. Call startText again when the caret has moved.
    static void startText(const Rect& caret);
    static void stopText();
    static bool takesText();
    static const std::string& composing(); // text that is not confirmed yet; shown underlined at the caret
    static int composingCaret(); // position of the caret in composing(), in characters
    // Ends composing and returns the composed text, for a text field that loses the focus or is clicked. If the input
    // method confirms this text later, the confirmation is ignored.
    static std::string finishComposing();

    // Adds a function that is called in each frame right after the input is read, for example to find touched widgets.
    static void addReader(void (*reader)());

    // Sets the function that collects events at the start of each frame, and the functions that switch text input and
    // the mouse lock on or off.
    static void setSource(void (*listen)(), void (*receiveText)(bool on, const Rect& caret),
                          void (*lockMouse)(bool on));

    // Events from the window or from tests. They take effect in the next frame.
    static void feedPointer(Vector2 position);
    static void feedMotion(Vector2 movement); // for a locked mouse, which keeps its position
    static void feedButton(bool down); // the left mouse button
    static void feedTouch(int finger, TouchPhase phase, Vector2 position);
    static void feedWheel(float notches);
    static void feedKey(Key key, bool down);
    static void feedText(std::string text);
    static void feedComposing(std::string text, int caret);
    static void feedComposed(); // ends composing: the composed text counts as typed
    static void tap(Vector2 position) { feedPointer(position), feedButton(true), feedButton(false); }
};

} // namespace engine

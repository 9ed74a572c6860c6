#pragma once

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

// A finger on the screen, or the mouse while its button is down. It is there for one more frame after it was lifted.
struct Touch {
    static constexpr int Mouse = -1;
    int finger = Mouse;
    TouchPhase phase = TouchPhase::Began;
    Vector2 position; // pixels from the lower left corner
    Vector2 moved;    // since the last frame
    bool used = false;
};

// What the player's hands do, taken once a frame and steady through all of it. A tap faster than a frame still goes
// down in one and up in the next.
class Input {
public:
    // The primary pointer: the mouse, or the first finger.
    static Vector2 pointer();
    static Vector2 pointerMoved();
    static bool pointerWentDown();
    static bool pointerIsDown();
    static bool pointerWentUp();
    // For cameras that turn with the mouse: it stands still and unseen, and only pointerMoved tells what it does.
    static void lockPointer(bool on);
    static bool isPointerLocked();
    static bool buttonWentDown(int button); // 1: the right one, 2: the middle one
    static bool buttonIsDown(int button);

    static const std::vector<Touch>& touches(); // used ones too
    static float wheel(); // notches away from the player

    static bool wentDown(Key key);
    static bool isDown(Key key);
    static bool wentUp(Key key);
    static const std::vector<Key>& struck(); // went down in this frame or repeat while held: for text fields

    // Whoever acts on a key or touch marks it; the others then read it as not pressed, a touch until it is lifted.
    static void use(Key key);
    static void useTouch(int finger);
    static void usePointer(); // the primary one's

    // Text from a keyboard or an input method, while a text field wants it.
    static void startText(const Rect& field); // in pixels: where the input method shows its choices
    static void stopText();
    static bool takesText();
    static const std::string& typed();     // in this frame
    static const std::string& composing(); // not yet settled, to be shown underlined at the caret
    static int composingCaret();           // characters into it

    // Called each frame as soon as input is taken, before anything else runs: for widgets that route it.
    static void addReader(void (*reader)());

    // Who hands over what happens: called first in each frame; and who hears that text, or a locked mouse, is wanted.
    static void setSource(void (*listen)(), void (*receiveText)(bool on, const Rect& field),
                          void (*lockMouse)(bool on));

    // What the window hands over, and tests too. It holds from the next frame on.
    static void feedPointer(Vector2 position);
    static void feedMotion(Vector2 way); // of a locked mouse
    static void feedButton(int button, bool down);
    static void feedTouch(int finger, TouchPhase phase, Vector2 position);
    static void feedWheel(float notches);
    static void feedKey(Key key, bool down);
    static void feedText(std::string text);
    static void feedComposing(std::string text, int caret);
    static void tap(Vector2 position) { feedPointer(position), feedButton(0, true), feedButton(0, false); }
};

} // namespace engine

#pragma once

#include <cstdio>
#include <functional>
#include <map>
#include <string>

#include "client/Game.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"
#include "engine/input/Input.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Touches.h"

namespace game {

// Random moves of a player's hands. They drag, hold, turn the wheel and use two fingers, let go outside the window, and
// press Escape in the middle of a move. All random numbers come from the caller, so a test can repeat them.
class Hands {
public:
    std::map<std::string, int> made; // the number of moves of each kind; callers add their presses
    std::function<bool(Vector2)> avoids = [](Vector2) { return false; }; // true: no finger may touch this point
    bool usesEscape = true;
    bool clicks = true; // false: no move presses a button

    ~Hands() {
        std::string text;
        for (auto& [kind, count] : made) text += (text.empty() ? "" : ", ") + format("{0} {1}", count, kind);
        if (made.size() > 1) std::printf("%s\n", text.c_str());
    }

    // Makes a move that begins at this point of the screen. Returns its description when all fingers are lifted.
    std::string move(Vector2 from, Random& dice) {
        const float kind = dice.unit();
        const std::string what = kind < 0.55f   ? drag(from, dice)
                                 : kind < 0.7f  ? hold(from, dice)
                                 : kind < 0.85f ? roll(from, dice)
                                                : useTwoFingers(from, dice);
        return what + format(" at {0:F0},{1:F0}", from.x, from.y);
    }

    static Vector2 anywhere(Random& dice) { return {dice.unit() * width(), dice.unit() * height()}; }

    // Returns the path of an object that is still carried or scrolled after its finger was lifted. Empty: none.
    static std::string stillHeld() {
        if (const Object* carried = findObject("Carried")) return carried->path();
        for (const ScrollView& view : componentsOf<ScrollView>())
            if (view.isActive() && view.isMoving()) return view.object().path();
        return "";
    }

private:
    static float width() { return static_cast<float>(Graphics::width()); }
    static float height() { return static_cast<float>(Graphics::height()); }

    // Feeds an event of the mouse or of a finger, and lets a frame pass.
    void put(int finger, TouchPhase phase, Vector2 at) {
        if (phase == TouchPhase::Began) pressed[finger] = Touches::at(at);
        const Object* button = pressed[finger].get();
        const bool mustLeave = phase == TouchPhase::Ended && !clicks && button && Touches::at(at) == button;
        if (finger != Touch::Mouse) {
            Input::feedTouch(finger, mustLeave ? TouchPhase::Cancelled : phase, at);
        } else {
            Input::feedPointer(mustLeave ? Vector2{-80, -80} : at);
            if (phase != TouchPhase::Moved) Input::feedButton(phase == TouchPhase::Began);
        }
        World::frame(1.0 / 60);
    }
    std::map<int, Ref<Object>> pressed; // the object on which each finger went down

    // Keeps the finger still for a random time: not at all, long enough to pick up a slot, or long enough for a long
    // press.
    static void rest(Random& dice) {
        const int frames[] = {0, 0, 20, 70};
        World::run(frames[dice.range(0, 4)]);
    }
    void pressEscape(Random& dice) {
        if (!usesEscape || !dice.chance(0.1f)) return;
        made["times Escape within a move"]++;
        for (const bool down : {true, false}) Input::feedKey(Key::Back, down);
        World::run(dice.range(1, 30));
    }

    std::string drag(Vector2 from, Random& dice) {
        made["drags"]++;
        Vector2 to = anywhere(dice);
        const int way = dice.range(0, 4);
        if (way == 0) to = from + Vector2{dice.range(-60.0f, 60.0f), dice.range(-60.0f, 60.0f)};
        if (way == 1) (dice.chance(0.5f) ? to.x : to.y) = dice.chance(0.5f) ? -80 : width() + 80; // out of the window
        const int finger = dice.chance(0.5f) ? Touch::Mouse : 0, steps = dice.range(1, 8);
        put(finger, TouchPhase::Began, from);
        rest(dice);
        for (int step = 1; step <= steps; step++) {
            put(finger, TouchPhase::Moved, from + (to - from) * (static_cast<float>(step) / static_cast<float>(steps)));
            if (step == steps / 2) pressEscape(dice);
        }
        rest(dice);
        // The operating system may cancel a touch that it takes for one of its own gestures.
        const bool isTaken = finger != Touch::Mouse && dice.chance(0.05f);
        put(finger, isTaken ? TouchPhase::Cancelled : TouchPhase::Ended, to);
        return format("a drag to {0:F0},{1:F0}", to.x, to.y);
    }
    std::string hold(Vector2 from, Random& dice) {
        made["holds"]++;
        put(Touch::Mouse, TouchPhase::Began, from);
        World::run(dice.range(20, 90));
        pressEscape(dice);
        put(Touch::Mouse, TouchPhase::Ended, from);
        return "a hold";
    }
    std::string roll(Vector2 from, Random& dice) {
        made["turns of the wheel"]++;
        Input::feedPointer(from);
        World::frame(1.0 / 60);
        const float notch = dice.chance(0.5f) ? 1 : -1;
        for (int notches = dice.range(1, 6); notches > 0; notches--) {
            Input::feedWheel(notch);
            World::frame(1.0 / 60);
        }
        return "the wheel";
    }
    std::string useTwoFingers(Vector2 from, Random& dice) {
        made["moves of two fingers"]++;
        Vector2 at[] = {from, dice.chance(0.5f) ? from + Vector2{120, 30} : anywhere(dice)};
        if (avoids(at[1])) at[1] = from;
        for (const int finger : {0, 1}) put(finger, TouchPhase::Began, at[finger]);
        const Vector2 way{dice.range(-30.0f, 30.0f), dice.range(-30.0f, 30.0f)};
        for (int step = dice.range(0, 6); step > 0; step--)
            for (const int finger : {0, 1})
                put(finger, TouchPhase::Moved, at[finger] = at[finger] + way * (finger ? 1.0f : -1.0f));
        pressEscape(dice);
        const int first = dice.range(0, 2);
        for (const int finger : {first, 1 - first}) put(finger, TouchPhase::Ended, at[finger]);
        return "two fingers";
    }
};

} // namespace game

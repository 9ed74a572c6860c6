#pragma once

#include <functional>
#include <string>

#include "engine/draw/Rect.h"

namespace engine {

// Quick drawings over everything, for developers. Nothing is kept: who wants to be seen calls this in each
// frame, from its frame hook or a task. Places count from the upper left corner of the screen, y downwards,
// in a layout of any size that is stretched over all of it:
//
//     DebugOverlay::layout(800, 480);
//     DebugOverlay::label({10, 10, 300, 60}, "60", 50, true);
//     if (DebugOverlay::button({10, 80, 140, 40}, "Next")) NextPlayer();
//     place = DebugOverlay::window(1, place, "Console", [] { ... });
class DebugOverlay {
public:
    static void layout(float width, float height); // until the next call; 1280 by 720 at first

    static void label(const Rect& place, const std::string& text, float size = 20, bool bold = false, Color color = {});
    static bool button(const Rect& place,
                       const std::string& text); // true in the frame in which it was clicked
    // What the content draws counts from the window's own corner. Answers where it is now: its title can be
    // dragged.
    static Rect window(int id, const Rect& place, const std::string& title, const std::function<void()>& content = {});
};

} // namespace engine

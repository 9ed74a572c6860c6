#pragma once

#include <functional>
#include <string>

#include "engine/draw/Rect.h"

namespace engine {

// Draws labels, buttons and windows over everything else, for developers. Nothing is kept between frames: call these
// functions in each frame, from a frame hook or a task. Positions count from the upper left corner of the screen, y
// downwards, in units of a layout that is stretched over the whole screen:
//
//     DebugOverlay::layout(800, 480);
//     DebugOverlay::label({10, 10, 300, 60}, "60", 50, true);
//     if (DebugOverlay::button({10, 80, 140, 40}, "Next")) NextPlayer();
//     place = DebugOverlay::window(1, place, "Console", [] { ... });
class DebugOverlay {
public:
    static void layout(float width, float height); // screen size in units, for this frame; default: 1280 by 720

    static void label(const Rect& place, const std::string& text, float size = 20, bool bold = false, Color color = {});
    static void line(Vector3 from, Vector3 to, Color color = {}); // between two points of the world
    static bool button(const Rect& place, const std::string& text); // true in the frame in which it is clicked
    // Positions inside the content count from the window's corner. Returns where the window is after the player has
    // dragged it by its title: pass this in the next frame.
    static Rect window(int id, const Rect& place, const std::string& title, const std::function<void()>& content = {});
};

} // namespace engine

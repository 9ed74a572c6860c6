#pragma once

#include <string_view>

// A movement of figures, written as a clip: see engine/motion/Clip.h. Without a turn, arms hang down, and what the
// hands hold points forward. A turn about x swings a limb forward if it is negative; a turn about z lifts the right arm
// if it is positive, and the left arm if it is negative.
struct Move {
    const char* name;
    const char* text;
};
extern const Move moves[];
extern const int moveCount;
// The first clip for figures that do not fight. All clips after it are for such figures, too.
constexpr const char* firstAtEase = "Stand";
extern const Move gestures[]; // for figures that do not fight; bones that a clip leaves out move as in atEase
extern const int gestureCount;
extern const char* const atEase;
extern const Move slimeMoves[]; // the clips of slimes in a fight
extern const int slimeMoveCount;

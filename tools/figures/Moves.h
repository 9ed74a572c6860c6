#pragma once

#include <string_view>

// A clip for figures, in the format of engine/motion/Clip.h. Examples for an upper arm:
//
//     turn 0: 0,0,0       the arm hangs down, and a weapon in the hand points forward
//     turn 0: -90,0,0     the arm is stretched out to the front
//     turn 0: 0,0,90      the right arm is stretched out to the side; the left arm needs 0,0,-90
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

#pragma once

#include <string_view>

// How figures move, in the language of clips. Bones stand at rest without a turn: arms hang, what hands hold points
// forward. Turning about x by less than 0 swings limbs forward; z above 0 lifts the right arm, below 0 the left one.
struct Move {
    const char* name;
    const char* text;
};
extern const Move moves[];
extern const int moveCount;
constexpr const char* firstAtEase = "Stand"; // with this one begin those of people who don't fight
extern const Move gestures[]; // of people who don't fight; what they leave open is that of atEase
extern const int gestureCount;
extern const char* const atEase;
extern const Move slimeMoves[]; // the same clips
extern const int slimeMoveCount;

#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/draw/Rect.h"

// Where the faces hang among which the player chooses.
namespace game {

struct FaceOwner {
    Vector2 head; // the point below which his face would not hide him
    Rect body;
};

// In the same units as the owners.
struct FaceRoom {
    Vector2 size; // of a face: it stands on the middle of its lower edge
    Rect free; // in which faces lie
    std::vector<Rect> taken; // by what else is on the screen
};

// Each face hangs right over its owner. Where it would hide another one, or meet his face, these hang side by side above all of
// them, in the order of their owners, so that the lines from the faces to the heads don't cross.
std::vector<Vector2> faceRows(const std::vector<FaceOwner>& owners, const FaceRoom& room);

} // namespace game

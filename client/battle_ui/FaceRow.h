#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/draw/Rect.h"

// Where the faces hang among which the player chooses.
namespace game {

struct FaceRoom {
    Vector2 size; // of a face: it stands on the middle of its lower edge
    Rect free; // in which faces lie
    std::vector<Rect> taken; // by what else is on the screen
};

// Side by side above all heads, in the order in which they are given, and each as close to its owner as that allows.
std::vector<Vector2> faceRow(const std::vector<Vector2>& heads, const FaceRoom& room);
// Each on its own head, and only as far aside as others and the screen push it.
std::vector<Vector2> facesOnHeads(const std::vector<Vector2>& heads, const FaceRoom& room);

} // namespace game

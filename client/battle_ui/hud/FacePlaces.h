#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/draw/Rect.h"

// Where the faces hang among which the player chooses.
namespace game {

struct FaceOwner {
    Vector2 head; // where his face hangs if nothing is in its way
    Rect face; // around that point
    Rect body;
};

struct FaceRoom {
    Rect free; // in which faces lie
    std::vector<Rect> taken; // by what else is on the screen
};

// Each on its own head, unless it would lie on another face or hide somebody: then beside that, as near as it can be.
std::vector<Vector2> facePlaces(const std::vector<FaceOwner>& owners, const FaceRoom& room);

} // namespace game

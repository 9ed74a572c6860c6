#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/draw/Rect.h"

// Finds places for the portraits ("faces") over units while the player chooses a target. All values are in pixels.
namespace game {

struct FaceOwner {
    Vector2 head; // the usual place of the portrait
    Rect face; // the area of the portrait, relative to its place
    Rect body;
};

struct FaceRoom {
    Rect free; // the part of the screen where portraits can be placed
    std::vector<Rect> taken; // areas that panels and buttons cover
};

// Returns the place of each portrait: on its unit's head, or as near as possible without covering other portraits,
// units or panels.
std::vector<Vector2> facePlaces(const std::vector<FaceOwner>& owners, const FaceRoom& room);

} // namespace game

#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/Vector.h"

// The ground of a place: its height, how it is painted and where grass grows, at each point in metres. The picture is made
// by "./play places"; the rest is computed when the place is shown.
namespace game {

ENUM(SOIL, Forest, Ruins, Cellar, Camp, Castle, Snow);

constexpr float SoilSide = 32; // metres that one picture covers, around the middle

float soilHeight(SOIL soil, float x, float z);
Color soilColor(SOIL soil, float x, float z);
float grassShare(SOIL soil, float x, float z); // 0..1
float flowerShare(SOIL soil, float x, float z);

} // namespace game

#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/Vector.h"

// The ground of a place: its height, how it is painted and where grass grows, at each point in metres. The picture is made
// by "./play places"; the rest is computed when the place is shown.
namespace game {

ENUM(SOIL, Forest, Ruins, Cellar, Camp, Castle, Snow, IsleWood, IsleRuins, IsleCastle, IsleSnow, Brook, Hollow, Mosaic,
     Hall, Canal, Cave, Scorched, Sand, Tiles, Planks, Vault, Field, Circle, Causeway, Shore, Yard, Quay, Gorge,
     Drowned);

constexpr float SoilSide = 32; // metres that one picture covers, around the middle

// Islands of the story's map: the places of their stages, from the first to the last, and the distance from the shore in
// metres, below 0 on land. content/shaders/Sea.glsl computes the same shore.
constexpr Vector2 isleStages[] = {{-4.35f, -0.35f}, {-3.2f, -1.75f}, {-1.95f, -0.55f}, {-0.75f, 1.1f},
                                  {0.35f, -0.65f},  {1.6f, -1.75f},  {2.85f, -0.45f},  {3.75f, 1.15f}};
float fromShore(float x, float z);

bool isIndoors(SOIL soil);
float soilHeight(SOIL soil, float x, float z);
Color soilColor(SOIL soil, float x, float z);
float grassShare(SOIL soil, float x, float z); // 0..1
float flowerShare(SOIL soil, float x, float z);

} // namespace game

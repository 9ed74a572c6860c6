#pragma once

#include "client/presentation/PlacePiece.h"
#include "client/presentation/PlaceShapes.h"
#include "client/presentation/Soil.h"

namespace game {

// What a place is merged into. Each becomes one mesh with a material of its own.
struct PlaceMeshes {
    SOIL soil;
    PlaceShapes solid;  // seen from outside
    PlaceShapes leaves; // leaves and cloth, seen from both sides
    PlaceShapes grass;  // casts no shadow
    PlaceShapes far;    // distant things, without shadows too
    PlaceShapes shafts;
    struct Spot {
        Vector3 at;
        float reach;
    };
    std::vector<Spot> spots; // the ground is darker around these
    Vector3 origin; // of the ground in the world
};

void build(PlaceMeshes& into, const PlacePiece& piece);

} // namespace game

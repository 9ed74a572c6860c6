#pragma once

#include "client/presentation/PlacePiece.h"
#include "client/presentation/PlaceShapes.h"
#include "client/presentation/Soil.h"

namespace game {

// What a place is merged into. Each becomes one mesh with a material of its own.
struct PlaceMeshes {
    SOIL soil = SOIL::Forest;
    PlaceShapes solid;  // seen from outside
    PlaceShapes leaves; // leaves and cloth, seen from both sides
    PlaceShapes grass;  // casts no shadow
    PlaceShapes far;    // distant things, without shadows too
    PlaceShapes lights; // shine by themselves: windows, embers, signs
    PlaceShapes shafts;
    PlaceShapes water;  // flat, mirrors the sky
    struct Spot {
        Vector3 at;
        float reach;
    };
    std::vector<Spot> spots; // the ground is darker around these
    Vector3 origin; // of the ground in the world
};

void build(PlaceMeshes& into, const PlacePiece& piece);
void buildThing(PlaceMeshes& into, const PlacePiece& piece); // one of those in PlaceThings.cpp, around 0,0,0

// For the kinds of pieces, which are built around 0,0,0.
struct PieceColors {
    Color dark, light;
};
PieceColors colorsOf(const PlacePiece& piece, const char* dark, const char* light); // its own, or else these
PieceColors stoneOf(SOIL soil, const PlacePiece& piece);
void hewn(PlaceShapes& into, PieceColors colors, Vector3 at, Vector3 half, Quaternion turn = {}, float bright = 1);
Vector3 aside(float degrees, float far, float up = 0);
void buildLandmark(PlaceMeshes& into, const PlacePiece& piece); // PlaceLandmarks.cpp
void buildSight(PlaceMeshes& into, const PlacePiece& piece); // PlaceSights.cpp

} // namespace game

#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

// The kinds of pieces by name. The tables in client/places/pieces fill it.
enum class PieceKind : int32_t {};
const char* enumMembers(PieceKind);
constexpr const char* enumName(PieceKind) { return "kind of piece"; }

// A thing of a place: a tree, a wall, a patch of grass. The PlaceGround above it merges all pieces into a few meshes and
// sets them on the ground, so hundreds cost no more than one.
//
//     [Trees]  at=0,0,12 : PlacePiece kind=FarTree count=26 spread=14,0,3.5 sizes=0.8,1.25
class PlacePiece final : public Component {
public:
    PieceKind kind = toEnum<PieceKind>("Rock");
    int count = 1;
    Vector3 spread; // the pieces lie up to so far from this object; with count=1 it lies there exactly
    Vector2 sizes{1, 1}; // the smallest and the largest
    float height = 0; // metres; 0: as usual for its kind
    float width = 0; // 0: as usual
    float sink = 0; // metres into the ground
    bool onGround = true; // false: at its own height
    Color dark{0, 0, 0, 0}; // of leaves, cloth, stone and grass; without alpha: as usual for its kind
    Color light{0, 0, 0, 0};
    int seed = 1; // another number gives another one of its kind
};

} // namespace game

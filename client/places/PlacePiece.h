#pragma once

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

// The kinds of pieces, for example "Tree". The tables in client/places/pieces define them.
enum class PieceKind : int32_t {};
const char* enumMembers(PieceKind);
constexpr const char* enumName(PieceKind) { return "kind of piece"; }

// A piece of scenery: a tree, a wall, a patch of grass. The PlaceGround among its object's ancestors merges all pieces
// into a few meshes and puts them on the ground, so hundreds of pieces are drawn with a few draw calls.
//
//     [Trees]  at=0,0,12 : PlacePiece kind=FarTree count=26 spread=14,0,3.5 sizes=0.8,1.25
class PlacePiece final : public Component {
public:
    PieceKind kind = toEnum<PieceKind>("Rock");
    int count = 1;
    Vector3 spread; // if `count` is above 1: how far the copies can stand from this object along x, y and z
    Vector2 sizes{1, 1}; // smallest and largest scale; each copy gets a random scale between them
    float height = 0; // metres; 0: as usual for its kind
    float width = 0; // metres; 0: as usual for its kind
    float sink = 0; // metres that the copies are sunk into the ground
    bool onGround = true; // true: the y of this object is measured from the soil; false: from the PlaceGround
    // The darker and the lighter colour, usually at the foot and at the top. An alpha of 0 means the usual colour of
    // the kind.
    Color dark{0, 0, 0, 0};
    Color light{0, 0, 0, 0};
    int seed = 1; // another seed gives another shape of the same kind
};

} // namespace game

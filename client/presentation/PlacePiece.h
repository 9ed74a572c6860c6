#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A thing of a place: a tree, a wall, a patch of grass. The PlaceGround above it merges all pieces into a few meshes and
// sets them on the ground, so hundreds cost no more than one.
//
//     [Trees]  at=0,0,12 : PlacePiece kind=FarTree count=26 spread=14,0,3.5 sizes=0.8,1.25
class PlacePiece final : public Component {
public:
    MEMBER_ENUM(Kind, Tree, Fir, FarTree, Bush, Rock, Rubble, Wall, Column, BrokenColumn, Arch, Banner, Barrel, Crate,
                Mushroom, Basin, Torch, Crystals, Log, Tent, Ridge, Grass, Flowers, Shaft, Tower,
                // landmarks
                GreatTree, Trunk, Fungus, Reeds, Bridge, Water, Fountain, Statue, Face, Steps, Throne, Window, Candles,
                Shelf, Turret, Pipe, Drain, Spikes, Laundry,
                // sights
                Battlement, Bastion, Grille, Stairs, Feast, Kettle, Hearth, Globe, Hoard, Treasures, Cat, Stand,
                Palisade, Pavilion, Catapult, Horn, Skull, CloudSea, Volcano,

                // things
                Monolith, Cliff, Well, Oven, House, Lantern, Willow, Boat, Jetty, Fence, Table, Cart, Bed, Gable, Cloud,
                Hedge, Stars, Moon, Ship, PaperLight);
    Kind kind = Kind::Rock;
    int count = 1;
    Vector3 spread; // the pieces lie up to so far from this object; with count=1 it lies there exactly
    Vector2 sizes{1, 1}; // the smallest and the largest
    float height = 0; // metres; 0: as usual for its kind
    float width = 0; // of walls, arches and towers; 0: as usual
    float sink = 0; // metres into the ground
    bool onGround = true; // false: at its own height
    Color dark{0, 0, 0, 0}; // of leaves, cloth, stone and grass; without alpha: as usual for its kind
    Color light{0, 0, 0, 0};
    int seed = 1; // another number gives another one of its kind
};

} // namespace game

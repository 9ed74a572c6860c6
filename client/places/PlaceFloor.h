#pragma once

#include <string>
#include <vector>

#include "client/places/Soil.h"

namespace game {

class PlaceGround;

// A map of where fighters can stand in a place: not in water, in the air or inside a piece. Units don't look at it when
// they move. The check of the tables uses it to find waves that come through such places, and PlaceGround::reachable()
// to stop heroes before them.
class PlaceFloor {
public:
    static constexpr const char *water = "through the water", *air = "through the air", *earth = "through the ground";

    explicit PlaceFloor(const PlaceGround& ground);

    // Returns what is wrong if a fighter stands at the point: `water`, `air`, `earth`, or for example "through
    // Parapet", with the name of a piece. Empty if nothing is, or if the point is outside the map.
    std::string faultAt(Vector3 point) const;
    // Returns the last point on the way from `from` to `to` where a body has room, or `from` if there is none.
    Vector3 reachable(Vector3 from, Vector3 to) const;

private:
    static constexpr float reach = 13, cell = 0.2f; // metres
    static constexpr int side = static_cast<int>(2 * reach / cell);
    struct Cell {
        bool carries = false, hasWater = false;
        int piece = -1; // index of the one that fills this cell at the height of a body; -1: none
    };
    Cell* at(float x, float z);
    const Cell* at(float x, float z) const;

    SOIL soil;
    std::vector<std::string> pieces;
    std::vector<Cell> cells;
};

} // namespace game

#pragma once

#include <string>
#include <vector>

#include "client/places/Soil.h"

namespace game {

class PlaceGround;

// A map of where fighters can stand in a place: not in water, in the air or inside a piece. The map doesn't stop them
// by itself: only PlaceGround::reachable() and the check of the content tables use it.
class PlaceFloor {
public:
    static constexpr const char *water = "through the water", *air = "through the air", *earth = "through the ground";

    explicit PlaceFloor(const PlaceGround& ground);

    // Returns what a fighter at this point would stand in: `water`, `air`, `earth`, or for example "through Parapet",
    // with the name of a piece. Empty if he can stand there, or if the point is outside the map.
    std::string faultAt(Vector3 point) const;
    // Returns the last point on the line from `from` to `to` where a fighter has room, or `from` if there is none.
    Vector3 reachable(Vector3 from, Vector3 to) const;

private:
    static constexpr float reach = 13, cell = 0.2f; // metres: half the side of the map, and the side of a cell
    static constexpr int side = static_cast<int>(2 * reach / cell);
    struct Cell {
        bool carries = false, hasWater = false;
        int piece = -1; // index in `pieces` of the piece that fills this cell at the height of a body; -1: none
    };
    Cell* at(float x, float z);
    const Cell* at(float x, float z) const;

    SOIL soil;
    std::vector<std::string> pieces;
    std::vector<Cell> cells;
};

} // namespace game

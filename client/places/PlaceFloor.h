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

    // Returns why a fighter can't stand at this point: `water`, `air`, `earth`, or a text such as "through Parapet"
    // with the name of a piece. Empty if he can stand there, or if the point is outside the map.
    std::string faultAt(Vector3 point) const;
    // Searches the line from `to` back to `from`, and returns the first point where a fighter has room, or else `from`.
    Vector3 reachable(Vector3 from, Vector3 to) const;

private:
    static constexpr float reach = 13, cell = 0.2f; // metres: half the side of the map, and the side of a cell
    static constexpr int side = static_cast<int>(2 * reach / cell);
    struct Cell {
        bool carries = false, hasWater = false;
        int piece = -1; // index in `pieces` of the piece that fills this cell; -1: none
    };
    Cell* at(float x, float z);
    const Cell* at(float x, float z) const;

    SOIL soil;
    std::vector<std::string> pieces;
    std::vector<Cell> cells;
};

} // namespace game

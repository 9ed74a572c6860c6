#pragma once

#include <string>
#include <vector>

#include "client/places/Soil.h"

namespace game {

class PlaceGround;

// Tells where a fighter can stand in a place. Units know nothing of it: the tables and the ground must fit together, which
// checks find out with this. Only players send them anywhere.
class PlaceFloor {
public:
    static constexpr const char *water = "through the water", *air = "through the air", *earth = "through the ground";

    explicit PlaceFloor(const PlaceGround& ground);

    // What is wrong with walking there: one of these, or "through Parapet" by the name of a piece. Empty if nothing is.
    std::string faultAt(Vector3 point) const;
    // As far on the way as a body has room: before a wall, if the way ends inside it.
    Vector3 reachable(Vector3 from, Vector3 to) const;

private:
    static constexpr float reach = 13, cell = 0.2f; // metres
    static constexpr int side = static_cast<int>(2 * reach / cell);
    struct Cell {
        bool carries = false, hasWater = false;
        int piece = -1; // that fills it at the height of a body
    };
    Cell* at(float x, float z);
    const Cell* at(float x, float z) const;

    SOIL soil;
    std::vector<std::string> pieces;
    std::vector<Cell> cells;
};

} // namespace game

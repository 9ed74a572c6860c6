#pragma once

#include <initializer_list>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/base/Vector.h"

namespace game {

// The soils, for example "Forest". The tables in client/places/soils define them.
enum class SOIL : int32_t {};
const char* enumMembers(SOIL);
constexpr const char* enumName(SOIL) { return "soil"; }

constexpr float SoilSide = 32; // metres: side of the square that the texture of a soil covers; 0,0 is in its middle

// The ground of a place. Each function gets the x and z of a point, in metres from the middle of the place.
// "./play places" paints the texture of a soil with color(); the height and the plants are computed when a place is
// built. A new soil needs a function for its colour, more functions if it has hills or plants, and a line in the table
// at the end of a source file in client/places/soils.
struct Soil {
    static float none(float, float) { return 0; }

    const char* name;
    Color (*color)(float x, float z);
    float (*height)(float x, float z) = none;
    float (*grass)(float x, float z) = none; // 0..1: how dense the grass is at this point
    float (*flowers)(float x, float z) = none;
    struct {
        const char *dark = "3F7040", *light = "9CBC58";
    } blades; // the usual colours of grass
    bool indoors = false; // true: walls are intact instead of ruined, and of darker stone
};

struct Soils {
    Soils(std::initializer_list<Soil> soils);
};

const Soil& soilOf(SOIL soil);

} // namespace game

#pragma once

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/Vector.h"

namespace game {

// Names of the theme's sprites; "" for kinds without one.
const char* elementSprite(PROPERTY_TYPE element); // coloured
Color elementColor(PROPERTY_TYPE element);
const char* jobSprite(JOB_TYPE job); // white, to be tinted

} // namespace game

#pragma once

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/base/Vector.h"

namespace game {

// elementSprite and jobSprite return the name of a sprite in the theme, or "" if there is none. elementColor returns
// the colour of the element's sprite.
const char* elementSprite(PROPERTY_TYPE element);
Color elementColor(PROPERTY_TYPE element);
const char* jobSprite(JOB_TYPE job); // a white sprite, to be tinted

} // namespace game

#include "client/battle/CharacterPlace.h"

namespace game {

REGISTER(CharacterPlace, Component) { FIELDS(PlaceType, PlaceIndex); }

} // namespace game

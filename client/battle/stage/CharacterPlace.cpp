/*
 * Registers the place component with its type and index fields.
 */
#include "client/battle/stage/CharacterPlace.h"

namespace game {

REGISTER(CharacterPlace, Component) { FIELDS(PlaceType, PlaceIndex); }

} // namespace game

/*
 * Registers PlacePiece as a component, with all of its public fields.
 */
#include "client/places/PlacePiece.h"

namespace game {

REGISTER(PlacePiece, Component) {
    FIELDS(kind, count, spread, sizes, height, width, sink, onGround, dark, light, seed);
}

} // namespace game

/*
 * Registers a kind of MaterialColor that adds the field colorName.
 */
#include "client/presentation/MaterialSecondColor.h"

namespace game {

REGISTER(MaterialSecondColor, MaterialColor) { FIELDS(colorName); }

} // namespace game

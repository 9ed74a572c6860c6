/*
 * Registers another kind of MaterialColor, which also adds the field colorName.
 */
#include "client/presentation/MaterialThirdColor.h"

namespace game {

REGISTER(MaterialThirdColor, MaterialColor) { FIELDS(colorName); }

} // namespace game

#include "client/presentation/parts/MaterialSecondColor.h"

namespace game {

REGISTER(MaterialSecondColor, MaterialColor) { FIELDS(colorName); }

} // namespace game

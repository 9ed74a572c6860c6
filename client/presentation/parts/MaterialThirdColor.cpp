#include "client/presentation/parts/MaterialThirdColor.h"

namespace game {

REGISTER(MaterialThirdColor, MaterialColor) { FIELDS(colorName); }

} // namespace game

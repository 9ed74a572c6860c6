#include "client/battle_ui/way/LineObject.h"

namespace game {

RECORD(LinePoint) { FIELDS(pt, type); }
REGISTER(LineObject, Component) { FIELDS(lines); }

} // namespace game

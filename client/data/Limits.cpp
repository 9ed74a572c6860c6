#include "client/data/Limits.h"

#include "engine/base/Number.h"

namespace game {

int added(int a, int b) { return roundToInt(static_cast<double>(a) + b); }
int share(int value, float rate) { return roundToInt(static_cast<double>(value) * static_cast<double>(rate)); }

} // namespace game

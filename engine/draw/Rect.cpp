#include "engine/draw/Rect.h"

#include "engine/core/Class.h"

namespace engine {

RECORD(Rect) { FIELDS(x, y, width, height); }
RECORD(Border) { FIELDS(left, right, lower, upper); }

} // namespace engine

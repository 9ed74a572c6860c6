/*
 * Lists the fields that the records of derived types build on.
 */
#include "client/records/BaseInformation.h"

#include "engine/core/Class.h"

namespace game {

RECORD(BaseInformation) { FIELDS(id, level, exp, star_rate, bNewItem); }

} // namespace game

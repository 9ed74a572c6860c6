#include "client/records/GrinderInformation.h"

namespace game {

RECORD_FROM(GrinderInformation, BaseInformation) { FIELDS(grinderId, grade, set_type, is_lock); }

} // namespace game

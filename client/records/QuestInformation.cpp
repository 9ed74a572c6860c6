#include "client/records/QuestInformation.h"

#include "engine/core/Class.h"

namespace game {

RECORD(QuestInformation) { FIELDS(id, proto_id, status, count, bNew, FirstClearView); }

} // namespace game

#include "client/records/QuestInformation.h"

#include "client/data/GameDataTable.h"
#include "client/data/Quests.h"
#include "engine/core/Class.h"

namespace game {

Row<CQuestData> QuestInformation::proto() const { return GameDataTable::Instance().GetQuestData(proto_id); }

RECORD(QuestInformation) { FIELDS(id, proto_id, status, count, bNew, FirstClearView); }

} // namespace game

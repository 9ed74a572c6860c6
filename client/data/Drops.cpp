#include "client/data/Drops.h"

#include "client/data/Tables.h"
#include "client/data/Heroes.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_WorldDropDatas() { throw NotImplementedError("GameDataTable::Initialize_WorldDropDatas"); }
Rows<CWorldDropData> GameDataTable::GetDropList(int id) const { throw NotImplementedError("GameDataTable::GetDropList"); }
CWorldDropInfo GameDataTable::BuildDropData(WORLD_TYPE world_type, int act, DUNGEON_DIFFICULTY difficulty) const { throw NotImplementedError("GameDataTable::BuildDropData"); }

} // namespace game
